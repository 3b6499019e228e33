#include "app/controller/lineup/AramyInfoCtrl.h"

#include <algorithm>

#include "constant/gameSys.h"
#include "constant/serverApi/army.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kSums{300, 440}, kClasses{500, 440};
constexpr float kHeader = 55, kNote = 40, kPair = 80;

bool isOpen(const Value& group) { return group["open"].num() == 1; }

float heightOf(const Value& group) {
    if (!isOpen(group)) return kHeader;
    if (const Value kinds = group["content"]; kinds.present())
        return kHeader + kPair * static_cast<float>((kinds.size() + 1) / 2);
    return kHeader + (group["info"].present() ? kNote : 0);
}

std::string classPicture(const char* beginning, const Value& kind) {
    return beginning + std::to_string(kind["army_type"].integer()) + ".png";
}

std::string counts(const Value& row) { return row["avail_num"].text() + "/" + row["total_num"].text(); }

void addKind(Node& cell, Vec2 middle, const Value& entry) {
    constexpr Size kBox{232, 74};
    constexpr float kFace = 70, kText = 84;
    Node* box = place(cell, qvdisplay::createScale9Back4(kBox), middle);
    const Value kind = entry["face"];
    auto* face = place<FaceButton>(*box, {2 + kFace / 2, kBox.h / 2}, kByMiddle, kind);
    face->setNumVisibleMethod(false);
    face->setScale(kFace / std::max(1.0f, face->size().h));
    const auto text = [box](std::unique_ptr<Node> words, float y) {
        fit(*place(*box, std::move(words), {kText, y}, kByLeft), kBox.w - kText - 8);
    };
    text(qvdisplay::createNicknameLabel(kind["sort"].integer(), kind["name"], gameSys::fontSize18), kBox.h - 24);
    text(qvdisplay::newLabel2(counts(entry), gameSys::fontSize18), 22);
}

}  // namespace

// The window stands from the beginning, so that nobody who waits for a slow answer is held here.
AramyInfoCtrl::AramyInfoCtrl() : PopCtrl("AramyInfoCtrl") {
    const Size view = Stage::get().view();
    sums_ = place(*this, qvdisplay::createScale9Back10(kSums), {(view.w - kClasses.w) / 2, view.h / 2});
    const Window made = createWindow1(*this, kClasses, {.callback = [this] { closeSelf(); }});
    made.window->setAnchor({0.5f, 0.5f});
    made.window->setPosition({(view.w + kSums.w) / 2, view.h / 2});
    guildbackBtn = made.close;
    classes_ = made.content;
    qvdisplay::addCorner1(*classes_);
    ask(
        serverApi::army_my_army_data, {},
        [this](const Value& data) {
            addSums(data);
            addClasses(data["list_2"]);
        },
        [this] { closeSelf(); });
}

void AramyInfoCtrl::addSums(const Value& data) {
    constexpr float kLine = 25, kStep = 70, kIcons = 62;
    const Value info = data["info"], classes = data["list_1"];
    place<Sprite>(*sums_, {kSums.w / 2, kSums.h - 34}, kByMiddle, "home/pa_btframe_1.png");
    place(*sums_, qvdisplay::newLabel2(info["title"], gameSys::fontSize22), {kSums.w / 2, kSums.h - 34});
    float y = kSums.h - 80;
    for (const Value& line : info["content"].rows()) {
        place(*sums_, qvdisplay::newLabel2(line["title"], gameSys::fontSize18, gameSys::darkColor), {24, y}, kByLeft);
        place(*sums_, qvdisplay::newLabel2(line["content"], gameSys::fontSize18), {kSums.w - 24, y}, kByRight);
        y -= kLine;
    }
    Node* rule = place<Sprite>(*sums_, {kSums.w / 2, 110}, kByMiddle, "home/line0-6.png");
    rule->setScale((kSums.w - 40) / std::max(1.0f, rule->size().w), 1);
    float x = kSums.w / 2 - kStep * (static_cast<float>(classes.size()) - 1) / 2;
    for (const Value& row : classes.rows()) {
        Node* icon = place<Sprite>(*sums_, {x, kIcons}, kByMiddle, classPicture("home/btn_js_", row));
        place(*icon, qvdisplay::createScale9Back2({66, 20}), {icon->size().w / 2, -8});
        fit(*place(*icon, qvdisplay::newLabel2(counts(row), gameSys::fontSize14), {icon->size().w / 2, -8}), 60);
        x += kStep;
    }
}

void AramyInfoCtrl::addClasses(const Value& groups) {
    for (Value group : groups.rows()) group.set("open", 1);
    list_ = place<List>(
        *classes_, {kClasses.w / 2, kClasses.h / 2}, kByMiddle, Size{kClasses.w - 20, kClasses.h - 24},
        Rows{
            .fill = [this, groups](Node& cell, std::size_t row) { fill(cell, groups.at(row), row); },
            .heightOf = [groups](std::size_t row) { return heightOf(groups.at(row)); }});
    list_->show(groups.size());
}

void AramyInfoCtrl::fill(Node& cell, Value group, std::size_t row) {
    constexpr Size kBar{472, 45};
    const Size size = cell.size();
    const float middle = size.h - kHeader / 2;
    place(cell, qvdisplay::createScale9Back2(kBar), {size.w / 2, middle});
    const Value title = group["title"];
    const Node* name = place(
        cell, qvdisplay::newLabel2(title["title"], gameSys::fontSize20, gameSys::darkColor), {size.w / 2, middle});
    place<Sprite>(cell, {size.w / 2 - name->size().w / 2 - 10, middle}, kByRight, classPicture("cardBg/arm_", title));
    cell.add<qvButton>(
        Vec2{size.w / 2, middle},
        ButtonOptions{
            .size = kBar, .swallowTouches = false, .boxNode = list_, .clickCallback = [this, group, row]() mutable {
                group.set("open", isOpen(group) ? 0 : 1);
                list_->refresh();
                list_->reveal(row);
            }});
    if (!isOpen(group)) return;
    const Value kinds = group["content"];
    if (!kinds.present())
        place(
            cell, qvdisplay::newLabel2(group["info"], gameSys::fontSize18, gameSys::darkColor),
            {size.w / 2, size.h - kHeader - kNote / 2});
    for (std::size_t i = 0; i < kinds.size(); ++i)
        addKind(
            cell,
            {size.w * (i % 2 == 0 ? 0.25f : 0.75f), size.h - kHeader - kPair * (static_cast<float>(i / 2) + 0.5f)},
            kinds.at(i));
}

}  // namespace qv
