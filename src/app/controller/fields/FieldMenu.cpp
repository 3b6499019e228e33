#include "app/controller/fields/FieldMenu.h"

#include <algorithm>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"

namespace qv {

FieldMenu::FieldMenu(BaseCtrl& page) : page_(page) {
    const Vec2 corner{Stage::get().view().w - 65, 65};
    struct Entry {
        const char *picture, *scene;
        Vec2 away;
        int task;
    };
    const Entry entries[] = {
        {"home/home_bbtn_1_4.png", "HomeScene", {0, 160}, taskSys::ResBuildCtrl_HomeMapCtrl_ID},
        {"home/home_bbtn_1_1.png", "StageScene", {-120, 116}, taskSys::ResBuildCtrl_StageMapCtrl_ID},
        {"home/home_bbtn_1_3.png", "WorldScene", {-165, 0}, taskSys::ResBuildCtrl_WorldCtrl_ID}};
    for (const Entry& entry : entries) {
        const auto go = [scene = std::string_view(entry.scene)] {
            gqvSceneManager().replaceSceneWithName(scene, {}, {.sceneLoading = scene == "WorldScene"});
        };
        auto* button = add<qvButton>(corner, ButtonOptions{.normalPath = entry.picture, .clickCallback = go});
        button->setVisible(false);
        page.fileTaskButton(entry.task, button);
        ways_.push_back({button, entry.away});
    }
    auto* menu = add<qvButton>(
        corner, ButtonOptions{.normalPath = "home/home_bbtn_1.png", .clickCallback = [this] { press(); }});
    page.fileTaskButton(taskSys::ResBuildCtrl_Button_EVENT_ID, menu);
}

void FieldMenu::press() {
    constexpr double kMove = 0.1;
    if (std::ranges::any_of(ways_, [](const Way& way) { return way.button->acting(); })) return;
    open_ = !open_;
    page_.TASKID = open_ ? taskSys::ResBuildCtrl_Button_EVENT_ID : taskSys::ResBuildCtrl_ID;  // where tasks find him
    for (const auto& [button, away] : ways_)
        button->run(
            open_ ? seq(show(), moveBy(away, kMove, ease::out)) : seq(moveBy(away * -1, kMove, ease::out), hide()));
}

}  // namespace qv
