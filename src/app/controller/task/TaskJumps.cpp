#include "app/controller/task/TaskJumps.h"

#include <functional>
#include <map>

#include "app/message/alert/Choices.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/Features.h"
#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"

namespace qv {

namespace {

struct Way {
    std::function<void()> go;
    Value door{};  // what has to be open in the city before
};

Way scene(const char* name, const Value& door = {}) {
    return {[name] { gqvSceneManager().replaceSceneWithName(name); }, door};
}

Way screen(const char* name, const Value& door = {}) {
    return {[name] { pushScreen(name); }, door};
}

void toWorld() { gqvSceneManager().replaceSceneWithName("WorldScene", {}, {.sceneLoading = true}); }

void toGuild() {
    if (USER_DATA["gid"].num() > 0)
        jump(gameSys::kJump_Action_106, {});
    else
        pushScreen("UnionList");
}

const std::map<int, Way>& ways() {
    using namespace gameSys;
    static const std::map<int, Way> all = {
        {1, {[] { jump(kJump_Action_40, {}); }}},
        {2, {[] { jump(kJump_Action_41, {}); }}},
        {3, scene("ArenaScene", kBUILD_ID_JINGJICHANG)},
        {4, scene("RecruitHeroScene", kBUILD_ID_JITAN)},
        {5, {[] {
             pushScreen("PublicPopCtrl", Value{{"type", "LoginAward"}});
         }}},
        {6, scene("LuckyDrawScene", kBUILD_ID_LUCKY)},
        {7, screen("BuidPopCtrl")},
        {8, scene("ResearchScene", kBUILD_ID_KEJITA)},
        {9, scene("RecruitArmyScene")},
        {10, scene("BlackSmithScene", kBUILD_ID_TIEJIANGPU)},
        {11, screen("MysteryShopCtrl", kBUILD_ID_HEISHI)},
        {12, scene("FindBoxScene", kBUILD_ID_FIND_BOX)},
        {13, {alert::createExamView, kBUILD_ID_TEXT}},
        {14, {toWorld, kBUILD_ID_WORLD}},
        {15, {toWorld, kBUILD_ID_WORLD}},
        {16, screen("ShopCtrl")},
        {17, {toGuild, kBUILD_ID_UNION}},
        {18, {toGuild, kBUILD_ID_UNION}}};
    return all;
}

}  // namespace

bool refuseTask(const Value& number) {
    const auto way = ways().find(number.integer());
    return way != ways().end() && refuseLocked(way->second.door.text());
}

void goToTask(const Value& number) {
    const auto way = number.isNumber() ? ways().find(number.integer()) : ways().end();
    if (way != ways().end()) way->second.go();
}

}  // namespace qv
