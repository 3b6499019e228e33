#include "app/controller/task/TaskJumps.h"

#include <map>
#include <string>

#include "app/message/alert/Choices.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/Features.h"
#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"

namespace qv {

namespace {

void toScene(const char* name) { gqvSceneManager().replaceSceneWithName(name); }

// What has to be open in the city before a task leads there.
const std::map<int, std::string> kDoors = {
    {3, std::to_string(gameSys::kBUILD_ID_JINGJICHANG)}, {4, std::to_string(gameSys::kBUILD_ID_JITAN)},
    {6, std::string(gameSys::kBUILD_ID_LUCKY)},          {8, std::to_string(gameSys::kBUILD_ID_KEJITA)},
    {10, std::to_string(gameSys::kBUILD_ID_TIEJIANGPU)}, {11, std::to_string(gameSys::kBUILD_ID_HEISHI)},
    {12, std::string(gameSys::kBUILD_ID_FIND_BOX)},      {13, std::string(gameSys::kBUILD_ID_TEXT)},
    {14, std::string(gameSys::kBUILD_ID_WORLD)},         {15, std::string(gameSys::kBUILD_ID_WORLD)},
    {17, std::string(gameSys::kBUILD_ID_UNION)},         {18, std::string(gameSys::kBUILD_ID_UNION)}};

void toGuild() {
    if (USER_DATA["gid"].num() > 0)
        jump(gameSys::kJump_Action_106, {});
    else
        pushScreen("UnionList");
}

}  // namespace

bool refuseTask(const Value& number) {
    const auto door = kDoors.find(number.integer());
    return door != kDoors.end() && refuseLocked(door->second);
}

void goToTask(const Value& number) {
    if (!number.isNumber()) return;
    switch (number.whole()) {
        case 1:
            return jump(gameSys::kJump_Action_40, {});
        case 2:
            return jump(gameSys::kJump_Action_41, {});
        case 3:
            return toScene("ArenaScene");
        case 4:
            return toScene("RecruitHeroScene");
        case 5:
            pushScreen("PublicPopCtrl", Value{{"type", "LoginAward"}});
            return;
        case 6:
            return toScene("LuckyDrawScene");
        case 7:
            pushScreen("BuidPopCtrl");
            return;
        case 8:
            return toScene("ResearchScene");
        case 9:
            return toScene("RecruitArmyScene");
        case 10:
            return toScene("BlackSmithScene");
        case 11:
            pushScreen("MysteryShopCtrl");
            return;
        case 12:
            return toScene("FindBoxScene");
        case 13:
            return alert::createExamView();
        case 14:
        case 15:
            gqvSceneManager().replaceSceneWithName("WorldScene", {}, {.sceneLoading = true});
            return;
        case 16:
            pushScreen("ShopCtrl");
            return;
        case 17:
        case 18:
            return toGuild();
        default:
            return;
    }
}

}  // namespace qv
