#include "constant/taskSys.h"

#include <algorithm>
#include <iterator>

namespace qv::taskSys {
namespace {

struct Name {
    std::string_view name;
    int id;
};

#define NAMED(id) \
    { #id, id }
constexpr Name kNames[] = {
    NAMED(HomeMapCtrl_ID),
    NAMED(HomeMapCtrl_StageMapCtrl_ID),
    NAMED(HomeMapCtrl_ResBuildCtrl_ID),
    NAMED(HomeMapCtrl_WorldCtrl_ID),
    NAMED(HomeMapCtrl_BuidingUpgradeCtrl_ID),
    NAMED(HomeMapCtrl_ResearchCtrl_ID),
    NAMED(HomeMapCtrl_RecruitHeroCtrl_ID),
    NAMED(HomeMapCtrl_RecruitArmyCtrl_ID),
    NAMED(HomeMapCtrl_BlackSmithCtrl_ID),
    NAMED(HomeMapCtrl_BagContentCtrl_ID),
    NAMED(HomeMapCtrl_FightLineupTeamCtrl_ID),
    NAMED(HomeMapCtrl_HeroListCtrl_ID),
    NAMED(HomeMapCtrl_MysteryShopCtrl_ID),
    NAMED(HomeMapCtrl_ArenaCtrl_ID),
    NAMED(HomeMapCtrl_TaskCtrl_ID),
    NAMED(HomeMapCtrl_GameActivityCtrl_ID),
    NAMED(HomeMapCtrl_FindBoxCtrl_ID),
    NAMED(HomeMapCtrl_LuckyDrawCtrl_ID),
    NAMED(StageMapCtrl_ID),
    NAMED(StageMapCtrl_StageListCtrl_ID),
    NAMED(StageMapCtrl_StageDetailCtrl_ID),
    NAMED(ResBuildCtrl_ID),
    NAMED(ResBuildCtrl_WorldCtrl_ID),
    NAMED(ResBuildCtrl_StageMapCtrl_ID),
    NAMED(ResBuildCtrl_HomeMapCtrl_ID),
    NAMED(StageListCtrl_ID),
    NAMED(StageListCtrl_StageDetailCtrl_ID),
    NAMED(StageDetailCtrl_ID),
    NAMED(StageDetailCtrl_FightLineupTeamCtrl_ID),
    NAMED(ResearchCtrl_ID),
    NAMED(ResearchCtrl_QueuePopCtrl_ID),
    NAMED(ResearchCtrl_ResearchMapCtrl_ID),
    NAMED(ResearchMapCtrl_ID),
    NAMED(ResearchMapCtrl_QueuePopCtrl_ID),
    NAMED(HeroListCtrl_ID),
    NAMED(HeroListCtrl_HeroFunctionCtrl_ID),
    NAMED(FightLineupTeamCtrl_ID),
    NAMED(BuidingUpgradeCtrl_ID),
    NAMED(BuidingSpeedCtrl_ID),
    NAMED(RecruitArmyCtrl_ID),
    NAMED(RecruitArmyCtrl_RecruitArmyPopCtrl_ID),
    NAMED(RecruitArmyCtrl_QueuePopCtrl_ID),
    NAMED(RecruitHeroCtrl_ID),
    NAMED(BagContentCtrl_ID),
    NAMED(BlackSmithCtrl_ID),
    NAMED(HeroFunctionCtrl_ID),
    NAMED(HeroFunctionCtrl_EquipFunctionCtrl_ID),
    NAMED(RecruitArmyPopCtrl_ID),
    NAMED(QueuePopCtrl_ID),
    NAMED(TaskCtrl_ID),
    NAMED(EquipFunctionCtrl_ID)};
#undef NAMED

const Page kPages[] = {
    {"HomeMapCtrl",
     {},
     {{HomeMapCtrl_StageMapCtrl_ID, {HomeMapCtrl_MENU2_ID}},
      {HomeMapCtrl_ResBuildCtrl_ID, {HomeMapCtrl_MENU2_ID}},
      {HomeMapCtrl_WorldCtrl_ID, {HomeMapCtrl_MENU2_ID}},
      {HomeMapCtrl_BuidingUpgradeCtrl_ID, {HomeMapCtrl_BUILD_ID, HomeMapCtrl_LEFT_ID}},
      {HomeMapCtrl_ResearchCtrl_ID, {HomeMapCtrl_BUILD_ID, HomeMapCtrl_RIGHT_ID}},
      {HomeMapCtrl_RecruitHeroCtrl_ID, {HomeMapCtrl_BUILD_ID, HomeMapCtrl_RIGHT_ID}},
      {HomeMapCtrl_RecruitArmyCtrl_ID, {HomeMapCtrl_BUILD_ID, HomeMapCtrl_RIGHT_ID}},
      {HomeMapCtrl_BlackSmithCtrl_ID, {HomeMapCtrl_BUILD_ID, HomeMapCtrl_RIGHT_ID}},
      {HomeMapCtrl_MysteryShopCtrl_ID, {HomeMapCtrl_BUILD_ID, HomeMapCtrl_RIGHT_ID}},
      {HomeMapCtrl_ArenaCtrl_ID, {HomeMapCtrl_BUILD_ID, HomeMapCtrl_RIGHT_ID}}}},
    {"StageMapCtrl", {"HomeMapCtrl", "WorldCtrl"}, {{StageMapCtrl_StageDetailCtrl_ID, {StageMapCtrl_JY_ID}}}},
    {"StageListCtrl", {"StageMapCtrl"}, {}},
    {"StageDetailCtrl",
     {"StageListCtrl", "StageMapCtrl"},
     {{StageDetailCtrl_TZ_ID, {StageDetailCtrl_TZ_ID, FightLineupTeamCtrl_ZDBT_ID}},
      {StageDetailCtrl_TZ1_ID, {StageDetailCtrl_TZ1_ID, FightLineupTeamCtrl_ZDBT_ID}},
      {StageDetailCtrl_TZ2_ID, {StageDetailCtrl_TZ1_ID, FightLineupTeamCtrl_MaxAtk_ID, FightLineupTeamCtrl_ZDBT1_ID}}}},
    {"FightLineupTeamCtrl",
     {"StageDetailCtrl"},
     {{FightLineupTeamCtrl_MaxAtk_ID, {FightLineupTeamCtrl_MaxAtk_ID, FightLineupTeamCtrl_ZDBT1_ID}}}},
    {"ResBuildCtrl",
     {"HomeMapCtrl"},
     {{ResBuildCtrl_WorldCtrl_ID, {ResBuildCtrl_Button_EVENT_ID}},
      {ResBuildCtrl_StageMapCtrl_ID, {ResBuildCtrl_Button_EVENT_ID}},
      {ResBuildCtrl_HomeMapCtrl_ID, {ResBuildCtrl_Button_EVENT_ID}},
      {ResBuildCtrl_BuildRes_ID, {ResBuildCtrl_JZ_ID, ResBuildCtrl_BuildRes_ID, BuidingUpgradeCtrl_JZ_ID}},
      {ResBuildCtrl_UpgradeRes_ID, {ResBuildCtrl_JZ_ID, BuidingUpgradeCtrl_SJ_ID}}}},
    {"BuidingUpgradeCtrl", {"HomeMapCtrl"}, {}},
    {"ResearchCtrl", {"HomeMapCtrl"}, {{ResearchCtrl_ResearchMapCtrl_ID, {ResearchCtrl_SELITEM_ID}}}},
    {"ResearchMapCtrl",
     {"ResearchCtrl"},
     {{ResearchMapCtrl_SELECTITEM_ID, {ResearchMapCtrl_SELECTITEM_ID, BuidingUpgradeCtrl_SJ_ID}}}},
    {"QueuePopCtrl", {"RecruitArmyCtrl", "ResearchMapCtrl", "ResearchCtrl"}, {}},
    {"RecruitArmyCtrl",
     {"HomeMapCtrl"},
     {{RecruitArmyCtrl_SELITEM_ID,
       {RecruitArmyCtrl_SEBOTTOMBT_ID, RecruitArmyCtrl_SELITEM_ID, RecruitArmyCtrl_ZMBT_ID}},
      {RecruitArmyCtrl_RecruitArmyPopCtrl_ID,
       {RecruitArmyCtrl_SEBOTTOMBT_ID, RecruitArmyCtrl_SELITEM_ID, RecruitArmyCtrl_ZMBT_ID}},
      {RecruitArmyCtrl_QueuePopCtrl_ID,
       {RecruitArmyCtrl_SEBOTTOMBT_ID, RecruitArmyCtrl_SELITEM_ID, RecruitArmyCtrl_ZMBT_ID,
        RecruitArmyPopCtrl_ZM_ID}}}},
    {"RecruitArmyPopCtrl", {"RecruitArmyCtrl"}, {}},
    {"RecruitHeroCtrl", {"HomeMapCtrl"}, {}},
    {"BagContentCtrl",
     {"HomeMapCtrl"},
     {{BagContentCtrl_HCBT_ID, {BagContentCtrl_SELTYEP_ID, BagContentCtrl_SEITEM_ID}}}},
    {"BlackSmithCtrl", {"HomeMapCtrl"}, {}},
    {"HeroListCtrl", {"HomeMapCtrl"}, {}},
    {"HeroFunctionCtrl",
     {"HeroListCtrl"},
     {{HeroFunctionCtrl_SHENJI_BT_ID, {HeroFunctionCtrl_SELTYPE_ID, HeroFunctionCtrl_AUTO_BT_ID}},
      {HeroFunctionCtrl_JINJIE_BT_ID, {HeroFunctionCtrl_SELTYPE_ID}},
      {HeroFunctionCtrl_XIULIAN_BT_ID, {HeroFunctionCtrl_SELTYPE_ID}},
      {HeroFunctionCtrl_PEIYANG_BT_ID, {HeroFunctionCtrl_SELTYPE_ID}},
      {HeroFunctionCtrl_EquipFunctionCtrl_ID, {HeroFunctionCtrl_EQUIP_SEL_ID, HeroFunctionCtrl_EQUIP_DO_ID}}}},
    {"EquipFunctionCtrl", {"HeroFunctionCtrl"}, {}},
};

constexpr int kReplaced[] = {HomeMapCtrl_ResearchCtrl_ID,     HomeMapCtrl_BuidingUpgradeCtrl_ID,
                             HomeMapCtrl_BlackSmithCtrl_ID,   HomeMapCtrl_RecruitArmyCtrl_ID,
                             ResearchCtrl_ResearchMapCtrl_ID, ResearchMapCtrl_SELECTITEM_ID,
                             StageDetailCtrl_TZ_ID,           StageDetailCtrl_TZ1_ID,
                             StageDetailCtrl_TZ2_ID,          ResBuildCtrl_BuildRes_ID,
                             RecruitArmyCtrl_SELITEM_ID,      RecruitArmyCtrl_RecruitArmyPopCtrl_ID,
                             FightLineupTeamCtrl_MaxAtk_ID,   HeroFunctionCtrl_EquipFunctionCtrl_ID};

}  // namespace

int findId(std::string_view name) {
    const auto found = std::ranges::find(kNames, name, &Name::name);
    return found == std::end(kNames) ? 0 : found->id;
}

const Page* findPage(int pageId) {
    const auto found = std::ranges::find_if(
        kPages, [pageId](const Page& page) { return findId(std::string(page.name) + "_ID") == pageId; });
    return found == std::end(kPages) ? nullptr : found;
}

bool isReplaced(int id) { return std::ranges::find(kReplaced, id) != std::end(kReplaced); }

}  // namespace qv::taskSys
