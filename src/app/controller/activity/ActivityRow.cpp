#include "app/controller/activity/ActivityRow.h"

#include <algorithm>

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kSide = 160;  // room for the button

}  // namespace

ActivityRow::ActivityRow(Size size, const Value& title, Node* list) : list_(list) {
    setSize(size);
    place(*this, qvdisplay::createScale9Back2({size.w, size.h - 4}), {size.w / 2, size.h / 2});
    auto* strip = place<Sprite>(*this, {8, size.h - 20}, kByLeft, "home/pa_btframe_1.png");
    strip->setSize({size.w - kSide, 30});
    fit(*place(*this, qvdisplay::newLabel2(title, fontSize18), {22, size.h - 20}, kByLeft), size.w - kSide - 14);
}

Vec2 ActivityRow::right() const { return {size().w - kSide / 2, size().h / 2 - 8}; }

void ActivityRow::addPrizes(const Value& things, float between) {
    constexpr float kScale = 0.82f, kFirst = 52;
    const float room = size().w - kSide - kFirst - 40;
    const float step = std::min(between, room / std::max(1.0f, static_cast<float>(things.size()) - 1));
    for (std::size_t i = 0; i < things.size(); ++i) {
        auto* face = place<FaceButton>(
            *this, {kFirst + step * static_cast<float>(i), 50}, kByMiddle, things.at(i), FaceOptions{.boxNode = list_});
        face->setScale(kScale);
    }
}

qvButton* ActivityRow::addButton(const std::string& text, Callback<> pressed) {
    return add<qvButton>(
        right(),
        ButtonOptions{.text = text, .swallowTouches = false, .boxNode = list_, .clickCallback = std::move(pressed)});
}

void ActivityRow::addDone(const std::string& text) {
    const Vec2 middle = right();
    place<Sprite>(*this, middle - Vec2{50, 0}, kByMiddle, "home/checked.png")->setScale(0.7f);
    constexpr float kText = 28;  // left of the middle
    fit(*place(*this, qvdisplay::newLabel2(text, fontSize24, yellowColor), middle - Vec2{kText, 0}, kByLeft),
        kSide / 2 + kText - 6);
}

void ActivityRow::addNote(const Value& text) {
    fit(*place(*this, qvdisplay::newLabel2(text, fontSize18, yellowColor), {right().x, 20}), kSide);
}

void ActivityRow::addClaim(const Value& state, Callback<> pressed) {
    if (state.is(kTaken)) return addDone(I18N("已领取"));
    if (state.is(kShut) || state.is(kOpen))
        addButton(I18N("领 取"), std::move(pressed))->setDarkEnabled(state.is(kShut));
}

void showClaims(List& list, const Value& rows, const char* state) {
    list.show(rows.size());
    std::size_t first = 0;
    while (first < rows.size() && !rows.at(first)[state].is(kOpen)) ++first;
    if (first < rows.size()) list.scrollTo(first);
}

}  // namespace qv
