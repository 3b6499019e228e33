#include "app/message/tips/WarTips.h"

#include <algorithm>
#include <optional>

#include "app/economy/qvGlobalManager.h"
#include "app/message/tips/TipParts.h"
#include "constant/I18N.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Colours.h"
#include "kit/text/Formats.h"
#include "kit/text/RichTexts.h"
#include "kit/text/TimeNode.h"

namespace qv::tips {

using gameSys::darkColor, gameSys::greenColor, gameSys::redColor, gameSys::WhiteColor, gameSys::yellowColor;

namespace {

constexpr float kMargin = 20;

// Columns of what a level needs, from the left: the thing, how much, how much there is.
constexpr float kName = 65, kNeeded = kName + 120, kOwned = kNeeded + 115;

void addHeader(Node& box, float y) {
    place(box, text(I18N("类别")), {kName, y}, kByLeft);
    place(box, text(I18N("需求")), {kNeeded, y}, kByLeft);
    place(box, text(I18N("当前拥有")), {kOwned, y}, kByLeft);
}

// Goods come with bare numbers, and what there is of them the client knows itself.
bool isGoods(const Value& condition) { return condition["cost_num"].present(); }

Value neededOf(const Value& condition) {
    return isGoods(condition) ? Value(qvdisplay::formatNumber(condition["cost_num"])) : condition["cost"];
}

double storeOf(const Value& condition) { return gqvGlobalManager().getResValueByCid(condition["cid"]); }

Value ownedOf(const Value& condition) {
    if (condition["own"].present() || !isGoods(condition)) return condition["own"];
    return qvdisplay::formatNumber(storeOf(condition));
}

// Whether it is met, as far as that is known.
std::optional<bool> reachOf(const Value& condition) {
    if (condition["reach"].present()) return !condition["reach"].is(0);
    if (isGoods(condition)) return storeOf(condition) >= condition["cost_num"].num();
    return std::nullopt;
}

void addCondition(Node& box, const Value& condition, float y) {
    auto face = std::make_unique<FaceButton>(condition, FaceOptions{.noLevel = true});
    face->setNumVisibleMethod(false);
    face->setScale(0.4f);
    place(box, std::move(face), {kMargin, y}, kByLeft);
    place(box, text(condition["name"]), {kName, y}, kByLeft);
    place(box, text(neededOf(condition)), {kNeeded, y}, kByLeft);
    if (const auto reached = reachOf(condition))
        place(box, std::make_unique<Sprite>(*reached ? "home/checked.png" : "home/failed.png"), {kOwned + 10, y})
            ->setScale(0.5f);
    place(box, text(ownedOf(condition)), {kOwned + 30, y}, kByLeft);
}

void addChange(Node& box, const Value& texts, float y) {
    constexpr float kValue = kMargin + 280;
    place(box, text(texts.at(0)), {kMargin, y}, kByLeft);
    const Node* now = place(box, text(texts.at(1)), {kValue, y}, kByLeft);
    place(box, text(texts.at(2), greenColor), {kValue + now->size().w + 5, y}, kByLeft);
}

std::unique_ptr<Node> createTeam(const Value& team) {
    constexpr float kWidth = 230, kLine = 25, kLeft = 10, kRight = kWidth - 20, kFoot = 31;
    constexpr float kEdge = 3;  // of the frame, which the bar leaves free
    const bool master = team["is_master"].is(1);
    Column column(kWidth);
    auto bar =
        qvdisplay::scale9BgCustom(master ? "home/xj_di_1.png" : "home/xj_di_2.png", {}, {12, 8, 36, 9}, {225, kLine});
    place(*bar, text(I18N(master ? "主将" : "副将")), {225.f / 2, kLine / 2});
    column.add(std::move(bar), AlignX::Middle, kEdge);

    if (const Value card = team["card_data"]; card.present()) {
        auto face = std::make_unique<FaceButton>(card, FaceOptions{.noTips = true});
        face->setNumVisibleMethod(false);
        face->setScale(0.5f);
        const Size size{face->size().w / 2, face->size().h / 2};
        auto general = block({kWidth, size.h});
        place(*general, std::move(face), {kLeft, 0}, kByBottomLeft);
        const float x = kLeft + size.w + 10;
        place(*general, text(card["name"], qvdisplay::nickNameColor(card["sort"].integer())), {x, size.h}, kByTopLeft);
        place(*general, text("带兵数"), {x, 0}, kByBottomLeft);
        place(*general, text(card["num"].text("0")), {kRight, 0}, kByBottomRight);
        column.add(std::move(general), AlignX::Left, 15 - kEdge);
    }
    if (team["armys"].size() > 0) column.skip(15);
    for (const Value& army : team["armys"].rows()) {
        auto line = block({kWidth, kLine});
        place(*line, text(army["name"]), {kLeft, kLine / 2}, kByLeft);
        place(*line, text(army["num"]), {kRight, kLine / 2}, kByRight);
        column.add(std::move(line));
    }
    column.skip(kFoot);
    return column.finish();
}

}  // namespace

std::unique_ptr<Node> createNextLevelContent(const Value& building) {
    const Value data = building["build_data"], next = building["next"];
    const Value changes = next["desc"], conditions = next["condition"], message = conditions["msg"];
    constexpr float kWidth = 450, kChange = 30, kCondition = 45;
    const float things = message.present() ? 0 : kCondition * static_cast<float>(conditions.size());
    auto box = block({kWidth, 145 + kChange * static_cast<float>(changes.size()) + things});

    float y = box->size().h - 38;
    const std::string called = data["name"].text();
    const Node* title = place(*box, text(called + " Lv " + data["level"].text(), yellowColor), {kMargin, y}, kByLeft);
    if (data["build_time"].num() > 0) {
        const float longer = called.size() > 6 ? 5 * static_cast<float>(called.size() - 6) : 0;
        const float clock = kMargin + std::max(110 + longer, title->size().w + 5);
        place(*box, std::make_unique<TimeNode>(data["build_time"], 6), {clock, y}, kByLeft);
    }
    y -= 38;
    for (const Value& row : changes.rows()) {
        addChange(*box, row, y);
        y -= kChange;
    }
    y += 3;
    place(*box, line(kWidth - 20), {kWidth / 2, y});
    if (message.present()) {
        auto words = text(message, redColor);
        words->setBox({kWidth - 2 * kMargin, 0});
        place(*box, std::move(words), {kWidth / 2, y - 35});
    } else {
        y -= 27;
        addHeader(*box, y);
        for (const Value& row : conditions.rows()) addCondition(*box, row, y -= kCondition);
    }
    Column column(kWidth);
    column.add(std::move(box));
    return framed(column);
}

std::unique_ptr<Node> createWallSoldierTips(const Value& teams) {
    constexpr float kTeam = 235;
    std::vector<std::unique_ptr<Node>> made;
    float height = 0;
    for (const char* which : {"master_team", "adj_team"})
        if (teams[which].present()) {
            made.push_back(createTeam(teams[which]));
            height = std::max(height, made.back()->size().h);
        }
    auto box = block({kTeam * static_cast<float>(made.size()), height});
    for (std::size_t i = 0; i < made.size(); ++i)
        place(*box, std::move(made[i]), {kTeam * static_cast<float>(i), height}, kByTopLeft);
    addFrame(*box);
    return box;
}

std::unique_ptr<Node> createTurfInfo(const Value& note) {
    Column column(360);
    column.add(qvdisplay::newRichText({320, 0}, note, {.size = gameSys::fontSize18}), AlignX::Middle, 10);
    column.skip(10);
    return framed(column);
}

std::unique_ptr<Node> createArmyTypeInfo() {
    constexpr Size kSize{390, 265};
    constexpr float kLeft = kSize.w / 4, kRight = 3 * kSize.w / 4, kMiddle = kSize.w / 2;
    constexpr float kUpper = 155, kBetween = 100, kLower = 40;
    auto chart = block(kSize);
    const auto arrow = [&](Vec2 at, float turned) {
        auto* made = place(*chart, std::make_unique<Sprite>("home/ico_kz_1.png"), at);
        made->setRotation(turned);
        return made;
    };
    place(*chart, text(I18N("兵种相克图"), darkColor), {kMiddle, kSize.h - 10}, kByTop);
    place(*chart, line(kSize.w - 20), {kMiddle, kSize.h - 35});
    const Node* sample = arrow({45, kSize.h - 65}, 0);
    place(*chart, text(I18N("克制"), darkColor), sample->position() + Vec2{20, 0}, kByLeft);

    const Vec2 corners[] = {{kLeft, kUpper}, {kRight, kUpper}, {kRight, kLower}, {kLeft, kLower}};
    for (int type = 1; type <= 4; ++type)
        place(*chart, std::make_unique<Sprite>("cardBg/arm_" + std::to_string(type) + ".png"), corners[type - 1])
            ->setScale(0.9f);
    arrow({kMiddle, kUpper}, 0);
    arrow({kRight, kBetween}, 90);
    arrow({kMiddle, kLower}, 180);
    arrow({kLeft, kBetween}, -90);
    addFrame(*chart);
    return chart;
}

}  // namespace qv::tips
