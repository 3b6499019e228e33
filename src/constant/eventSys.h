// The events by which managers and screens tell each other that data changed: scope().on(eventSys::NAME_…, …).
// Each says when it is sent and, in braces, what it carries; the data itself lies in the tables.
#pragma once

#include <string_view>

namespace qv::eventSys {

// After every answer that brought such data, in this order. The tables hold it already.
inline constexpr std::string_view USER_ATT_EVENT = "USER_ATT_EVENT";  // an attack on the player is announced or over
inline constexpr std::string_view USER_RES_EVENT = "USER_RES_EVENT";  // the same of help under way to him
inline constexpr std::string_view USER_NOTIFY_EVENT = "USER_NOTIFY_EVENT";  // {s: the answer} his guild's war changed
inline constexpr std::string_view NAME_USERDATA = "NEED_UPDATE_USER_DATA";  // anything of USER_DATA, also reminders
inline constexpr std::string_view SYSTEM_MESSAGE = "SYSTEM_MESSAGE";        // USER_DATA.msglist: horns
inline constexpr std::string_view NAME_QUEUE_FINISH_DATA = "NEED_QUEUE_FINISH_DATA";  // {type: what came of the work}
inline constexpr std::string_view NAME_QUENEDATA = "NEED_UPDATE_QUENE_DATA";          // QUEUE_DATA
inline constexpr std::string_view NAME_QUENEUPDATA = "NEED_UPDATE_QUENE_UP_DATA";     // {what has risen a level}
inline constexpr std::string_view NAME_QUENEDELDATA = "NEED_UPDATE_QUENE_DEL_DATA";   // {type: entries now gone}
inline constexpr std::string_view NAME_HOMEMAPDATA = "NEED_UPDATE_HOMEMAP";           // HOMEMAP_DATA: buildings, locks
inline constexpr std::string_view NAME_STAGEDATA = "NEED_UPDATE_STAGE_DATA";          // STAGE_DATA
inline constexpr std::string_view LOGIN_AWARD = "UPDATE_LOGIN_AWARD";
inline constexpr std::string_view TASK_DATA = "UPDATE_TASK_DATA";    // the task of the task bar
inline constexpr std::string_view WORLD_TASK = "world_task_update";  // that of the world map
inline constexpr std::string_view GUIDE_DATA = "UPDATE_GUIDE_DATA";  // the tutorial's step
inline constexpr std::string_view TASK_LIST = "UPDATE_TASK_LIST";

// What runs on by itself.
inline constexpr std::string_view NAME_USERRESDATA = "NEED_UPDATE_USER_RES_DATA";  // every second: wood, stone, food …
inline constexpr std::string_view NAME_QUENEDATA_COUNTDOWN = "NEED_UPDATE_QUENE_COUNTDOWN_DATA";  // every second
inline constexpr std::string_view NAME_USERAP1_COUNTDOWN = "NEED_UPDATE_USER_AP1_COUNTDOWN";      // {time} as text
inline constexpr std::string_view NAME_USERAP1 = "NEED_UPDATE_USER_AP1";  // {value, max} a point of stamina came back
inline constexpr std::string_view NAME_WALL_DEFENCE =
    "NEED_UPDATE_NAME_WALL_DEFENCE";  // {value, max} the same of the wall

// From one screen to others.
inline constexpr std::string_view KEY_BUILDING_UPDATE = "key_building_update";      // {the panel} an upgrade began
inline constexpr std::string_view UPGRADE_BUIDING_SPEED = "UPGRADE_BUIDING_SPEED";  // {type} speeding up is over
inline constexpr std::string_view PROPSLIST_USED = "PROPSLIST_USED";        // {the answer} a thing was used from a list
inline constexpr std::string_view KEY_SHOPBUY_EVENT = "KEY_SHOPBUY_EVENT";  // {info, mynum, …} a thing was bought
inline constexpr std::string_view AWARD_CLOSE = "award_close";              // the player has seen his award
inline constexpr std::string_view CLOSE_TASK_VIEW = "CLOSE_TASK_VIEW";      // the city folds its list of tasks
inline constexpr std::string_view CLOSE_CHAT_PAGE = "CLOSE_CHAT_PAGE";      // the player is led elsewhere
inline constexpr std::string_view HOMEMAP_GUIDE_UPDATE = "homemap_guide_update";  // the city shows the tutorial's step
inline constexpr std::string_view REF_LUCKYDRAW = "REF_LUCKYDRAW";                // the wheel loads anew

// Heroes and what they wear.
inline constexpr std::string_view NAME_CARDDATA = "NEED_UPDATE_CARD";  // {CARDDATA: the hero now, EXTDATA} he changed
inline constexpr std::string_view NAME_LINEUP_UPDATED = "NEED_LINEUP_UPDATED";  // a team was saved
inline constexpr std::string_view QUALITY_EVENT = "QUALITY_EVENT";  // {data} opens an open hero's quality tab
inline constexpr std::string_view NAME_HEROFUNCTION_VISIBLE = "NEED_HEROFUNCTION_VISIBLE";  // {VISIBLE: 0 or 1}
inline constexpr std::string_view SENIOR_EQUIP = "SENIOR_EQUIP";  // {list} the lord's artifacts changed; {}: perhaps
inline constexpr std::string_view SENIOR_EQUIP_REFRESH = "SENIOR_EQUIP_REFRESH";  // {the choice} one was refined

// The world map.
inline constexpr std::string_view WORLD_UPDATE = "world_update";            // {what is new on it}
inline constexpr std::string_view WORLD_ATK_BEGIN = "world_atk_begin";      // an army reaches its aim
inline constexpr std::string_view WORLD_BOSS_REMOVE = "world_boss_remove";  // {id} a guild's monster has lost its time
inline constexpr std::string_view WORLD_RECRUIT = "WORLD_RECRUIT";          // neutral soldiers were recruited

// Sent for servers' and players' data that no screen listens to yet.
inline constexpr std::string_view NAME_HERODATA = "NEED_UPDATE_HERO";       // a thing of the bag changed a hero
inline constexpr std::string_view STAGE_DETAIL_DATA = "STAGE_DETAIL_DATA";  // a stage was swept

// Names that are taken, though nobody sends or hears them.
inline constexpr std::string_view NAME_OTHERHERODATA = "NEED_UPDATE_OTHER_HERO";
inline constexpr std::string_view NAME_UPDATEHERODATA = "NEED_UPDATE_UPDATE_HERO";
inline constexpr std::string_view RELOADREL_VIEW = "RELOADREL_VIEW";
inline constexpr std::string_view BUTTON_TABLEVIEW = "BUTTON_TABLEVIEW";
inline constexpr std::string_view SPLITEQUIPLIST = "SPLITEQUIPLIST";
inline constexpr std::string_view EQUIPSTRENGTHEN = "EQUIPSTRENGTHEN";
inline constexpr std::string_view HOSPITAL_DATA = "HOSPITAL_DATA";
inline constexpr std::string_view RES_BUIDING_DATA = "RES_BUIDING_DATA";
inline constexpr std::string_view BLACK_SMITH_VIEW_DATA = "BLACK_SMITH_VIEW_DATA";
inline constexpr std::string_view BLACK_SMITH_CANCEL = "BLACK_SMITH_CANCEL";
inline constexpr std::string_view WORLD_MARCH_UPDATE = "world_march_update";

}  // namespace qv::eventSys
