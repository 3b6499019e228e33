#include "app/controller/army/RecruitSoldierCell.h"
#include "app/controller/army/SoldierDetialView.h"
#include "engine/Stage.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

const Page page(15, "募 兵", [](Board& board) {
    const Value offers = sample("offers");
    Board row = board.panel({10, 10}, {880, 270}, "四名士兵");
    const auto pressed = [](const Value& soldier, RecruitSoldierCell::Tag tag) {
        if (tag == RecruitSoldierCell::kInfo)
            Stage::get().root().add<SoldierDetialView>(soldier, Callback<>(), true)->setZ(1000);
    };
    row.put<RecruitSoldierCell>({30, 44}, Size{820, 216})->setData(offers, pressed);

    constexpr float kSmaller = 0.48f;
    Board one = board.panel({10, 288}, {880, 202}, "一名士兵");
    auto* view = one.add<SoldierDetialView>(offers.at(0));
    view->setAnchor({0.5f, 0.5f});
    view->setScale(kSmaller);
    view->setPosition({one.size().w / 2, one.size().h / 2});
});

}  // namespace
}  // namespace qv::gallery
