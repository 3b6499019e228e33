#include "app/message/tips/ItemTips.h"

#include <algorithm>

#include "app/message/qvTipManager.h"
#include "app/message/tips/TipParts.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "engine/Stage.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv::tips {

namespace {

constexpr float kWidth = 267, kLine = 25, kTitle = 35;

using gameSys::darkColor, gameSys::grayColor, gameSys::WhiteColor, gameSys::yellowColor;

bool isSenior(const Value& record) { return record["type"].is(faceKind::kEquipMaster); }

struct Head {
    std::unique_ptr<Node> node;
    float textEnd = 0;  // from above
};

Head createHead(const Value& record, bool soldier, float description = 0) {  // `description`: its height
    constexpr float kHeight = 117, kLeft = 110;
    auto head = block({kWidth, kHeight});
    auto made = std::make_unique<FaceButton>(record, FaceOptions{.noTips = true});
    made->setNumVisibleMethod(false);
    const float faceHeight = made->size().h;
    placeFromTop(*head, std::move(made), 10, 10);

    auto name = text(record["name"], qvdisplay::nickNameColor(record["sort"].integer()));
    name->setBox({150, 0});
    const float nameEnd = 15 + std::max(25.f, name->size().h);
    placeFromTop(*head, std::move(name), kLeft, 15);

    float end = nameEnd + 5;
    const auto pair = [&](const std::string& title, const std::string& value, float below) {
        const Label* label = placeFromTop(*head, text(title, yellowColor), kLeft, below);
        end = below + label->size().h + 2;
        placeFromTop(*head, text(value), kLeft + label->size().w + 10, below);
    };
    if (soldier) {
        pair(I18N("拥有数量"), record["num"].text("0"), kHeight - 20 - gameSys::fontSize18 - 4);
    } else if (isSenior(record)) {
        const float below = std::max(57.f, nameEnd + 2);  // of a name in two lines
        placeFromTop(*head, text(I18N("主属性"), darkColor), kLeft, below);
        auto main = qvdisplay::newRichText({150, 0}, record["main_attr"], {.size = gameSys::fontSize18});
        end = below + 21 + main->size().h;
        placeFromTop(*head, std::move(main), kLeft, below + 21);
    } else if (record["level"].present() && record["level_max"].present()) {
        pair(I18N("强化等级"), record["level"].text() + "/" + record["level_max"].text(), nameEnd + 5);
    }
    const float rule = 10 + faceHeight + 5;
    if (end + description <= rule) placeFromTop(*head, line(kWidth), 0, rule);  // it runs through no words
    return {std::move(head), end};
}

std::unique_ptr<Node> createBaseAttr(const Value& record, bool soldier) {
    const Value lines = record["base"];
    auto base = block({kWidth, static_cast<float>(lines.size()) * kLine + kTitle});
    placeFromTop(*base, text(I18N(isSenior(record) ? "附加属性" : "基础属性"), yellowColor), 15, 0);
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const Value row = lines.at(i);
        const float below = kLine * static_cast<float>(i + 1);
        const auto colour = [&](const char* field) {
            return soldier ? WhiteColor : qvdisplay::hexToRGB(row[field], WhiteColor);
        };
        placeFromTop(*base, text(row["title"].text(), colour("title_color")), 38, below);
        placeFromTop(*base, text(row["content"].text(), colour("content_color")), soldier ? 170 : 168, below);
    }
    return base;
}

std::unique_ptr<Node> createOtherAttr(const Value& lines) {
    auto other = block({kWidth, static_cast<float>((lines.size() + 1) / 2) * kLine + kTitle});
    placeFromTop(*other, text(I18N("附加属性"), yellowColor), 15, 0);
    for (std::size_t i = 0; i < lines.size(); ++i)
        placeFromTop(
            *other, text(lines.at(i)["title"].text() + lines.at(i)["content"].text()),
            38 + static_cast<float>(i % 2) * 110, kLine * static_cast<float>(i / 2 + 1));
    return other;
}

// A gem, an empty slot, or a locked one with a word on it.
std::unique_ptr<Label> createGemText(const Value& slot) {
    const Value status = slot["status"], gives = slot["title"].present() ? slot : slot["info"];
    if (!status.present())
        return text(
            slot["name"].text() + " " + gives["title"].text() + gives["content"].text(),
            qvdisplay::nickNameColor(slot["sort"].integer()));
    if (status.is(1)) return text(I18N("未装备"), grayColor);
    return status.is(2) && !slot["title"].text().empty() ? text(slot["title"], grayColor) : nullptr;
}

std::unique_ptr<Node> createStoneAttr(const Value& slots) {
    std::vector<std::pair<Value, std::unique_ptr<Label>>> listed;
    for (const char* place : {"1", "2", "3", "4"}) {
        const Value slot = slots[place];
        if (auto words = slot.present() ? createGemText(slot) : nullptr) listed.emplace_back(slot, std::move(words));
    }
    if (listed.empty()) return block({kWidth, 0});
    auto gems = block({kWidth, static_cast<float>(listed.size()) * 26 + kTitle});
    placeFromTop(*gems, text(I18N("宝石属性"), yellowColor), 15, 0);
    float below = 30;
    for (auto& [slot, words] : listed) {
        const Value gem = slot["stone_data"];
        auto face = std::make_unique<FaceButton>(
            gem.present() ? gem : slot, FaceOptions{.kind = faceKind::kStone, .noPlus = true, .noTitle = true});
        face->setScale(0.25f);
        const float width = face->size().w * 0.25f;
        placeFromTop(*gems, std::move(face), 10, below);
        placeFromTop(*gems, std::move(words), 15 + width, below);
        below += kLine;
    }
    return gems;
}

std::unique_ptr<Node> createSuitAttr(const Value& suit) {
    const Value pieces = suit["data"], bonuses = suit["data2"];
    const auto count = [](const Value& list) { return static_cast<float>(list.size()); };
    auto made = block({kWidth, count(pieces) * kLine + count(bonuses) * 30 + kTitle});
    placeFromTop(*made, text(I18N("套装属性"), yellowColor), 15, 15);
    float below = 55;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        below = 55 + kLine * static_cast<float>(i / 2);
        placeFromTop(
            *made, text(pieces.at(i)["name"], pieces.at(i)["disable"].is(1) ? grayColor : WhiteColor),
            15 + static_cast<float>(i % 2) * 110, below);
    }
    for (std::size_t i = 0; i < bonuses.size(); ++i) {
        const Value row = bonuses.at(i);
        below += i == 0 ? kLine : 30;
        const Label* title = placeFromTop(
            *made, text(row["title"].text(), qvdisplay::hexToRGB(row["title_color"], WhiteColor)), 15, below);
        placeFromTop(
            *made, text(row["content"].text(), qvdisplay::hexToRGB(row["content_color"], WhiteColor)),
            20 + title->size().w, below);
    }
    return made;
}

constexpr float kBetween = 5;

// The thing itself and, for a piece of a suit, the suit in a panel of its own.
class CommonTips : public Node, public TwoSidedTip {
public:
    explicit CommonTips(const Value& record) {
        const Value suit = record["suit_list"];
        if (suit.present()) suit_ = add(createSuitAttr(suit));
        main_ = add(createMain(record, suit_ ? suit_->size().w + kBetween : 0));
        Size size = main_->size();
        if (suit_) {
            addFrame(*suit_);
            size = {size.w + kBetween + suit_->size().w, std::max(size.h, suit_->size().h)};
        }
        setSize(size);
        place(main_, suit_);
    }
    void swapPos() override {
        if (suit_) place(suit_, main_);
    }

private:
    void place(Node* left, Node* right) {
        left->setPosition({0, size().h - left->size().h});
        if (right) right->setPosition({left->size().w + kBetween, size().h - right->size().h});
    }

    static std::unique_ptr<Node> createMain(const Value& record, float beside) {
        const std::string words = record["tips"].text();
        const float most = std::max(kWidth, Stage::get().view().w - beside - 20);
        const float extra = words.size() > 40 ? 3 * static_cast<float>(words.size() - 40) : 0;
        Column column(std::min(kWidth + extra, most));
        std::unique_ptr<QVRichText> description;
        if (!words.empty())
            description = qvdisplay::newRichText({column.width() - 140, 0}, words, {.size = gameSys::fontSize18});
        const float room = description ? 95 : 107;  // beside the face
        const float height = description ? description->size().h : 0;
        Head head = createHead(record, false, height);
        column.add(std::move(head.node));
        column.skip(std::max(0.f, head.textEnd + height - room));
        if (record["base"].size() > 0) column.add(createBaseAttr(record, false), AlignX::Middle);
        if (record["other_base"].size() > 0) column.add(createOtherAttr(record["other_base"]), AlignX::Middle);
        if (record["stone_list"].present()) column.add(createStoneAttr(record["stone_list"]), AlignX::Middle);
        auto main = column.finish();
        if (description) placeFromTop(*main, std::move(description), 110, head.textEnd);
        addFrame(*main);
        return main;
    }

    Node *main_ = nullptr, *suit_ = nullptr;
};

}  // namespace

std::unique_ptr<Node> createCommonTips(const Value& record) { return std::make_unique<CommonTips>(record); }

std::unique_ptr<Node> createSoldierTips(const Value& record) {
    Column column(kWidth);
    column.add(createHead(record, true).node, AlignX::Middle);
    if (record["base"].size() > 0) column.add(createBaseAttr(record, true), AlignX::Middle);
    return framed(column);
}

}  // namespace qv::tips
