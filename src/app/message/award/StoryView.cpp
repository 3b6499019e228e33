#include "app/message/award/StoryView.h"

#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "engine/Figure.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/Bodies.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr float kBoxHeight = 210;

std::string markedUp(const Value& segments) {
    std::string text;
    for (const Value& row : segments.rows())
        text += "[color=" + row["color"].text("#FFFFFF") + "]" + row["text"].text() + "[/color]";
    return text;
}

// Gives him with what is seen of him, from his position.
std::pair<std::unique_ptr<Node>, Rect> createFigure(const Value& role) {
    if (!role["type"].is(faceKind::kMaster)) {
        auto hero = std::make_unique<Figure>(getHeroAniBasicPath(role["ico"]));
        hero->setSkin("blue");
        const Rect seen = hero->bounds();
        return {std::move(hero), seen};
    }
    constexpr float kScale = 0.7f;
    auto lord = std::make_unique<MasterBody>(role["ico"]);
    lord->setScale(kScale);
    lord->setDirection(1);
    lord->setAnchor(kByBottom);
    const Rect seen{-lord->size().w * kScale / 2, 0, lord->size().w * kScale, lord->size().h * kScale};
    return {std::move(lord), seen};
}

}  // namespace

StoryView::StoryView(Value script, std::function<void()> ended) : script_(std::move(script)), ended_(std::move(ended)) {
    const Size view = Stage::get().view();
    setSize(view);
    onTouch({.began = [](const Touch&) { return true; }});
    add<ColourBox>(Colour{0, 0, 0, 120}, view)->setZ(-1);
    addBox();
    left_.name = addName(left_);
    right_.name = addName(right_);
    add<qvButton>(
        Vec2{view.w / 2, view.h / 2},
        ButtonOptions{
            .size = view, .quick = true, .isScale = false, .silent = true, .clickCallback = [this] { startTalk(); }});
    if (script_.size() > 0)
        startTalk();
    else
        run(call([this] { startTalk(); }));  // ends once the owner has the view and can take it away
}

void StoryView::addBox() {
    const float width = size().w;
    box_ = add(
        qvdisplay::scale9BgCustom("home/pa_btframe_1.png", {0, 0, 236, 44}, {30, 10, 176, 24}, {width, kBoxHeight}));
    box_->setAnchor(kByBottomLeft);
    box_->setPosition({0, 0});
    box_->setZ(1);
    box_->add<ColourBox>(Colour{6, 9, 14, 150}, box_->size())->setZ(-1);
    marker_ = place(*box_, std::make_unique<Sprite>("home/btn_nextpage.png"), {width - 60, 40});
    marker_->setRotation(90);
    marker_->run(forever(seq(fadeIn(1), fadeOut(1))));
}

Label* StoryView::addName(const Side& side) {
    constexpr float kMargin = 40, kBelowEdge = 12;
    return place(
        *box_, qvdisplay::newLabel2("", gameSys::fontSize24, gameSys::yellowColor),
        {kMargin + side.point * (size().w - 2 * kMargin), kBoxHeight - kBelowEdge}, {side.point, 1});
}

void StoryView::startTalk() {
    if (next_ >= script_.size()) {
        const auto ended = ended_;  // this view may be gone with it
        if (ended) ended();
        return;
    }
    const Value step = script_.at(next_++);
    if (text_) text_->remove();
    text_ = place(
        *box_, qvdisplay::newRichText({size().w - 235, 150}, markedUp(step["content"])),
        {size().w / 2, kBoxHeight - 50}, kByTop);
    setRole(left_, step["left"]);
    setRole(right_, step["right"]);
}

// The figure changes only with the role's picture; all else is whether he is there at the moment.
void StoryView::setRole(Side& side, const Value& role) {
    if (!role.present()) return;
    if (!side.figure || !role["ico"].sameText(side.ico)) {
        constexpr float kMargin = 35, kBehindBox = 120;
        if (side.figure) side.figure->remove();
        side.ico = role["ico"];
        auto [figure, seen] = createFigure(role);
        if (role["ot"].is(1)) {
            figure->setScale(-figure->scaleX(), figure->scaleY());
            seen.x = -seen.x - seen.w;
        }
        const float left = side.point > 0 ? size().w - kMargin - seen.w : kMargin;
        figure->setPosition({left - seen.x, kBoxHeight - kBehindBox - seen.y});
        side.figure = add(std::move(figure));
        side.name->setText(role["name"].text());
    }
    side.figure->setVisible(!role["st"].is(1));
    side.name->setVisible(!role["st"].is(1));
}

}  // namespace qv
