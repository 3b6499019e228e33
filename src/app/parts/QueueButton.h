// How long the longest work of one kind still takes, or that nobody works: the button that leads to its queue.
#pragma once

#include <string>

#include "base/Life.h"
#include "kit/qvButton.h"

namespace qv {

class QueueButton : public qvButton {
public:
    QueueButton(
        Vec2 middle, std::string type, std::function<void()> click, std::string picture = "home/home_btn_31.png");

    void onEnter() override;

private:
    void refresh();

    std::string type_;
};

}  // namespace qv
