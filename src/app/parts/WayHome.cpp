#include "app/parts/WayHome.h"

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvSceneManager.h"
#include "kit/qvButton.h"

namespace qv {

void addWayHome(BaseCtrl& page) {
    addWayBack(page, [] { gqvSceneManager().replaceSceneWithName("HomeScene"); });
}

void addWayBack(BaseCtrl& page, std::function<void()> back) {
    constexpr float kCorner = 45;
    page.guildbackBtn = page.add<qvButton>(
        Vec2{page.size().w - kCorner, page.size().h - kCorner},
        ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = std::move(back)});
}

}  // namespace qv
