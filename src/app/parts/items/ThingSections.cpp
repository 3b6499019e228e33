#include "app/parts/items/ThingSections.h"

#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/Column.h"
#include "kit/text/Labels.h"
#include "kit/text/TextRows.h"

namespace qv {

using gameSys::fontSize20;

namespace {

constexpr Colour kGreen{28, 112, 40}, kBlue{30, 84, 160}, kGrey{112, 92, 66};
constexpr float kEdge = 18;
enum Status { kEmpty = 1, kLocked = 2 };

std::unique_ptr<Label> ink(const Value& words, Colour colour = kInk) {
    return qvdisplay::newLabel(words, fontSize20, colour);
}

// An empty place has no gem, a locked one only says what opens it.
std::unique_ptr<Label> createEffect(const Value& slot) {
    if (slot["stone_data"].present()) return ink(slot["info"]["title"].text() + " " + slot["info"]["content"].text());
    return slot["status"].is(kEmpty) ? ink(I18N("未镶嵌"), kGrey) : ink("");
}

std::unique_ptr<Label> createName(const Value& slot, GemLines lines) {
    const Value gem = slot["stone_data"];
    const bool isSet = slot["status"].num() == 0;
    if (lines == GemLines::Gems || lines == GemLines::GemsAndLocked)
        return gem.present() ? ink(gem["name"], inkOfQuality(gem["sort"].integer()))
                             : ink(slot["status"].is(kLocked) ? slot["title"] : Value(), kGrey);
    if (!isSet && lines == GemLines::SetPlaces) return ink("");
    const std::string gain = isSet ? slot["title"].text() + slot["content"].text() : "";
    return ink(slot["name"].text() + (gain.empty() ? "" : " " + gain), inkOfQuality(slot["sort"].integer()));
}

std::unique_ptr<Node> createGemLine(const Value& slot, float width, GemLines lines) {
    constexpr float kHeight = 35, kFace = 30, kName = kEdge + kFace + 8, kColumn = 164;
    auto line = std::make_unique<Node>();
    line->setSize({width, kHeight});
    const Value gem = slot["stone_data"];
    Value shown = (gem.present() ? gem : slot).copy();
    if (!shown["type"].present()) shown.set("type", faceKind::kStone);
    auto face = std::make_unique<FaceButton>(
        shown, FaceOptions{.noTips = true, .circle = true, .touchStatus = false, .noPlus = true, .noTitle = true});
    face->setNumVisibleMethod(false);
    face->setScale(kFace / face->size().w);
    place(*line, std::move(face), {kEdge, kHeight / 2}, kByLeft);

    auto name = createName(slot, lines);
    auto effect = createEffect(slot);
    const float column = std::max(kColumn - kName, name->size().w + 12);
    const float scale = std::min(1.f, (width - kName - kEdge) / (column + effect->size().w));
    name->setScale(scale);
    effect->setScale(scale);
    place(*line, std::move(name), {kName, kHeight / 2}, kByLeft);
    place(*line, std::move(effect), {kName + column * scale, kHeight / 2}, kByLeft);
    return line;
}

void addGems(Column& column, const Value& slots, GemLines lines) {
    std::vector<Value> shown;
    for (const char* place : {"1", "2", "3", "4"})
        if (const Value slot = slots[place];
            slot.present() && (lines == GemLines::GemsAndLocked || !slot["status"].is(kLocked)))
            shown.push_back(slot);
    if (shown.empty()) return;
    addSectionTitle(column, I18N("宝石属性"));
    for (const Value& slot : shown) column.add(createGemLine(slot, column.width(), lines));
}

}  // namespace

Colour inkOfQuality(int quality) {
    constexpr Colour kInks[] = {kInk, {34, 110, 36}, {20, 92, 140}, {126, 36, 150}, {146, 88, 0}, {166, 32, 18}};
    return quality > 0 && quality < 6 ? kInks[quality] : kInk;
}

void addSectionTitle(Column& column, const std::string& title) {
    constexpr float kHeight = 28, kFromEdge = 6;
    auto band = std::make_unique<Node>();
    band->setSize({column.width(), kHeight});
    const float width = column.width() - 2 * kFromEdge;
    place<ColourBox>(*band, {kFromEdge, kHeight / 2}, kByLeft, Colour{185, 152, 95, 150}, Size{width, 26});
    place<ColourBox>(*band, {kFromEdge, kHeight / 2}, kByLeft, Colour{122, 32, 26}, Size{5, 26});
    place(*band, ink(title), {kEdge, kHeight / 2}, kByLeft);
    column.add(std::move(band), AlignX::Left, 6);
    column.skip(5);
}

void addSectionLines(
    Column& column, const std::string& title, const Value& lines, Colour values, float from, float gap) {
    if (lines.size() == 0) return;
    addSectionTitle(column, title);
    column.add(
        std::make_unique<TextRows>(
            lines, column.width() - 2 * kEdge,
            TextRowsLook{
                .lrPadding = gap,
                .udPadding = 3,
                .fontSize = fontSize20,
                .titleColor = kInk,
                .contentColor = values,
                .contentPositionX = from}),
        AlignX::Middle);
}

std::unique_ptr<Node> createThingSections(const Value& thing, float width, GemLines lines) {
    Column column(width);
    addSectionLines(column, I18N("基础属性"), thing["base"], kGreen);
    addSectionLines(column, I18N("附加属性"), thing["other_base"], kBlue);
    addGems(column, thing["stone_list"], lines);
    return column.finish();
}

std::unique_ptr<Node> createGemSections(const Value& gem, float width) {
    constexpr float kGap = 30;
    Column column(width);
    addSectionLines(column, I18N("基础属性"), gem["base"], kGreen, 0, kGap);
    const Value places = gem["mosaic_desc"];
    Value lines = Value::list();
    for (const Value& text : places["content"].rows())
        lines.push({{"title", lines.size() == 0 ? places["title"].text() : ""}, {"content", text}});
    addSectionLines(column, I18N("镶嵌位置"), lines, kBlue, ink(places["title"])->size().w + kGap, kGap);
    return column.finish();
}

}  // namespace qv
