#include "app/parts/hero/HeroReplaceCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/guide/Guide.h"
#include "app/message/qvAlertManager.h"
#include "app/parts/hero/HeroChoiceView.h"
#include "app/parts/hero/HeroReplaceCell.h"
#include "app/player/PlayerTables.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{850, 500};
constexpr float kRow = 140, kInfo = 290;
constexpr std::size_t kInRow = 2;

}  // namespace

HeroReplaceCtrl::HeroReplaceCtrl(HeroReplaceOptions options)
    : PopCtrl("HeroReplaceCtrl", {.size = kWindow}), options_(std::move(options)), heroes_("hero_list", "bid") {
    options_.parm = options_.parm.present() ? options_.parm.copy() : Value::record();
    WindowOptions window{.title = options_.title};
    if (options_.classTabs)
        window.tabs = {
            .textArray = {I18N("全部"), I18N("勇士"), I18N("射手"), I18N("骑士"), I18N("法师")},
            .callback = [this](int tab) { chooseClass(tab); }};
    content_ = setBackGroundType(2, std::move(window)).content;
    place<Sprite>(*content_, {kInfo, kWindow.h / 2}, kByMiddle, "home/line0-6.png")->setRotation(90);
    list_ = place<List>(
        *content_, {kWindow.w - 8, kWindow.h / 2}, kByRight, Size{kWindow.w - kInfo - 16, kWindow.h - 20},
        Rows{
            .height = kRow,
            .fill = [this](Node& cell, std::size_t row) { fillRow(cell, row); },
            .lastShown = [this] { load(heroes_.ticket(), heroes_.nextPage()); }});
    if (!options_.classTabs) chooseClass(1);
}

void HeroReplaceCtrl::chooseClass(int tab) {
    class_ = tab - 1;
    chosen_ = 0;
    const int ticket = heroes_.restart();
    list_->show(0);
    if (const Value first = std::exchange(options_.first, {}); first.present())
        show(ticket, first["data"]);
    else
        load(ticket, 1);
}

void HeroReplaceCtrl::load(int ticket, int page) {
    if (page == 0 || options_.api.empty()) return;
    const bool withoutPage = page == 1 && !options_.classTabs;
    options_.parm.set("page", withoutPage ? Value() : Value(page));
    options_.parm.set("role_type", class_);
    ask(
        options_.api, options_.parm.copy(), [this, ticket](const Value& data) { show(ticket, data); },
        [this, ticket] {
            heroes_.failed(ticket);
            list_->tellLastAgain();  // who pulls the list or chooses somebody asks again
        });
}

void HeroReplaceCtrl::show(int ticket, const Value& data) {
    Value page = Value::record({{"page", data["page"]}, {"page_num", data["page_num"]}});
    page.set("hero_list", data["hero_list"].present() ? data["hero_list"] : data["list"]);
    if (!heroes_.accept(ticket, page)) return;
    if (page["hero_list"].size() > 0) list_->tellLastAgain();  // a short page may bring no new row
    list_->refresh((heroes_.items().size() + kInRow - 1) / kInRow);
    showNotices(data["info"]);
    showChosen();
}

void HeroReplaceCtrl::showNotices(const Value& lines) {
    if (notices_) notices_->remove();
    notices_ = content_->add<Node>();
    float y = kWindow.h / 2;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const auto* line = place(
            *notices_,
            qvdisplay::newLabel2(lines.at(i), gameSys::fontSize18, i == 1 ? gameSys::whiteColor : gameSys::darkColor),
            {kWindow.w / 2, y});
        y -= line->size().h;
    }
}

void HeroReplaceCtrl::fillRow(Node& cell, std::size_t row) {
    for (std::size_t i = row * kInRow; i < std::min((row + 1) * kInRow, heroes_.items().size()); ++i) {
        const float x = cell.size().w * (i % kInRow == 0 ? 0.25f : 0.75f);
        auto* card = place(cell, createHeroCard(heroes_.items().at(i), i == chosen_), {x, kRow / 2});
        card->setName(std::to_string(i));
        card->add<qvButton>(
            Vec2{kHeroCardSize.w / 2, kHeroCardSize.h / 2},
            ButtonOptions{.size = kHeroCardSize, .swallowTouches = false, .boxNode = list_, .clickCallback = [this, i] {
                              chosen_ = i;
                              list_->refresh();
                              showChosen();
                          }});
    }
}

void HeroReplaceCtrl::showChosen() {
    if (info_) info_->remove();
    info_ = nullptr;
    const Value hero = heroes_.items().at(chosen_);
    if (!hero.present()) return;
    info_ = place<HeroChoiceView>(
        *content_, {10, kWindow.h / 2}, kByLeft, hero,
        HeroChoiceOptions{
            .buttonTitle = I18N(options_.buttonTitle),
            .marchTime = marchTime(hero),
            .armyType = options_.armyType,
            .armyTypeChosen = [this](int type) { options_.armyType = type; },
            .confirmed = [this, hero] { confirm(hero); }});
}

// From the player's city to the place that the request names.
std::string HeroReplaceCtrl::marchTime(const Value& hero) const {
    const Value home = USER_DATA["world_loc"];
    if (purposeOf(hero) != kToMarch || !home.present() || options_.parm["type"].num() != 1) return {};
    const double way = worldSys::get().map.getDistance({home.integer()}, {options_.parm["id"].integer()});
    const double speed = hero["base"]["marching_speed"].num(1);
    return qvdisplay::formatTime(std::ceil(way / (speed > 0 ? speed : 1)));
}

void HeroReplaceCtrl::confirm(const Value& hero) {
    const int purpose = purposeOf(hero);
    if (purpose == kForPost) return appoint(hero["button"]);
    if (purpose == kAsMaterial && hero["used_msg"].present())
        return gqvAlertManager().createAlertView1(hero["used_msg"].text() + I18N("无法选择"));
    if (purpose != kAsMaterial && !options_.callback) return;
    const Weak<Node> self(this);
    options_.callback(hero, options_.armyType, *this);
    if (self && (purpose == kAsMaterial || options_.autoClose)) closeSelf();
}

// One at a time, or page and server would part.
void HeroReplaceCtrl::appoint(const Value& button) {
    if (!button["url"].present() || !options_.asker) return;
    options_.asker->act(
        button["url"].text(), button["param"],
        [self = Weak(this), appointed = options_.appointed](const Value& data) {
            appointed(data);
            if (self) self.get()->closeSelf();
        },
        {}, {.oneAtATime = true});
}

// Whom an army wants first, its second general being of another class; then the button that takes him.
Node* HeroReplaceCtrl::getTaskButton(int step, const Value& task) {
    const int position = options_.parm["position"].integer();
    if ((step != kWanted && step != kDoIt) || (position != 1 && position != 2))
        return PopCtrl::getTaskButton(step, task);
    if (step == kDoIt) return info_ ? info_->confirmButton() : nullptr;
    if (heroes_.items().size() == 0) return nullptr;
    const Node* row = list_->cell(wanted() / kInRow);
    return row ? row->child(std::to_string(wanted())) : list_;
}

void HeroReplaceCtrl::bringIntoView(int step, const Value&) {
    if (step == kWanted) list_->scrollTo(wanted() / kInRow);
}

std::size_t HeroReplaceCtrl::wanted() const {
    std::size_t wanted = 0;
    for (std::size_t i = heroes_.items().size(); options_.parm["position"].is(2) && i-- > 0;)
        if (const Value branch = heroes_.items().at(i)["role_type"];
            branch.present() && !branch.sameText(options_.team["team1_role_type"]))
            wanted = i;
    return wanted;
}

}  // namespace qv
