#include "app/parts/QueueButton.h"
#include "app/parts/QueueView.h"
#include "app/player/PlayerTables.h"
#include "engine/ProgressBar.h"
#include "kit/AniSprite.h"
#include "kit/list/MapScroll.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

void addQueues(Board& board) {
    QUEUE_DATA.set("1", Value::list({sample("queue")}));
    board.put<QueueBar>({20, 56})->follow("1", sample("queue")["id"]);
    for (const auto& [type, x] : {std::pair{"1", 90.f}, {"2", 220.f}}) board.add<QueueButton>(Vec2{x, 70}, type, [] {});
}

const Page page(14, "事 务", [](Board& board) {
    Board queues = board.panel({10, 10}, {360, 260}, "队列：进行中与空闲");
    addQueues(queues);

    Board round = board.panel({10, 278}, {360, 212}, "圆形进度与动画");
    auto* clock = round.put<ProgressBar>({30, 66}, "card_1_104_face.png", Fill::Clockwise);
    clock->run(forever(seq(progressTo(100, 3), progressTo(0, 0))));
    round.node().add(newAniSprite("animation/home/ani_free_time.plist"))->setPosition({250, 90});

    Board map = board.panel({380, 10}, {510, 480}, "拖动的地图，记得位置");
    auto picture = std::make_unique<Sprite>("welcome/login_bg.png");
    picture->setAnchor({0, 0});
    auto* view = map.put<MapScroll>(
        {10, 46}, Size{490, 424}, MapScrollOptions{.contents = picture->size(), .place = "gallery_map"});
    view->inner().add(std::move(picture));
});

}  // namespace
}  // namespace qv::gallery
