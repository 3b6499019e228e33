#include "app/message/award/AwardView.h"

#include <algorithm>

#include "app/message/award/AwardParts.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/sound/qvSoundManager.h"
#include "base/Entries.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/Plates.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr Size kArea{962, 320}, kHero{290, 350};
constexpr std::size_t kColumns = 5;

std::unique_ptr<Node> createHeroNode(const Value& hero) {
    constexpr float kMiddle = kHero.w / 2, kFigure = 0.62f, kFeet = 56;
    auto node = std::make_unique<Node>();
    node->setSize(kHero);
    place(*node, turningLight(), {kMiddle, 158});
    place(*node, std::make_unique<Sprite>("home/table.png"), {kMiddle, 0}, kByBottom);
    place<UnitFigure>(*node, {kMiddle, kFeet}, kByBottom, Unit::Hero, hero, UnitOptions{kFigure});
    const Node* plate = place(*node, heroPlate(hero), {kMiddle, kHero.h}, kByTop);
    const qvdisplay::LabelOptions gold{.color = gameSys::yellowColor2, .outlineColor = gameSys::blackColor2};
    place(
        *node, qvdisplay::newLabel2(I18N("资质 ") + hero["qty"].text(), gold), {kMiddle, kHero.h - plate->size().h - 4},
        kByTop);
    if (hero["super"].is(1)) {
        place(*node, std::make_unique<Sprite>("home/word_cjyx.png"), {kMiddle, 0}, kByBottom);
        place(
            *node,
            qvdisplay::newRichText(
                {}, I18N("[color=FF00FF]稀有![/color]  [color=00FF00]资质,成长比普通英雄更强[/color] "),
                {.size = gameSys::fontSize18}),
            {kMiddle, -4}, kByTop);
    }
    return node;
}

bool isHero(const Value& award) { return award["type"].is(faceKind::kHero); }

}  // namespace

AwardView::AwardView(const Value& award) {
    const Size view = Stage::get().view();
    const Vec2 middle{view.w / 2, view.h / 2};
    setSize(view);
    gqvSoundManager().pauseMusic();
    gqvSoundManager().playEffect(qvSoundManager::kEFFECT_RECRUIT);

    const auto close = [this] {
        Loop::get().events.dispatch(eventSys::AWARD_CLOSE, {});
        remove();
    };
    add<qvButton>(middle, ButtonOptions{.size = view, .isScale = false, .silent = true, .clickCallback = close});
    scale_ = add(qvdisplay::createFullScreenBitmapByName("home/hd_bg.png"))->scaleY();
    place(*this, std::make_unique<Sprite>("home/text_gxhd.png"), {middle.x, middle.y + 165 * scale_}, kByBottom);

    Node* area = add<Node>();
    area->setSize(kArea);
    area->setAnchor(kByMiddle);
    area->setPosition({middle.x, middle.y - 10});
    const Value awards = Value::list(entriesOf(award["list"]));
    awards.size() > kColumns ? addGrid(*area, awards) : addRow(*area, awards);
}

void AwardView::addRow(Node& area, const Value& awards) const {
    const float step = kArea.w / static_cast<float>(awards.size() + 1);
    for (std::size_t i = 0; i < awards.size(); ++i) {
        const Value award = awards.at(i);
        const bool hero = isHero(award);
        Node* shown = place(
            area, hero ? createHeroNode(award) : awardItem(award), {step * static_cast<float>(i + 1), kArea.h / 2});
        if (hero) shown->setScale(std::min(1.f, step / kHero.w));
    }
}

void AwardView::addGrid(Node& area, const Value& awards) const {
    constexpr Size kCell{94 + 82, 162 + 22};
    const Size view{970, 170 * scale_};
    const float rows = static_cast<float>((awards.size() + kColumns - 1) / kColumns);
    const Size whole{view.w, std::max(rows * kCell.h, view.h)};
    auto* scroll = place(area, std::make_unique<ScrollView>(view), {kArea.w / 2, kArea.h / 2});
    for (std::size_t i = 0; i < awards.size(); ++i) {
        const float column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
        place(scroll->inner(), awardItem(awards.at(i)), {82 + column * kCell.w + 47, whole.h - row * kCell.h - 81});
    }
    scroll->setInnerSize(whole, true);
    scroll->setSwallows(false);  // a tap closes the view
}

// The last one that stands gives the music back, also when its scene ends.
void AwardView::onRemoved() {
    const QVScene* scene = gqvSceneManager().getCurScene();
    const bool another = scene && std::ranges::any_of(scene->children(), [this](const auto& child) {
                             return child.get() != this && !child->removed() && dynamic_cast<AwardView*>(child.get());
                         });
    if (auto* sound = qvSoundManager::find(); sound && !another) sound->playMusic();
}

}  // namespace qv
