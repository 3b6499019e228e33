#include "app/controller/guild/science/UnionScience.h"

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/science/SciencePanel.h"
#include "app/navigation/Screens.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{860, 500}, kSciences{290, 400}, kPanel{540, 400};
constexpr float kMiddle = 250, kRow = 84;
constexpr int kOthers = 5, kOthersTab = 4;  // the one kind that is not called like its tab

int tabOf(int kind) { return kind == kOthers ? kOthersTab : kind; }
int kindOf(int tab) { return tab == kOthersTab ? kOthers : tab; }

}  // namespace

UnionScience::UnionScience(const Value& panel) : TabPopup("UnionScience", {.size = kWindow}), panel_(panel) {
    window_ = setTabs(
        {I18N("生 产"), I18N("人 族"), I18N("不 死"), I18N("其 他")},
        {.title = I18N("公会科技"), .tabs = {.defaultTag = tabOf(panel["type"].integer(1))}});
    Node* back = place(*window_.content, qvdisplay::createScale9Back2(kSciences), {12, kMiddle}, kByLeft);
    list_ = back->add<List>(
        Size{kSciences.w - 8, kSciences.h - 10},
        Rows{
            .height = kRow,
            .fill = [this](Node& cell, std::size_t row) { addScience(cell, row); },
            .tapped = [this](std::size_t row) { choose(row); }});
    list_->setPosition({4, 5});
    addBorder();
    sciences_ = panel["guild_science_list"];
    counts_ = panel;
    for (std::size_t i = 0; i < sciences_.size(); ++i)
        if (sciences_.at(i)["priority"].is(1)) chosen_ = i;
    list_->show(sciences_.size());
    onGuildNews(scope(), [this] { load(); });
}

void UnionScience::load() {
    ask(serverApi::guild_guild_science_panel, Value{{"type", kindOf(tab())}}, [this](const Value& data) {
        const Value chosen = sciences_.at(chosen_)["sid"];
        sciences_ = data["guild_science_list"];
        chosen_ = 0;                                        // he may have gone on to another branch
        for (std::size_t i = 0; i < sciences_.size(); ++i)  // they may stand in another order now
            if (sciences_.at(i)["sid"].sameText(chosen)) chosen_ = i;
        counts_ = data;
        showInfo(data["info"]);
        list_->refresh(sciences_.size());
        createRightNode(sciences_.at(chosen_));
    });
}

// What stands above and below the sciences.
void UnionScience::addBorder() {
    Node& content = *window_.content;
    const auto link = [&](Vec2 at, const char* text, Callback<qvButton&> pressed) {
        const Node* label = place(content, qvdisplay::newLabel2(I18N(text), fontSize18, darkColor), at, kByLeft);
        const float width = label->size().w + 44;
        content.add<qvButton>(
            at + Vec2{width / 2, 0},
            ButtonOptions{.size = Size{width, 40}, .isScale = false, .clickCallback = std::move(pressed)});
        place<Sprite>(content, at + Vec2{label->size().w + 24, 0}, kByMiddle, "home/btn_info.png")->setScale(0.7f);
    };
    link({22, kWindow.h - 25}, "捐献排行", [](qvButton&) { pushScreen("UnionDonateList"); });
    link({kWindow.w - 140, 25}, "规则说明", [this](qvButton& button) { showWords(button, {panel_["tips"].text()}); });
    info_ = place(content, qvdisplay::newRichText({}, "", {.size = fontSize18}), {22, 25}, kByLeft);
    showInfo(panel_["info"]);
}

void UnionScience::showInfo(const Value& info) {
    info_->setString(info.text());
    fit(*info_, kWindow.w - 180);  // beside the rules
}

void UnionScience::onTab(int tab, bool first) {
    if (first && panel_.present()) {
        if (sciences_.size() > 0) createRightNode(sciences_.at(chosen_));
        return;
    }
    ask(serverApi::guild_guild_science_panel, Value{{"type", kindOf(tab)}}, [this](const Value& data) {
        if (!panel_.present()) {
            panel_ = data;
            showInfo(data["info"]);
        }
        upDateTableView(data);
    });
}

void UnionScience::upDateTableView(const Value& data) {
    sciences_ = data["guild_science_list"];
    counts_ = data;
    chosen_ = 0;
    list_->refresh(sciences_.size());
    createRightNode(sciences_.at(0));
}

void UnionScience::addScience(Node& cell, std::size_t row) {
    const Value science = sciences_.at(row);
    const bool chosen = row == chosen_, locked = science["is_unlock"].is(0);
    const Size size{cell.size().w - 4, kRow - 6};
    Node* back = place(cell, qvdisplay::createScale9Back4(size), {cell.size().w / 2, kRow / 2});
    if (chosen) place(*back, qvdisplay::createScale9Back6(size), {size.w / 2, size.h / 2});
    auto* face = place<FaceButton>(
        *back, {42, size.h / 2}, kByMiddle, science, FaceOptions{.noTips = true, .touchStatus = false});
    face->setScale(0.5f);
    if (locked) lockScience(*face);
    const Value title = science["name"].text() + " (" + science["level"].text("0") + ")";
    constexpr float kTexts = 82;
    fit(*place(*back, qvdisplay::newLabel2(title, fontSize18, chosen ? greenColor : whiteColor), {kTexts, 52}, kByLeft),
        size.w - kTexts - 36);  // beside the star
    if (science["msg"].present()) {
        fit(*place(
                *back,
                locked ? qvdisplay::newLabel2(I18N("未解锁"), fontSize16, redColor)
                       : qvdisplay::newLabel2(science["msg"], fontSize16),
                {kTexts, 24}, kByLeft),
            size.w - kTexts - 10);
    } else if (science["exp"].present() && science["max_exp"].present()) {
        auto* bar = place<Progress>(
            *back, {kTexts, 24}, kByLeft, "home/load_num_2.png", "home/load_num_3.png",
            percent(science["exp"].num(), science["max_exp"].num()));
        bar->setScale(170 / bar->size().w, 0.8f);
    }
    if (science["priority"].is(1))
        place<Sprite>(*back, {size.w - 20, size.h - 20}, kByMiddle, "home/star_3.png")->setScale(0.5f);
}

void UnionScience::choose(std::size_t row) {
    chosen_ = row;
    list_->refresh();
    createRightNode(sciences_.at(row));
}

void UnionScience::createRightNode(const Value& science) {
    if (right_) right_->remove();
    right_ = nullptr;
    if (!science.present()) return;
    right_ = place<SciencePanel>(
        *window_.content, {kWindow.w - 12, kMiddle}, kByRight, kPanel, science, counts_,
        ScienceActions{
            .mark = [this, science] { mark(science); },
            .donate = [this, science](bool special) { donate(science, special); }});
}

void UnionScience::mark(const Value& science) {
    act(serverApi::guild_do_mark_guild_scince,
        Value{{"sid", science["sid"]}, {"priority", science["priority"].integer()}},
        [this, sid = science["sid"]](const Value& data) {
            for (Value other : sciences_.rows())
                other.set("priority", other["sid"].sameText(sid) ? data["priority"].integer() : 0);
            showInfo(data["info"]);
            list_->refresh();
            createRightNode(sciences_.at(chosen_));
        });
}

void UnionScience::donate(const Value& science, bool special) {
    Value parm = Value{{"sid", science["sid"]}};
    if (special) parm.set("pay_type", 1);
    act(serverApi::guild_do_guild_science_upgrade, parm, [this](const Value& data) {
        counts_ = data;
        const Value changed = data["guild_science_list"].at(0);
        for (std::size_t i = 0; i < sciences_.size(); ++i)
            if (sciences_.at(i)["sid"].sameText(changed["sid"])) sciences_.setAt(i, changed);
        list_->refresh();
        createRightNode(sciences_.at(chosen_));
    });
}

}  // namespace qv
