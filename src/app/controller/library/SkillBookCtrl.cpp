#include "app/controller/library/SkillBookCtrl.h"

#include "app/controller/library/SkillBookView.h"
#include "app/navigation/ServerAction.h"
#include "constant/I18N.h"
#include "constant/bookKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/master.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr std::size_t kInRow = 4;
constexpr float kRow = 210;

}  // namespace

SkillBookCtrl::SkillBookCtrl(int tab) : TabPopup("SkillBookCtrl") {
    constexpr float kNote = 40;
    const Window window =
        setTabs({I18N("全 部"), I18N("主 动"), I18N("被 动")}, {.title = I18N("图书馆"), .tabs = {.defaultTag = tab}});
    const Size room = window.content->size();
    const auto fill = [this](Node& cell, std::size_t row) {
        for (std::size_t i = 0; i < kInRow; ++i) addBook(cell, row * kInRow + i);
    };
    list_ = window.content->add<List>(Size{room.w, room.h - kNote - 8}, Rows{.height = kRow, .fill = fill});
    list_->setPosition({0, kNote});
    place(
        *window.content,
        qvdisplay::newLabel2(
            I18N("魔法书散布在世界各处,收集魔书就能激活特殊的魔法,获得更强大的力量"), fontSize16, darkColor),
        {room.w / 2, kNote / 2});
    everySecond(*list_, [this] { tick(); });
}

Value SkillBookCtrl::kind() const {
    return tab() == 2 ? Value(bookKind::kSpell) : tab() == 3 ? Value(bookKind::kLore) : Value();
}

void SkillBookCtrl::onTab(int, bool) {
    closeBook();
    selected_ = 0;
    requestData();
}

void SkillBookCtrl::requestData() {
    Value parm = Value::record();
    parm.set("type", kind());
    ask(serverApi::master_magic_panel, parm, [this](const Value& data) { show(data); });
}

// An open book is opened anew, as its entry now says.
void SkillBookCtrl::show(const Value& data) {
    books_.take(data);
    list_->refresh((books_.size() + kInRow - 1) / kInRow);
    if (open_) openBook(selected_);
}

// Whose rest is over can be used again: the server knows how.
void SkillBookCtrl::tick() {
    if (books_.rested()) requestData();
}

void SkillBookCtrl::addBook(Node& cell, std::size_t number) {
    constexpr Size kCard{180, 200};
    if (number >= books_.size()) return;
    const Value book = books_.record(number);
    const float column = static_cast<float>(number % kInRow);
    const float x = cell.size().w / 2 + (column - 1.5f) * (kCard.w + 14);
    auto* card = cell.add<qvButton>(
        Vec2{x, kRow / 2}, ButtonOptions{
                               .normalPath = "home/msg_bg4.png",
                               .isScale9 = true,
                               .scale9OriginRect = {0, 0, 78, 74},
                               .scale9Rect = {10, 10, 58, 54},
                               .scale9Size = kCard,
                               .swallowTouches = false,
                               .boxNode = list_,
                               .isScale = false,
                               .clickCallback = [this, number] { openBook(number); }});
    auto* title = place<Sprite>(*card, {kCard.w / 2, kCard.h - 24}, kByMiddle, "home/pa_btframe_1.png");
    title->setScale((kCard.w - 20) / title->size().w, 0.8f);
    fit(*place(*card, qvdisplay::newLabel2(book["name"], fontSize18), {kCard.w / 2, kCard.h - 24}), kCard.w - 20);
    place(*card, books_.face(number), {kCard.w / 2, kCard.h / 2});
    auto below = books_.rest(number);
    if (!below) below = qvdisplay::newRichText({}, book["status"].text(), {.size = fontSize18});
    place(*card, qvdisplay::createScale9Back2({kCard.w - 16, 32}), {kCard.w / 2, 24});
    fit(*place(*card, std::move(below), {kCard.w / 2, 24}), kCard.w - 24);
}

// One book -----------------------------------------------------------------------------------------------------------

void SkillBookCtrl::closeBook() {
    if (open_) open_.get()->remove();
}

void SkillBookCtrl::openBook(std::size_t number) {
    closeBook();
    if (number >= books_.size()) return;
    selected_ = number;
    Node* layer = add<Node>();
    layer->setSize(size());
    layer->setZ(200);
    addVeil(*layer);
    place<SkillBookView>(
        *layer, {size().w / 2, size().h / 2}, kByMiddle, books_.record(number),
        SkillBookCalls{
            .use = [this](const Value& button) { use(button); },
            .turn = [this](int by) { openBook(books_.beside(selected_, by)); },
            .close = [this] { closeBook(); }});
    open_ = Weak<Node>(layer);
}

void SkillBookCtrl::use(const Value& button) {
    Value parm = parmOf(button);
    if (kind().present()) parm.set("type", kind());
    act(button["url"].text(), parm, [this](const Value& data) { show(data); });
}

}  // namespace qv
