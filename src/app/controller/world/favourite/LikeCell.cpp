#include "app/controller/world/favourite/LikeCell.h"

#include <utility>

#include "app/world/PlaceParts.h"
#include "constant/I18N.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

LikeCell::LikeCell(float width, const Value& record, const LikeActions& actions) {
    constexpr Size kPicture{130, kHeight - 8};
    constexpr float kTexts = 150, kName = kHeight - 20, kWhere = kHeight - 50, kSigns = 285, kBetween = 55;
    setSize({width, kHeight});
    place(*this, placePicture(record, kPicture, 0.7f), {75, 4}, kByBottom);
    const Node* name =
        place(*this, qvdisplay::newLabel2(record["name"], fontSize22, darkColor), {kTexts, kName}, kByTopLeft);
    if (record["lev"].num() > 0)
        place(
            *this, qvdisplay::newLabel2(record["lev"], fontSize22, darkColor), {kTexts + name->size().w + 10, kName},
            kByTopLeft);

    auto where = qvdisplay::newLabel2(placeText(record["id"]), fontSize22);
    const Size text = where->size();
    auto* link = add<qvButton>(
        Vec2{kTexts + text.w / 2, kWhere - text.h / 2},
        ButtonOptions{
            .size = text,
            .swallowTouches = false,
            .boxNode = actions.boxNode,
            .isScale = false,
            .clickCallback = [visit = actions.visit, record] { visit(record); }});
    place(*link, std::move(where), {text.w / 2, text.h / 2});
    place<ColourBox>(*link, {text.w / 2, text.h - 29}, kByTop, whiteColor, Size{text.w, 2});

    const auto button = [&](float fromRight, const char* picture, const Callback<const Value&>& pressed,
                            const std::string& caption = {}) {
        auto* made = add<qvButton>(
            Vec2{width - fromRight, kHeight / 2}, ButtonOptions{
                                                      .normalPath = picture,
                                                      .text = caption,
                                                      .swallowTouches = false,
                                                      .boxNode = actions.boxNode,
                                                      .clickCallback = [pressed, record] { pressed(record); }});
        made->setName(record["fid"].text());  // who presses on when it is forgotten does not mean the next place
    };
    button(kSigns, "home/btn_sx_3.png", actions.forget);
    button(kSigns - kBetween, "home/btn_sx_4.png", actions.edit);
    button(kSigns - 2 * kBetween, "home/btn_sx_5.png", actions.share);
    button(80, "", actions.visit, I18N("查 看"));
}

}  // namespace qv
