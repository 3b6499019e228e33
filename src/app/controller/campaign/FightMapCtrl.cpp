#include "app/controller/campaign/FightMapCtrl.h"

#include <algorithm>

#include "app/controller/campaign/StageFigure.h"
#include "app/player/qvDataManager.h"
#include "constant/I18N.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kChapter{1136, 640};

}  // namespace

FightMapCtrl::FightMapCtrl()
    : PageCtrl("FightMapCtrl"), chapters_(qvDataManager::readJsonFromFile("config/test/tessFightMap.json")["map"]) {
    const Size view = Stage::get().view();
    setSize(view);
    scroll_ = add<ScrollView>(view, Way::Both);
    scroll_->setBounces(false);
    addChooser();
    guildbackBtn = add<qvButton>(
        Vec2{view.w - 50, view.h - 50},
        ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = [this] { closeSelf(); }});
    if (chapters_.size() > 0) showChapter(1);
}

void FightMapCtrl::addChooser() {
    constexpr float kHeight = 100, kApart = 120;
    auto* strip = add<ScrollView>(Size{size().w, kHeight}, Way::Horizontal);
    strip->setInnerSize({std::max(kApart * static_cast<float>(chapters_.size()), size().w), kHeight});
    for (std::size_t number = 1; number <= chapters_.size(); ++number)
        strip->inner()
            .add<qvButton>(
                Vec2{kApart * (static_cast<float>(number) - 0.5f), kHeight / 2},
                ButtonOptions{
                    .text = std::to_string(number),
                    .boxNode = strip,
                    .clickCallback = [this, number] { showChapter(number); }})
            ->setButtonOpacity(200);
}

void FightMapCtrl::showChapter(std::size_t number) {
    if (chapter_) chapter_->remove();
    const float scale = std::max(size().w / kChapter.w, size().h / kChapter.h);
    const Size inner{kChapter.w * scale, kChapter.h * scale};
    scroll_->setInnerSize(inner);
    chapter_ = scroll_->inner().add<Node>();
    chapter_->setSize(kChapter);
    chapter_->setAnchor(kByMiddle);
    chapter_->setPosition({inner.w / 2, inner.h / 2});
    chapter_->setScale(scale);

    const std::string picture = "stage/background/gk_bg_" + std::to_string(number) + "_";
    place<Sprite>(*chapter_, {0, kChapter.h / 2}, kByLeft, picture + "0.png")->setZ(-1);
    place<Sprite>(*chapter_, {kChapter.w, kChapter.h / 2}, kByRight, picture + "1.png")->setZ(-1);
    for (const Value& row : chapters_.at(number - 1).rows()) {
        Value stage = row.copy();
        stage.merge({{"ico", 101}, {"type", 1}});
        const Vec2 at{static_cast<float>(stage["stage_x"].num()), static_cast<float>(stage["stage_y"].num())};
        place<StageFigure>(
            *chapter_, at, kByBottom, stage, [](const Value&) {}, StageFigure::On::Table)
            ->setZ(kChapter.h - at.y);
    }
    place(
        *chapter_, qvdisplay::newLabel2(I18N("第%d章", number), gameSys::fontSize24), {kChapter.w / 2, kChapter.h - 30})
        ->setZ(kChapter.h);
}

}  // namespace qv
