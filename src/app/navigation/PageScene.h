// A scene that is there for one page, which it shows as soon as it stands.
//     return std::make_unique<PageScene>("LineupScene", "LineupTeamCtrl", Value{{"team_type", team}});
#pragma once

#include <utility>

#include "app/navigation/QVScene.h"
#include "app/navigation/Screens.h"

namespace qv {

class PageScene : public QVScene {
public:
    PageScene(std::string name, std::string page, Value arguments = {})
        : QVScene(std::move(name)), page_(std::move(page)), arguments_(std::move(arguments)) {}

    void onEnter() override {
        QVScene::onEnter();
        pushScreen(page_, arguments_);
    }

private:
    std::string page_;
    Value arguments_;
};

}  // namespace qv
