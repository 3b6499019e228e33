// The events by which managers and screens tell each other that data changed.
#pragma once

#include <string_view>

namespace qv::eventSys {

inline constexpr std::string_view NAME_USERDATA = "NEED_UPDATE_USER_DATA";
inline constexpr std::string_view NAME_USERRESDATA = "NEED_UPDATE_USER_RES_DATA";
inline constexpr std::string_view NAME_USERAP1_COUNTDOWN = "NEED_UPDATE_USER_AP1_COUNTDOWN";
inline constexpr std::string_view NAME_USERAP1 = "NEED_UPDATE_USER_AP1";
inline constexpr std::string_view NAME_WALL_DEFENCE = "NEED_UPDATE_NAME_WALL_DEFENCE";
inline constexpr std::string_view NAME_QUENEDATA_COUNTDOWN = "NEED_UPDATE_QUENE_COUNTDOWN_DATA";
inline constexpr std::string_view NAME_QUENEUPDATA = "NEED_UPDATE_QUENE_UP_DATA";
inline constexpr std::string_view NAME_QUENEDELDATA = "NEED_UPDATE_QUENE_DEL_DATA";
inline constexpr std::string_view NAME_QUENEDATA = "NEED_UPDATE_QUENE_DATA";
inline constexpr std::string_view NAME_QUEUE_FINISH_DATA = "NEED_QUEUE_FINISH_DATA";
inline constexpr std::string_view NAME_HOMEMAPDATA = "NEED_UPDATE_HOMEMAP";
inline constexpr std::string_view NAME_STAGEDATA = "NEED_UPDATE_STAGE_DATA";
inline constexpr std::string_view NAME_HERODATA = "NEED_UPDATE_HERO";
inline constexpr std::string_view NAME_CARDDATA = "NEED_UPDATE_CARD";
inline constexpr std::string_view NAME_OTHERHERODATA = "NEED_UPDATE_OTHER_HERO";
inline constexpr std::string_view NAME_UPDATEHERODATA = "NEED_UPDATE_UPDATE_HERO";
inline constexpr std::string_view RELOADREL_VIEW = "RELOADREL_VIEW";
inline constexpr std::string_view BUTTON_TABLEVIEW = "BUTTON_TABLEVIEW";
inline constexpr std::string_view SPLITEQUIPLIST = "SPLITEQUIPLIST";
inline constexpr std::string_view EQUIPSTRENGTHEN = "EQUIPSTRENGTHEN";
inline constexpr std::string_view SYSTEM_MESSAGE = "SYSTEM_MESSAGE";
inline constexpr std::string_view UPGRADE_BUIDING_SPEED = "UPGRADE_BUIDING_SPEED";
inline constexpr std::string_view PROPSLIST_USED = "PROPSLIST_USED";
inline constexpr std::string_view HOSPITAL_DATA = "HOSPITAL_DATA";
inline constexpr std::string_view NAME_LINEUP_UPDATED = "NEED_LINEUP_UPDATED";
inline constexpr std::string_view RES_BUIDING_DATA = "RES_BUIDING_DATA";
inline constexpr std::string_view STAGE_DETAIL_DATA = "STAGE_DETAIL_DATA";
inline constexpr std::string_view BLACK_SMITH_VIEW_DATA = "BLACK_SMITH_VIEW_DATA";
inline constexpr std::string_view BLACK_SMITH_CANCEL = "BLACK_SMITH_CANCEL";
inline constexpr std::string_view USER_ATT_EVENT = "USER_ATT_EVENT";
inline constexpr std::string_view USER_RES_EVENT = "USER_RES_EVENT";
inline constexpr std::string_view USER_NOTIFY_EVENT = "USER_NOTIFY_EVENT";
inline constexpr std::string_view REF_LUCKYDRAW = "REF_LUCKYDRAW";
inline constexpr std::string_view KEY_BUILDING_UPDATE = "key_building_update";
inline constexpr std::string_view LOGIN_AWARD = "UPDATE_LOGIN_AWARD";
inline constexpr std::string_view WORLD_UPDATE = "world_update";
inline constexpr std::string_view WORLD_ATK_BEGIN = "world_atk_begin";
inline constexpr std::string_view WORLD_TASK = "world_task_update";
inline constexpr std::string_view WORLD_BOSS_REMOVE = "world_boss_remove";
inline constexpr std::string_view WORLD_MARCH_UPDATE = "world_march_update";
inline constexpr std::string_view TASK_DATA = "UPDATE_TASK_DATA";
inline constexpr std::string_view GUIDE_DATA = "UPDATE_GUIDE_DATA";
inline constexpr std::string_view KEY_SHOPBUY_EVENT = "KEY_SHOPBUY_EVENT";
inline constexpr std::string_view WORLD_RECRUIT = "WORLD_RECRUIT";
inline constexpr std::string_view SENIOR_EQUIP = "SENIOR_EQUIP";
inline constexpr std::string_view SENIOR_EQUIP_REFRESH = "SENIOR_EQUIP_REFRESH";
inline constexpr std::string_view TASK_LIST = "UPDATE_TASK_LIST";
inline constexpr std::string_view HOMEMAP_GUIDE_UPDATE = "homemap_guide_update";
inline constexpr std::string_view AWARD_CLOSE = "award_close";
inline constexpr std::string_view CLOSE_TASK_VIEW = "CLOSE_TASK_VIEW";
inline constexpr std::string_view QUALITY_EVENT = "QUALITY_EVENT";
inline constexpr std::string_view NAME_HEROFUNCTION_VISIBLE = "NEED_HEROFUNCTION_VISIBLE";

}  // namespace qv::eventSys
