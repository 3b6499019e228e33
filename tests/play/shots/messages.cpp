// Everything that the server can say and give, as it shows over the city.
#include "app/guide/qvGuideManager.h"
#include "app/message/alert/Banners.h"
#include "app/message/alert/Choices.h"
#include "app/message/award/StoryView.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/main.h"
#include "engine/Stage.h"
#include "play/Shots.h"
#include "practice/server/Data.h"
#include "practice/server/Server.h"
#include "practice/server/control/Control.h"

namespace qv {
namespace {

void show(Player& player, const std::string& message) {
    player.server().happen(player.server().lastLord(), [&](Call& call) { return obey(call, "/show " + message); });
    gqvHttpRequestManager().send(0, serverApi::main_task_list, {});  // awards come with the next answer
}

Shot message(const char* name, double seconds = 0.8) {
    return Shot("Message_" + std::string(name), [name, seconds](Player& player) {
        show(player, name);
        player.wait(seconds);
    });
}

const Shot messages[] = {
    message("dialog"),     message("notice"),        message("toast", 0.4),      message("toast_face", 0.4),
    message("rows"),       message("choice"),        message("ticker"),          message("hero_rises"),
    message("hero"),       message("lines"),         message("question"),        message("bar"),
    message("list"),       message("finished"),      message("world_task"),      message("guild"),
    message("award"),      message("warning", 1.2),  message("scouts", 1.2),     message("support", 1.2),
    message("award_many"), message("award_hero", 2), message("award_heroes", 3), message("award_three", 2.5),
};

const Shot several("Message_over_others", [](Player& player) {
    for (const char* name : {"award_many", "choice", "hero", "toast"}) show(player, name);
    player.wait(0.8);
});

const Shot exam("ExamView", [](Player& player) {
    alert::createExamView();
    player.wait(1);
});

const Shot grade("RecruitGrade", [](Player& player) {
    alert::RecruitRoleTypeManager(4);
    player.wait(0.5);
});

const Shot levelUp("LevelUpView", [](Player& player) {
    show(player, "levelup");
    player.wait(1);
});

const Shot story("StoryView", [](Player& player) {
    QVScene* scene = gqvSceneManager().getCurScene();
    auto* story = scene->add<StoryView>(practiceData("samples")["story"], [scene] { scene->child("story")->remove(); });
    story->setName("story");
    story->setZ(999);
    player.wait(1);
});

const Shot guideStory("GuideStory", [](Player& player) {
    const Value told = practiceData("samples")["guide"];
    gqvGuideManager().createStoryView(told["face"], told["content"], {{568, 250}});
    player.wait(0.5);
});

const Shot guidePointer("GuidePointer", [](Player& player) {
    gqvGuideManager().createCoverByRect(
        {.rect = {Stage::get().view().w - 600, 15, 100, 100},
         .text = "把新来的英雄派上阵",
         .textSize = {200, 35},
         .textOffPoint = {-20, 150}});
    player.wait(0.5);
});

const Shot taskWay("TaskWay", [](Player& player) {
    player.tap("前往");
    player.wait(1);
});
const Shot taskWayEnd("TaskWay_end", [](Player& player) {
    player.tap("前往");
    player.wait(1);
    player.tap(Vec2{390, 330});
    player.tap("升级");
    player.wait(1);
});

}  // namespace
}  // namespace qv
