#include "app/parts/items/GemPlace.h"

#include "app/navigation/Screens.h"
#include "app/parts/hero/HeroParts.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "kit/face/FaceButton.h"

namespace qv {

namespace {

constexpr int kSet = 0, kEmpty = 1;  // states of a place

void open(const FaceButton& face, const Value& piece, int place, int better, GemPlaceIn in) {
    const bool isInDetails = in == GemPlaceIn::Details;
    const Value slot = piece["stone_list"][std::to_string(place)], bid = piece["bid"];
    const Value wanted = Value{{"position", place}, {"bid", bid}, {"type", faceKind::kStone}},
                wear = Value{{"type", faceKind::kStone}, {"position", bid}, {"sub_position", place}},
                details = isInDetails ? Value{{"keepEquipSuitView", 1}} : Value();
    if (slot["status"].num() == kSet) {
        const Rect box = face.screenBox();
        pushScreen(
            "StoneFunctionCtrl", Value{
                                     {"stone", slot["stone_data"].present() ? slot["stone_data"] : slot},
                                     {"parm", wanted},
                                     {"wear", wear},
                                     {"details", details},
                                     {"better", better},
                                     {"x", box.middle().x},
                                     {"share", isInDetails ? place / 5.0 : 0.5},
                                     {"top", box.y + box.h},
                                     {"bottom", box.y}});
    } else if (slot["status"].is(kEmpty)) {
        chooseFromBag(I18N("宝石镶嵌"), wanted, wear, details);
    }
}

}  // namespace

std::unique_ptr<FaceButton> createGemPlace(const Value& piece, int place, GemPlaceIn in) {
    const std::string key = std::to_string(place);
    const Value slot = piece["stone_list"][key];
    if (!slot.present()) return nullptr;
    const int better = piece["remind"]["stone"][key].integer();
    Value shown = (slot["stone_data"].present() ? slot["stone_data"] : slot).copy();
    shown.set("title", slot["title"]);
    if (!shown["type"].present()) shown.set("type", faceKind::kStone);
    auto face = std::make_unique<FaceButton>(
        shown, FaceOptions{
                   .callback = [=](const FaceButton& face) { open(face, piece, place, better, in); },
                   .noTips = true,
                   .circle = true,
                   .noPlus = in == GemPlaceIn::Workshop && better < 1,
                   .plusSplash = true});
    face->showRedDotMethod(better);
    return face;
}

}  // namespace qv
