#include "app/controller/notice/MarchDetails.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/WarInfo.h"
#include "kit/list/Column.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

enum Section { kPoints = 1, kArmies = 3, kText = 10, kRally = 14 };  // `type` of a section

std::unique_ptr<Node> block(float width, float height) {
    auto made = std::make_unique<Node>();
    made->setSize({width, height});
    return made;
}

std::unique_ptr<Label> caption(const Value& text) {
    return qvdisplay::newLabel2(text, gameSys::fontSize18, gameSys::darkColor);
}

// Titles and values in two columns.
std::unique_ptr<Node> createPoints(const Value& entries, float width) {
    constexpr float kRow = 30, kFromMiddle = 12;
    const float half = width / 2 - kFromMiddle;
    auto points = block(width, kRow * static_cast<float>((entries.size() + 1) / 2));
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const float left = i % 2 == 0 ? 0 : half + 2 * kFromMiddle;
        const float y = points->size().h - kRow * (static_cast<float>(i / 2) + 0.5f);
        place(*points, caption(entries.at(i)["title"]), {left, y}, kByLeft);
        place(
            *points,
            qvdisplay::newRichText({200, kRow}, entries.at(i)["content"].text(), {.size = gameSys::fontSize18}),
            {left + half, y}, kByRight);
    }
    return points;
}

std::unique_ptr<Node> createMember(const Value& member, float width) {
    constexpr float kRow = 45;
    auto row = block(width, kRow);
    auto face = std::make_unique<FaceButton>(member["face"], FaceOptions{.noTips = true});
    face->setScale(kRow / face->size().w);
    place(*row, std::move(face), {0, kRow / 2}, kByLeft);
    place(*row, qvdisplay::newLabel2(member["name"], gameSys::fontSize18), {kRow + 5, kRow / 2}, kByLeft);
    place(*row, caption(I18N("士兵数量")), {width / 2, kRow / 2}, kByLeft);
    place(*row, qvdisplay::newLabel2(member["army_num"], gameSys::fontSize18), {width, kRow / 2}, kByRight);
    return row;
}

void addRally(Column& column, const Value& members) {
    auto divider = block(column.width(), 5);
    auto line = std::make_unique<Sprite>("home/line0_3.png");
    line->setSize({column.width(), line->size().h});
    place(*divider, std::move(line), {column.width() / 2, 2.5f});
    column.add(std::move(divider));
    for (const Value& member : members.rows()) {
        column.add(createMember(member, column.width()));
        for (const Value& section : member["content"].rows())
            if (section["type"].is(kArmies)) column.add(createWarInfo(section["content"], column.width()));
    }
}

}  // namespace

std::unique_ptr<Node> createMarchDetails(const Value& sections, float width) {
    Column column(width);
    for (const Value& row : sections.rows()) {
        const Value content = row["content"];
        switch (row["type"].whole()) {
            case kPoints:
                column.add(createPoints(content, width));
                break;
            case kArmies:
                column.add(createWarInfo(content, width));
                break;
            case kText: {
                auto text = block(width, 80);
                place(*text, caption(content), {width / 2, 40});
                column.add(std::move(text));
                break;
            }
            case kRally:
                addRally(column, content);
                break;
            default:
                break;
        }
    }
    return column.finish();
}

}  // namespace qv
