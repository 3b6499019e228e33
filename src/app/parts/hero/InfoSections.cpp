#include "app/parts/hero/InfoSections.h"

#include "constant/I18N.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/Column.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"
#include "kit/text/TextRows.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kEdge = 10, kGap = 5;
enum Kind { kRows = 1, kText, kGrid = 4, kEntries };

std::unique_ptr<Node> indented(float width, std::unique_ptr<Node> part) {
    auto row = std::make_unique<Node>();
    row->setSize({width, part->size().h * part->scaleY()});
    place(*row, std::move(part), {kEdge, row->size().h}, kByTopLeft);
    return row;
}

std::unique_ptr<Label> text(const Value& words, Colour colour) {
    return qvdisplay::newLabel2(words, fontSize18, colour);
}

std::unique_ptr<QVRichText> rich(const Value& words, float width, Colour colour = whiteColor) {
    return qvdisplay::newRichText({width, 0}, words.text(), {.size = fontSize18, .color = colour});
}

void addDivider(Column& column, const std::string& title) {
    auto line = std::make_unique<Sprite>("home/line0-6.png");
    line->setSize({column.width() * 0.8f, line->size().h});
    column.add(std::move(line), AlignX::Middle, kGap);
    if (!title.empty()) column.add(indented(column.width(), text(title, darkColor)), AlignX::Left, kGap);
}

void addFaces(Column& column, const Value& faces, float side, std::size_t columns, const FaceOptions& look) {
    const float step = (column.width() - 2 * kEdge - side) / static_cast<float>(columns - 1);
    for (std::size_t first = 0; first < faces.size(); first += columns) {
        auto row = std::make_unique<Node>();
        row->setSize({column.width(), side});
        for (std::size_t i = 0; i < columns && first + i < faces.size(); ++i) {
            auto face = std::make_unique<FaceButton>(faces.at(first + i), look);
            face->setScale(side / face->size().w);
            place(*row, std::move(face), {kEdge + step * static_cast<float>(i), 0}, kByBottomLeft);
        }
        column.add(std::move(row), AlignX::Left, kGap);
    }
}

void addSetGains(Column& column, const Value& gains, const std::string& title) {
    if (!title.empty()) addDivider(column, title);
    for (const Value& gain : gains.rows()) {
        auto row = std::make_unique<Node>();
        auto name = text(gain["title"], qvdisplay::hexToRGB(gain["title_color"], darkColor));
        const float x = kEdge + name->size().w + 10;
        auto words =
            rich(gain["content"], column.width() - x - kEdge, qvdisplay::hexToRGB(gain["content_color"], whiteColor));
        row->setSize({column.width(), std::max(name->size().h, words->size().h)});
        place(*row, std::move(name), {kEdge, row->size().h}, kByTopLeft);
        place(*row, std::move(words), {x, row->size().h}, kByTopLeft);
        column.add(std::move(row), AlignX::Left, kGap);
    }
}

void addEntry(Column& column, const Value& entry, const FaceOptions& look) {
    constexpr float kFace = 48;
    column.add(indented(column.width(), text(entry["title"], darkColor)), AlignX::Left, kGap);
    auto row = std::make_unique<Node>();
    const bool pictured = entry["type"].present();
    const float x = kEdge + (pictured ? kFace + 10 : 0);
    auto words = rich(entry["content"], column.width() - x - kEdge);
    row->setSize({column.width(), std::max(pictured ? kFace : 0, words->size().h)});
    if (pictured) {
        auto face = std::make_unique<FaceButton>(entry, look);
        face->setScale(kFace / face->size().w);
        place(*row, std::move(face), {kEdge, row->size().h}, kByTopLeft);
    }
    place(*row, std::move(words), {x, row->size().h}, kByTopLeft);
    column.add(std::move(row), AlignX::Left, 2);
}

// Null for kinds that have a headline only.
std::unique_ptr<Node> createBody(const Value& section, float width, const std::string& setTitle, Node* view) {
    const Value data = section["data"], more = section["data2"];
    Column column(width);
    switch (section["type"].integer()) {
        case kRows:
            column.skip(kGap);
            column.add(
                std::make_unique<TextRows>(
                    data, width - 2 * kEdge,
                    TextRowsLook{
                        .udPadding = 0,
                        .titleColor = darkColor,
                        .contentColor = whiteColor,
                        .titleOutline = 2,
                        .contentOutline = 2,
                        .contentPositionX = width / 2 - kEdge}),
                AlignX::Middle);
            break;
        case kText:
            column.add(
                indented(
                    width,
                    rich(section["content"].present() ? section["content"] : data, width - 2 * kEdge, darkColor)),
                AlignX::Left, kGap);
            break;
        case kGrid:
            addFaces(column, data, 66, 4, {.noTips = !setTitle.empty(), .boxNode = view});
            if (more.present()) addSetGains(column, more, setTitle);
            break;
        case kEntries:
            for (const Value& entry : data.rows()) addEntry(column, entry, {.boxNode = view});
            if (more.isList() && more.size() > 0) {
                addDivider(column, I18N("技能"));
                addFaces(column, more, 48, 5, {.boxNode = view});
            }
            break;
        default:
            return nullptr;
    }
    column.skip(kGap);
    auto body = column.finish();
    auto* back = place(*body, qvdisplay::createScale9Back2(body->size()), {width / 2, body->size().h / 2});
    back->setZ(-1);
    return body;
}

std::unique_ptr<Node> createHeadline(const Value& title, float width) {
    constexpr float kHeight = 40, kFromEdge = 19;
    auto band = std::make_unique<Node>();
    band->setSize({width, kHeight});
    Node* words = place(*band, text(title, darkColor), {width / 2, kHeight / 2});
    fit(*words, width - 40);
    const float room = std::max(0.f, (width - words->size().w) / 2 - kFromEdge - 10);
    for (const bool right : {false, true}) {
        auto* line = place<Sprite>(
            *band, {right ? width - kFromEdge : kFromEdge, kHeight / 2}, right ? kByRight : kByLeft,
            "home/di_line.png");
        line->setFlip(!right, false);
        line->setScale(std::min(1.f, room / line->size().w), 1);
    }
    return band;
}

}  // namespace

std::unique_ptr<Node> createInfoSections(const Value& sections, float width, const std::string& setTitle, Node* view) {
    Column column(width);
    for (const Value& section : sections.rows()) {
        column.add(createHeadline(section["title"], width));
        if (auto body = createBody(section, width - 20, setTitle, view)) column.add(std::move(body), AlignX::Middle);
        column.skip(10);
    }
    return column.finish();
}

std::unique_ptr<ScrollView> createScroll(Size view, std::unique_ptr<Node> content) {
    auto scroll = std::make_unique<ScrollView>(view);
    scroll->setInnerSize(content->size(), true);
    scroll->inner().add(std::move(content));
    return scroll;
}

}  // namespace qv
