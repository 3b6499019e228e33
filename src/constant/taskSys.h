// Where tasks can lead: every screen that a task passes through has a page id (a multiple of 100), every button
// on it that a task can point at a step id of that page. Servers name targets by these numbers.
#pragma once

#include <span>
#include <string_view>
#include <vector>

namespace qv::taskSys {

inline constexpr int HomeMapCtrl_ID = 100;
inline constexpr int HomeMapCtrl_BUILD_ID = 101;
inline constexpr int HomeMapCtrl_LEFT_ID = 120;
inline constexpr int HomeMapCtrl_RIGHT_ID = 121;
inline constexpr int HomeMapCtrl_MENU2_ID = 150;
inline constexpr int HomeMapCtrl_StageMapCtrl_ID = 151;
inline constexpr int HomeMapCtrl_ResBuildCtrl_ID = 152;
inline constexpr int HomeMapCtrl_WorldCtrl_ID = 153;
inline constexpr int HomeMapCtrl_BuidingUpgradeCtrl_ID = 156;
inline constexpr int HomeMapCtrl_ResearchCtrl_ID = 157;
inline constexpr int HomeMapCtrl_RecruitHeroCtrl_ID = 158;
inline constexpr int HomeMapCtrl_RecruitArmyCtrl_ID = 159;
inline constexpr int HomeMapCtrl_BlackSmithCtrl_ID = 160;
inline constexpr int HomeMapCtrl_MysteryShopCtrl_ID = 170;
inline constexpr int HomeMapCtrl_ArenaCtrl_ID = 171;
inline constexpr int HomeMapCtrl_ShopCtrl_ID = 161;
inline constexpr int HomeMapCtrl_EmailCtrl_ID = 162;
inline constexpr int HomeMapCtrl_BagContentCtrl_ID = 163;
inline constexpr int HomeMapCtrl_GHBT_ID = 164;
inline constexpr int HomeMapCtrl_FightLineupTeamCtrl_ID = 165;
inline constexpr int HomeMapCtrl_HeroListCtrl_ID = 166;
inline constexpr int HomeMapCtrl_TaskCtrl_ID = 181;
inline constexpr int HomeMapCtrl_GameActivityCtrl_ID = 182;
inline constexpr int HomeMapCtrl_FindBoxCtrl_ID = 184;
inline constexpr int HomeMapCtrl_LuckyDrawCtrl_ID = 185;
inline constexpr int HomeMapCtrl_DT_ID = 186;
inline constexpr int HomeMapCtrl_LJ_ID = 187;

inline constexpr int StageMapCtrl_ID = 200;
inline constexpr int StageMapCtrl_StageListCtrl_ID = 201;
inline constexpr int StageMapCtrl_StageDetailCtrl_ID = 203;
inline constexpr int StageMapCtrl_JY_ID = 202;
inline constexpr int StageMapCtrl_PT_ID = 204;

inline constexpr int ResBuildCtrl_ID = 300;
inline constexpr int ResBuildCtrl_JZ_ID = 301;
inline constexpr int ResBuildCtrl_Button_EVENT_ID = 302;
inline constexpr int ResBuildCtrl_WorldCtrl_ID = 303;
inline constexpr int ResBuildCtrl_StageMapCtrl_ID = 304;
inline constexpr int ResBuildCtrl_HomeMapCtrl_ID = 305;
inline constexpr int ResBuildCtrl_BuildRes_ID = 306;
inline constexpr int ResBuildCtrl_UpgradeRes_ID = 307;

inline constexpr int StageListCtrl_ID = 400;
inline constexpr int StageListCtrl_StageDetailCtrl_ID = 401;

inline constexpr int StageDetailCtrl_ID = 500;
inline constexpr int StageDetailCtrl_TZ_ID = 501;
inline constexpr int StageDetailCtrl_SD_ID = 502;
inline constexpr int StageDetailCtrl_TZ1_ID = 503;
inline constexpr int StageDetailCtrl_SD1_ID = 504;
inline constexpr int StageDetailCtrl_FightLineupTeamCtrl_ID = 505;
inline constexpr int StageDetailCtrl_TZ2_ID = 506;

inline constexpr int ResearchCtrl_ID = 600;
inline constexpr int ResearchCtrl_SELITEM_ID = 601;
inline constexpr int ResearchCtrl_QueuePopCtrl_ID = 605;
inline constexpr int ResearchCtrl_ResearchMapCtrl_ID = 606;

inline constexpr int ResearchMapCtrl_ID = 700;
inline constexpr int ResearchMapCtrl_SELECTITEM_ID = 701;
inline constexpr int ResearchMapCtrl_QueuePopCtrl_ID = 702;

inline constexpr int HeroListCtrl_ID = 800;
inline constexpr int HeroListCtrl_HeroFunctionCtrl_ID = 801;

inline constexpr int FightLineupTeamCtrl_ID = 1000;
inline constexpr int FightLineupTeamCtrl_MaxAtk_ID = 1001;
inline constexpr int FightLineupTeamCtrl_SaveTeam_ID = 1002;
inline constexpr int FightLineupTeamCtrl_ZDBT_ID = 1003;
inline constexpr int FightLineupTeamCtrl_ZDBT1_ID = 1004;

inline constexpr int BuidingUpgradeCtrl_ID = 1100;
inline constexpr int BuidingUpgradeCtrl_SJ_ID = 1101;
inline constexpr int BuidingUpgradeCtrl_JZ_ID = 1102;
inline constexpr int BuidingUpgradeCtrl_QX_ID = 1121;
inline constexpr int BuidingUpgradeCtrl_JS_ID = 1122;

inline constexpr int BuidingSpeedCtrl_ID = 1300;
inline constexpr int BuidingSpeedCtrl_JSJS_ID = 1301;

inline constexpr int RecruitArmyCtrl_ID = 1400;
inline constexpr int RecruitArmyCtrl_SELITEM_ID = 1401;
inline constexpr int RecruitArmyCtrl_SEBOTTOMBT_ID = 1402;
inline constexpr int RecruitArmyCtrl_ZMBT_ID = 1403;
inline constexpr int RecruitArmyCtrl_RecruitArmyPopCtrl_ID = 1404;
inline constexpr int RecruitArmyCtrl_QueuePopCtrl_ID = 1405;

inline constexpr int RecruitHeroCtrl_ID = 1500;

inline constexpr int BagContentCtrl_ID = 1600;
inline constexpr int BagContentCtrl_SELTYEP_ID = 1601;
inline constexpr int BagContentCtrl_SEITEM_ID = 1602;
inline constexpr int BagContentCtrl_HCBT_ID = 1603;

inline constexpr int BlackSmithCtrl_ID = 1700;

inline constexpr int HeroFunctionCtrl_ID = 1800;
inline constexpr int HeroFunctionCtrl_SELTYPE_ID = 1801;
inline constexpr int HeroFunctionCtrl_AUTO_BT_ID = 1802;
inline constexpr int HeroFunctionCtrl_SHENJI_BT_ID = 1803;
inline constexpr int HeroFunctionCtrl_AUTOZB_BT_ID = 1804;
inline constexpr int HeroFunctionCtrl_JINJIE_BT_ID = 1805;
inline constexpr int HeroFunctionCtrl_XIULIAN_BT_ID = 1806;
inline constexpr int HeroFunctionCtrl_PEIYANG_BT_ID = 1807;
inline constexpr int HeroFunctionCtrl_EQUIP_SEL_ID = 1808;
inline constexpr int HeroFunctionCtrl_EQUIP_DO_ID = 1809;
inline constexpr int HeroFunctionCtrl_EQUIP_YJZB_ID = 1810;
inline constexpr int HeroFunctionCtrl_EquipFunctionCtrl_ID = 1820;

inline constexpr int RecruitArmyPopCtrl_ID = 1900;
inline constexpr int RecruitArmyPopCtrl_ZM_ID = 1901;

inline constexpr int QueuePopCtrl_ID = 2000;
inline constexpr int QueuePopCtrl_jS_ID = 2001;

inline constexpr int TaskCtrl_ID = 2100;

inline constexpr int EquipFunctionCtrl_ID = 2200;
inline constexpr int EquipFunctionCtrl_UPStar_ID = 2201;
inline constexpr int EquipFunctionCtrl_QH_ID = 2202;
inline constexpr int EquipFunctionCtrl_YJQH_ID = 2203;

// A screen on the way of a task.
struct Page {
    std::string_view name;                // its controller
    std::vector<std::string_view> forms;  // the controllers it opens from, in search order; none: a root
    struct Event {
        int id;                  // a way out of this page, or a target on it
        std::vector<int> steps;  // the buttons to press for it, in order; they may run on into the next screen
    };
    std::vector<Event> events;
};

constexpr int getPageIDWithTaskID(int id) { return id / 100 * 100; }
int findId(std::string_view name);  // "StageMapCtrl_ID" → 200; 0 when there is none
const Page* findPage(int pageId);   // null when no way of a task leads through it
bool isReplaced(int id);            // the steps of its event stand for the id itself

}  // namespace qv::taskSys
