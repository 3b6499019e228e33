#include "app/guide/Guide.h"
#include "app/guide/TaskPath.h"
#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"

namespace qv {

using namespace taskSys;

namespace {

bool recruits() { return QUEUE_DATA[gameSys::kBUILD_QUEUE_TYPE2].size() > 0; }
bool forges() { return QUEUE_DATA[gameSys::kBUILD_QUEUE_TYPE3].size() > 0; }
// Only where the guide names nothing else that hurries them.
bool paysGems() { return !qvGuideManager::getGuide(kGUIDE_ID_RECRUIT_ARMY)["parm"]["prop_id"].present(); }
template <GuideKind guide>
bool isDone() {  // and its award waits at the city's task button
    return qvGuideManager::getGuide(guide)["parm"]["award_status"].is(1);
}

bool needsNoStory() { return recruits() || isDone<kGUIDE_ID_RECRUIT_ARMY>(); }

bool awardWaits() { return isDone<kGUIDE_ID_NEWBIE>() && TASK_DATA["status"].is(1); }
bool goesHome() { return Guide::get().goesHome(); }
bool fightsOn() {  // his next task is a stage of the map where the lesson has ended
    return goesHome() && !findSteps(StageListCtrl_ID, TASK_DATA["btn"]["parm"]["target"].integer()).empty();
}
bool namesFirstChapter() { return qvGuideManager::checkGuide(kGUIDE_ID_NEWBIE, 1); }
bool namesFirstStage() { return qvGuideManager::checkGuide(kGUIDE_ID_NEWBIE, 2); }

// The lesson on elite stages may lead to a normal one, to a sweep, and spare him some of the touches.
Value ofStage(std::string_view field) { return qvGuideManager::getGuide(kGUIDE_ID_STAGE_COPY)["parm"][field]; }
bool isElite() { return ofStage("stage_type").is(1) || ofStage("stage_type").is(gameSys::STAGE_TYPE_GUIDE_COPY); }
bool isNormal() { return !isElite(); }
bool sweeps() { return ofStage("sub_stage_func").is(1); }
bool fights() { return !sweeps(); }
bool namesStage() { return ofStage("sub_stage").present(); }
bool namesDeed() { return ofStage("sub_stage_func").present(); }
bool linesUp() { return ofStage("lineup").is(1); }
bool always() { return true; }

constexpr GuideKind kFirstStages = kGUIDE_ID_NEWBIE, kEliteStage = kGUIDE_ID_STAGE_COPY,
                    kFirstSoldiers = kGUIDE_ID_RECRUIT_ARMY, kSoldiersJoin = kGUIDE_ID_TEAM_ARMY,
                    kNewHero = kGUIDE_ID_RECRUIT_HERO, kHeroJoins = kGUIDE_ID_TEAM_HERO,
                    kHigherLevel = kGUIDE_ID_HERO_LEVELUP, kBlueprint = kGUIDE_ID_EQUIP_COMBINE,
                    kForging = kGUIDE_ID_EQUIP_FORGE, kWearing = kGUIDE_ID_EQUIP_COORN,
                    kStrengthening = kGUIDE_ID_EQUIP_UPGRADE, kFirstMarch = kGUIDE_ID_WORLD, kAny = kGUIDE_ID_PUBLIC;

// What follows a touch stands before the step that it follows.
const LessonStep kSteps[] = {
    // the city: his task's button has his award, or the way begins there
    {"HomeMapCtrl", kFirstStages, kHisTask, {.only = isDone<kFirstStages>, .text = "content4"}},
    {"HomeMapCtrl", kFirstStages, HomeMapCtrl_StageMapCtrl_ID, {.after = HomeMapCtrl_MENU2_ID}},
    {"HomeMapCtrl", kFirstStages, HomeMapCtrl_MENU2_ID, {.after = kHisTask}},
    {"HomeMapCtrl", kFirstStages, kHisTask, {.story = "content1"}},
    {"HomeMapCtrl", kHigherLevel, HomeMapCtrl_HeroListCtrl_ID, {.after = kHisTask}},
    {"HomeMapCtrl", kHigherLevel, kHisTask},
    {"HomeMapCtrl", kFirstSoldiers, HomeMapCtrl_RIGHT_ID, {.after = HomeMapCtrl_BUILD_ID}},
    {"HomeMapCtrl", kFirstSoldiers, HomeMapCtrl_BUILD_ID, {.after = kHisTask, .only = recruits, .once = always}},
    {"HomeMapCtrl", kFirstSoldiers, HomeMapCtrl_BUILD_ID, {.after = kHisTask, .once = always, .text = "content2"}},
    {"HomeMapCtrl", kFirstSoldiers, kHisTask, {.only = needsNoStory}},
    {"HomeMapCtrl", kFirstSoldiers, kHisTask, {.story = "content1"}},
    {"HomeMapCtrl", kSoldiersJoin, HomeMapCtrl_FightLineupTeamCtrl_ID, {.after = kHisTask}},
    {"HomeMapCtrl", kSoldiersJoin, kHisTask},
    {"HomeMapCtrl", kNewHero, HomeMapCtrl_RIGHT_ID, {.after = HomeMapCtrl_BUILD_ID}},
    {"HomeMapCtrl", kNewHero, HomeMapCtrl_BUILD_ID, {.once = always, .story = "content1"}},
    {"HomeMapCtrl", kHeroJoins, HomeMapCtrl_RIGHT_ID, {.after = HomeMapCtrl_BUILD_ID}},
    {"HomeMapCtrl", kHeroJoins, HomeMapCtrl_BUILD_ID, {.once = always, .story = "content1"}},  // if it names one
    {"HomeMapCtrl", kHeroJoins, HomeMapCtrl_FightLineupTeamCtrl_ID, {.story = "content1", .text = "content2"}},
    {"HomeMapCtrl", kEliteStage, HomeMapCtrl_StageMapCtrl_ID, {.after = HomeMapCtrl_MENU2_ID}},
    {"HomeMapCtrl", kEliteStage, HomeMapCtrl_MENU2_ID, {.story = "content1"}},
    {"HomeMapCtrl", kBlueprint, HomeMapCtrl_BagContentCtrl_ID},
    {"HomeMapCtrl", kForging, HomeMapCtrl_RIGHT_ID, {.after = HomeMapCtrl_BUILD_ID}},
    {"HomeMapCtrl", kForging, HomeMapCtrl_BUILD_ID, {.once = always, .story = "content1"}},
    {"HomeMapCtrl", kWearing, HomeMapCtrl_HeroListCtrl_ID, {.story = "content1"}},
    {"HomeMapCtrl", kStrengthening, HomeMapCtrl_HeroListCtrl_ID},
    {"HomeMapCtrl", kAny, kHisTask, {.only = goesHome, .free = true}},

    // the campaign's first stages, then its elite ones
    {"StageMapCtrl", kFirstStages, kWayBack, {.only = isDone<kFirstStages>}},
    {"StageMapCtrl", kFirstStages, StageMapCtrl_StageListCtrl_ID, {.only = namesFirstChapter}},
    {"StageMapCtrl", kNewHero, kWayBack},
    {"StageMapCtrl", kEliteStage, StageMapCtrl_StageListCtrl_ID, {.only = isNormal, .once = namesStage}},
    {"StageMapCtrl", kEliteStage, StageMapCtrl_StageDetailCtrl_ID, {.only = isElite, .once = namesStage}},
    {"StageMapCtrl",
     kEliteStage,
     StageMapCtrl_JY_ID,
     {.only = isElite, .once = always, .text = "content2", .stays = true}},
    {"StageMapCtrl", kBlueprint, kWayBack, {.story = "content1"}},
    {"StageMapCtrl", kWearing, kWayBack, {.story = "content1"}},
    {"StageListCtrl", kFirstStages, kHisTask, {.only = awardWaits, .story = "content2", .text = "content4"}},
    {"StageListCtrl",
     kFirstStages,
     kWayBack,
     {.only = isDone<kFirstStages>, .story = "content2", .text = "content3", .textWidth = 200}},
    {"StageListCtrl", kHigherLevel, kHisTask},
    {"StageListCtrl", kFirstSoldiers, kHisTask},
    {"StageListCtrl", kWearing, kHisTask},
    {"StageListCtrl", kFirstStages, StageListCtrl_StageDetailCtrl_ID, {.only = namesFirstStage}},
    {"StageListCtrl", kNewHero, kWayBack, {.story = "content1"}},
    {"StageListCtrl", kEliteStage, StageListCtrl_StageDetailCtrl_ID, {.only = isNormal, .once = namesDeed}},
    {"StageListCtrl", kEliteStage, kWayBack, {.story = "content1"}},
    {"StageDetailCtrl", kFirstStages, kWayBack, {.only = isDone<kFirstStages>, .free = true}},
    {"StageDetailCtrl", kFirstStages, StageDetailCtrl_TZ_ID},
    {"StageDetailCtrl", kEliteStage, StageDetailCtrl_SD_ID, {.only = sweeps}},
    {"StageDetailCtrl", kEliteStage, StageDetailCtrl_SD1_ID, {.only = sweeps}},
    {"StageDetailCtrl", kEliteStage, StageDetailCtrl_FightLineupTeamCtrl_ID, {.only = fights, .once = linesUp}},
    {"StageDetailCtrl", kNewHero, kWayBack},
    {"FightLineupTeamCtrl", kFirstStages, FightLineupTeamCtrl_ZDBT_ID, {.stays = true}},
    {"FightLineupTeamCtrl", kEliteStage, FightLineupTeamCtrl_ZDBT_ID, {.stays = true}},

    // the first soldiers
    {"RecruitArmyCtrl", kFirstSoldiers, kWayBack, {.only = isDone<kFirstSoldiers>}},
    {"RecruitArmyCtrl", kFirstSoldiers, kWayBack, {.after = RecruitArmyCtrl_QueuePopCtrl_ID}},
    {"RecruitArmyCtrl",
     kFirstSoldiers,
     RecruitArmyCtrl_QueuePopCtrl_ID,
     {.only = recruits, .text = "content5", .textWidth = 245}},
    {"RecruitArmyCtrl", kFirstSoldiers, RecruitArmyCtrl_ZMBT_ID, {.text = "content4", .textWidth = 200}},
    {"RecruitArmyPopCtrl", kFirstSoldiers, RecruitArmyPopCtrl_ZM_ID, {.stays = true}},
    {"QueuePopCtrl", kFirstSoldiers, QueuePopCtrl_jS_ID, {.text = "content6", .stays = true}},
    {"QueuePopCtrl", kFirstSoldiers, kWayBack},
    {"BuidingSpeedCtrl", kFirstSoldiers, kWanted, {.stays = true, .free = true}},  // a sandglass, if he has one
    {"BuidingSpeedCtrl",
     kFirstSoldiers,
     BuidingSpeedCtrl_JSJS_ID,
     {.only = paysGems, .stays = true, .dialog = true, .free = true}},

    // they join a hero
    {"LineupTeamCtrl",
     kSoldiersJoin,
     FightLineupTeamCtrl_SaveTeam_ID,
     {.after = FightLineupTeamCtrl_SaveTeam_ID, .stays = true}},  // that was refused
    {"LineupTeamCtrl", kSoldiersJoin, kWayBack, {.after = FightLineupTeamCtrl_SaveTeam_ID}},
    {"LineupTeamCtrl",
     kSoldiersJoin,
     FightLineupTeamCtrl_SaveTeam_ID,
     {.after = FightLineupTeamCtrl_MaxAtk_ID, .text = "content4", .textWidth = 170, .stays = true}},
    {"LineupTeamCtrl",
     kSoldiersJoin,
     FightLineupTeamCtrl_MaxAtk_ID,
     {.after = kWanted, .text = "content3", .textWidth = 260}},
    {"LineupTeamCtrl", kSoldiersJoin, kWanted, {.text = "content2", .textWidth = 160}},
    {"LineupSoldierCtrl", kSoldiersJoin, kDoIt},

    // a new hero has been dragged to his place
    {"LineupTeamCtrl",
     kHeroJoins,
     FightLineupTeamCtrl_SaveTeam_ID,
     {.after = FightLineupTeamCtrl_SaveTeam_ID, .stays = true}},  // that was refused
    {"LineupTeamCtrl", kHeroJoins, kWayBack, {.after = FightLineupTeamCtrl_SaveTeam_ID}},
    {"LineupTeamCtrl", kHeroJoins, FightLineupTeamCtrl_SaveTeam_ID, {.after = kDoIt, .stays = true}},
    {"LineupTeamCtrl", kHeroJoins, kDoIt, {.stays = true}},

    // heroes: a new one, a higher level
    {"RecruitHeroCtrl", kNewHero, kWanted, {.text = "content4", .textWidth = 235, .stays = true}},
    {"RecruitHeroCtrl", kNewHero, kRefresh, {.after = kLookAt, .text = "content3", .textWidth = 120}},
    {"RecruitHeroCtrl", kNewHero, kLookAt, {.text = "content2", .textWidth = 350, .explains = true}},
    {"RecruitHeroCtrl", kHeroJoins, kWayBack, {.story = "content1"}},
    {"HeroListCtrl", kHigherLevel, kWayBack, {.only = isDone<kHigherLevel>, .free = true}},
    {"HeroListCtrl", kHigherLevel, HeroListCtrl_HeroFunctionCtrl_ID},
    {"HeroFunctionCtrl", kHigherLevel, kWayBack, {.only = isDone<kHigherLevel>, .free = true}},
    {"HeroFunctionCtrl", kHigherLevel, kDoIt, {.text = "content1"}},  // until a potion is chosen
    {"HeroFunctionCtrl", kHigherLevel, HeroFunctionCtrl_SHENJI_BT_ID, {.stays = true}},
    {"HeroFunctionCtrl", kHigherLevel, kTab, {.stays = true}},

    // equipment: combined from a blueprint, forged, worn, strengthened
    {"BagContentCtrl", kBlueprint, kWanted},
    {"BagContentCtrl", kBlueprint, kTab, {.stays = true}},
    {"BagContentCtrl", kBlueprint, kDoIt, {.text = "content2", .stays = true}},
    {"BagContentCtrl", kForging, kWanted, {.text = "content2"}},
    {"BagContentCtrl", kForging, kDoIt},
    {"BlackSmithCtrl", kForging, kQueue, {.only = forges, .text = "content4"}},
    {"BlackSmithCtrl", kForging, kDoIt, {.after = kLookAt, .stays = true}},
    {"BlackSmithCtrl", kForging, kLookAt, {.text = "content3", .explains = true}},
    {"BlackSmithCtrl", kForging, kWanted},
    {"QueuePopCtrl", kForging, QueuePopCtrl_jS_ID, {.stays = true}},
    {"QueuePopCtrl", kForging, kWayBack},
    {"BuidingSpeedCtrl", kForging, kWanted, {.stays = true}},
    {"QueuePopCtrl", kWearing, kWayBack},
    {"BlackSmithCtrl", kWearing, kWayBack, {.story = "content1"}},
    {"HeroListCtrl", kWearing, HeroListCtrl_HeroFunctionCtrl_ID},
    {"HeroFunctionCtrl", kWearing, kWanted, {.text = "content2"}},
    {"BagContentCtrl", kWearing, kWanted},  // until it is chosen
    {"BagContentCtrl", kWearing, kDoIt, {.stays = true}},
    {"HeroListCtrl", kStrengthening, HeroListCtrl_HeroFunctionCtrl_ID},
    {"HeroFunctionCtrl", kStrengthening, EquipFunctionCtrl_QH_ID, {.stays = true}},
    {"HeroFunctionCtrl", kStrengthening, kWanted, {.text = "content2"}},
    {"EquipFunctionCtrl", kStrengthening, kWayBack, {.only = isDone<kStrengthening>}},
    {"EquipFunctionCtrl",
     kStrengthening,
     EquipFunctionCtrl_YJQH_ID,
     {.after = EquipFunctionCtrl_QH_ID, .text = "content3", .stays = true}},
    {"EquipFunctionCtrl", kStrengthening, EquipFunctionCtrl_QH_ID, {.stays = true}},

    // the first army into the world: a general, his soldiers, a second general
    {"WorldBZCtrl", kFirstMarch, kLookAt, {.after = kWanted, .text = "content3", .explains = true}},
    {"WorldBZCtrl", kFirstMarch, kWanted, {.text = "content2", .free = true}},
    {"WorldBZCtrl", kFirstMarch, kRefresh, {.text = "content4", .free = true}},
    {"WorldBZCtrl", kFirstMarch, kDoIt, {.text = "content5", .stays = true, .free = true}},
    {"HeroReplaceCtrl", kFirstMarch, kDoIt, {.after = kWanted, .stays = true, .free = true}},
    {"HeroReplaceCtrl", kFirstMarch, kWanted, {.free = true}},

    // a lesson has ended here
    {"StageListCtrl", kAny, kHisTask, {.only = fightsOn, .free = true}},
    {"", kAny, kWayBack, {.only = goesHome, .free = true}},
};

}  // namespace

std::span<const LessonStep> lessonSteps() { return kSteps; }

}  // namespace qv
