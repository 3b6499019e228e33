#include "app/message/tips/HeroTips.h"

#include <algorithm>

#include "app/message/tips/TipParts.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Colours.h"
#include "kit/text/RichTexts.h"

namespace qv::tips {

using gameSys::darkColor, gameSys::yellowColor;

namespace {

constexpr float kHero = 275, kMargin = 10;

std::unique_ptr<QVRichText> rich(const Value& text, float width) {
    return qvdisplay::newRichText({width, 0}, text.text(), {.size = gameSys::fontSize18});
}

std::unique_ptr<Label> name(const Value& record) {
    return text(record["name"], qvdisplay::nickNameColor(record["sort"].integer()));
}

// A line of the column's width with a text at each end.
std::unique_ptr<Node> pair(float width, std::unique_ptr<Node> left, std::unique_ptr<Node> right) {
    constexpr float kEdge = 15;
    auto row = block({width, std::max(left->size().h, right->size().h)});
    place(*row, std::move(left), {kEdge, row->size().h / 2}, kByLeft);
    place(*row, std::move(right), {width - kEdge, row->size().h / 2}, kByRight);
    return row;
}

// Indented by the margin.
void addLeft(Column& column, std::unique_ptr<Node> part, float gap = 0) {
    auto row = block({column.width(), part->size().h});
    place(*row, std::move(part), {kMargin, row->size().h}, kByTopLeft);
    column.add(std::move(row), AlignX::Left, gap);
}

void addHead(Column& column, const Value& hero, const Value& attributes) {
    auto face = std::make_unique<FaceButton>(hero, FaceOptions{.noTips = true});
    const Size size = face->size();
    auto head = block({column.width(), size.h});
    place(*head, std::move(face), {kMargin, 0}, kByBottomLeft);
    const float x = kMargin + size.w + 10;
    Node* title = place(*head, name(hero), {x, size.h - 5}, kByTopLeft);
    fit(*title, column.width() - x - 5);
    place(*head, rich(hero["role_type_show"], column.width() - x - 5), {x, size.h - 10 - title->size().h}, kByTopLeft);
    column.add(std::move(head), AlignX::Left, kMargin);
    column.add(line(column.width()), AlignX::Left, kMargin);
    if (!attributes.present()) return;
    for (const Value& row : attributes.rows())
        column.add(pair(column.width(), text(row["title"], darkColor), text(row["content"])));
    column.add(line(column.width()), AlignX::Left, 8);
}

std::unique_ptr<Node> createSkill(const Value& skill) {
    auto face = std::make_unique<FaceButton>(skill, FaceOptions{.noTips = true});
    face->setScale(0.5f);
    const Size icon{face->size().w / 2, face->size().h / 2};
    const float x = kMargin + icon.w + 5;
    auto title = name(skill);
    auto tips = rich(skill["tips"], kHero - x - 15);
    const float below = title->size().h + 2;
    auto row = block({kHero, std::max(icon.h, below + tips->size().h)});
    const float top = row->size().h;
    place(*row, std::move(face), {kMargin, top}, kByTopLeft);
    place(*row, std::move(title), {x, top}, kByTopLeft);
    place(*row, std::move(tips), {x, top - below}, kByTopLeft);
    return row;
}

}  // namespace

std::unique_ptr<Node> createQualityTips(const Value& data) {
    constexpr float kLeft = 22;
    auto box = block({500, 185});
    placeFromTop(*box, text(data["title"], yellowColor), kLeft, 20);
    for (std::size_t i = 0; i < data["content"].size(); ++i)
        placeFromTop(*box, rich(data["content"].at(i), 500 - 2 * kLeft), kLeft, 65 + 25 * static_cast<float>(i));
    addFrame(*box);
    return box;
}

std::unique_ptr<Node> createHeroSkillTips(const Value& data) {
    Column column(kHero);
    addHead(column, data["face"], data["base_info"]);
    const Value skills = data["skill_info"];
    addLeft(column, text(skills["title"], darkColor), 5);
    for (const Value& row : skills["content"].rows()) column.add(createSkill(row), AlignX::Left, 5);
    if (skills["content"].size() > 0) {
        column.add(rich(data["info"], 245), AlignX::Middle, 5);
    } else {
        column.add(text(skills["msg"]), AlignX::Middle, kMargin);
        column.skip(kMargin);
    }
    column.skip(kMargin);
    return framed(column);
}

std::unique_ptr<Node> createRecruitLevelTips(const Value& data) {
    constexpr float kWidth = 325;
    Column column(kWidth);
    const auto headline = [&](const Value& title) {
        addLeft(column, text(title, darkColor), kMargin);
        column.add(line(kWidth), AlignX::Left, 5);
    };
    const auto row = [&](const Value& level, const Value& rise, Colour colour) {
        auto made = block({kWidth, 24});
        place(*made, text(level, colour), {kMargin, 12}, kByLeft);
        place(*made, text(rise, colour), {kWidth / 2 + 25, 12});
        column.add(std::move(made));
    };
    const Value info = data["info"], levels = data["list"];
    headline(info["title"]);
    std::string all;
    for (const Value& row : info["content"].rows()) all += row.text() + "\n";
    column.add(rich(all, 295), AlignX::Middle, kMargin);
    headline(levels["title"]);
    row(I18N("等级"), I18N("军团攻击力上升"), yellowColor);
    for (const Value& entry : levels["content"].rows()) row(entry["title"], entry["content"], gameSys::WhiteColor);
    column.skip(kMargin);
    return framed(column);
}

std::unique_ptr<Node> createHeroTipsOrEquip(const Value& data) {
    constexpr float kIcon = 40, kStep = 45;
    Column column(kHero);
    const Value hero = data["card_info"], equipment = hero["equip"];
    addHead(column, hero, hero["base_info"]);
    if (equipment.present()) {
        auto row = block({kHero, kIcon});
        float x = 5;
        const Value empty = Value{{"type", faceKind::kEquip}, {"status", 1}};
        for (const char* slot : {"1", "2", "3", "4", "5", "6"}) {
            const Value worn = equipment[slot];
            auto face = std::make_unique<FaceButton>(
                worn.present() ? worn : empty, FaceOptions{.noTips = true, .noPlus = true, .noTitle = true});
            if (face->size().w > 0) face->setScale(kIcon / face->size().w);
            place(*row, std::move(face), {x, 0}, kByBottomLeft);
            x += kStep;
        }
        column.add(std::move(row), AlignX::Left, 5);
    }
    column.skip(kMargin);
    return framed(column);
}

}  // namespace qv::tips
