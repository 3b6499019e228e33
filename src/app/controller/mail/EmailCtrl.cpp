#include "app/controller/mail/EmailCtrl.h"

#include <algorithm>
#include <string>
#include <unordered_set>
#include <utility>

#include "app/controller/mail/EmailCell.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/RedDots.h"
#include "app/parts/ServerButtons.h"
#include "app/parts/letter/EmailDetail.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/message.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvTab.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kListWidth = 283, kRow = 118;
constexpr Size kDetail{485, 480}, kText{485, 425};
constexpr int kSentTab = 4;
constexpr int kAwardWaits = 1, kAwardTaken = 2;
constexpr int kAccept = 1, kRefuse = 2;  // buttons of an invitation

int unreadIn(int tab) {
    constexpr std::string_view kDots[] = {kREDDOT_MESSAGE_SYSTEM, kREDDOT_MESSAGE_REPORT, kREDDOT_MESSAGE_LETTER};
    return tab >= 1 && tab < kSentTab ? remindCount(kDots[tab - 1]) : 0;
}

}  // namespace

EmailCtrl::EmailCtrl(Spot begin) : TabPopup("EmailCtrl"), begin_(std::move(begin)) {
    const Window window = setTabs(
        {I18N("系统"), I18N("报告"), I18N("私信"), I18N("发件")},
        {.title = I18N("信 件"), .tabs = {.defaultTag = std::clamp(begin_.tab, 1, kSentTab)}});
    room_ = window.content;
    const auto& tabs = window.tabs->getButtonArray();
    const RedDotOptions dot{.offset = {-12, -8}, .scale = 0.8f, .numvis = true};
    bindRedDots(
        scope(), {{tabs[0], kREDDOT_MESSAGE_SYSTEM, dot},
                  {tabs[1], kREDDOT_MESSAGE_REPORT, dot},
                  {tabs[2], kREDDOT_MESSAGE_LETTER, dot}});
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) {
        if (const double guild = USER_DATA["gid"].num(); guild > 0 && guild != oldGuild_) enterGuild();
        const int unread = unreadIn(this->tab());
        if (unread > std::exchange(unread_, unread)) lookForNew();
    });
    const auto side = [&](float y, const char* picture, std::function<void()> pressed) {
        window.window->add<qvButton>(
            Vec2{window.window->size().w + 40, y},
            ButtonOptions{.normalPath = picture, .clickCallback = std::move(pressed)});
    };
    side(150, "home/home_btn_50.png", [this] { collectAll(); });
    side(55, "home/home_btn_51.png", [this] { deleteRead(); });
}

void EmailCtrl::onTab(int tab, bool) {
    if (tab != begin_.tab) begin_ = {};
    unread_ = unreadIn(tab);
    emailData_ = Value::list();
    gone_.clear();
    messageNum_ = 0;
    chosen_ = {};
    if (content_) content_->remove();
    content_ = nullptr;
    tableView_ = nullptr;
    requestPage();
}

// The letters that are loaded ----------------------------------------------------------------------------------------

void EmailCtrl::requestPage() {
    Value parm{{"curr_num", loaded()}, {"tag", tab()}};
    if (begin_.letter.present()) parm.set("look", 1);  // the newest one stays unread
    ask(
        serverApi::message_index, parm,
        [this, letters = emailData_](const Value& data) {
            if (letters.same(emailData_)) pageCame(data);  // else the list has begun anew
        },
        [this] {
            if (tableView_) tableView_->tellLastAgain();
        });
}

void EmailCtrl::pageCame(const Value& data) {
    const std::size_t before = emailData_.size();
    take(data);
    const bool isLast = emailData_.size() == before;
    if (tableView_ && isLast && notLoaded() > 0) return lookForNew();  // what is missing has come on top
    if (tableView_) return tableView_->refresh(emailData_.size());
    if (emailData_.size() == 0) return showNothing(data["msg"]);
    constexpr int kFarthest = 40;  // whoever was further down begins at the top
    const bool goesOn = begin_.letter.present();
    const int missing = notLoaded() - begin_.behind;
    if (goesOn && !isLast && missing > 0 && loaded() + missing <= kFarthest) return requestPage();
    showList();
    if (goesOn) return readOn();
    Value newest = emailData_.at(0);
    newest.set("info", data["info"]);
    choose(newest);
}

// Letters come and go while others are on their way: each stands once, and where the server has it.
bool EmailCtrl::take(const Value& data) {
    const Value letters = data["list"];
    std::size_t place = emailData_.size();
    for (const Value& letter : letters.rows()) place = std::min(place, placeOf(letter["mid"]));
    const bool joins = place < emailData_.size();
    for (const Value& letter : letters.rows()) {
        if (const std::size_t listed = placeOf(letter["mid"]); listed < emailData_.size()) {
            place = listed + 1;
        } else if (!gone_.contains(letter["mid"].text())) {
            emailData_.push(letter);
            for (std::size_t row = emailData_.size() - 1; row > place; --row)
                emailData_.setAt(row, emailData_.at(row - 1));
            emailData_.setAt(place++, letter);
        }
    }
    messageNum_ = data["message_num"].integer();
    return joins;
}

// A letter has arrived in the open tab. It comes to the top, and whoever reads another one goes on reading.
void EmailCtrl::lookForNew() {
    if (!content_) return requestPage();  // the one that is on its way may have been made before
    if (emailData_.size() == 0) return onTab(tab(), false);
    ask(serverApi::message_index, Value{{"curr_num", 0}, {"tag", tab()}, {"look", 1}},
        [this, letters = emailData_](const Value& data) {
            if (!letters.same(emailData_)) return;
            if (!take(data)) return onTab(tab(), false);  // perhaps there are more
            tableView_->refresh(emailData_.size());
        });
}

int EmailCtrl::loaded() const {
    int number = 0;
    for (const Value& mail : emailData_.rows()) number += !gone_.contains(mail["mid"].text());
    return number;
}

std::size_t EmailCtrl::placeOf(const Value& mid) const {
    std::size_t place = 0;
    while (place < emailData_.size() && !emailData_.at(place)["mid"].sameText(mid)) ++place;
    return place;
}

Value EmailCtrl::find(const Value& mid) const { return emailData_.at(placeOf(mid)); }

void EmailCtrl::writeData(const Value& info) {
    Value mail = find(info["mid"]);
    if (!info.present() || !mail.present()) return;
    mail.set("info", info);
    if (mail["is_new"].present()) mail.set("is_new", 0);
}

void EmailCtrl::removeMail(const Value& mid) {
    const std::size_t place = placeOf(mid);
    if (place == emailData_.size()) return;
    const bool wasChosen = emailData_.at(place).same(chosen_);
    emailData_.eraseAt(place);
    if (emailData_.size() == 0) return showNothing();
    choose(wasChosen ? emailData_.at(std::min(place, emailData_.size() - 1)) : chosen_);
    tableView_->tellLastAgain();  // another one may have come in its place
    tableView_->refresh(emailData_.size());
}

// What is shown of them ----------------------------------------------------------------------------------------------

void EmailCtrl::showNothing(const Value& message) {
    if (content_) content_->remove();
    tableView_ = nullptr;
    chosen_ = {};
    content_ = room_->add<Node>();
    place(
        *content_, qvdisplay::newLabel2(message.text(I18N("没有信件")), fontSize24, darkColor),
        {room_->size().w / 2, room_->size().h / 2});
}

void EmailCtrl::showList() {
    const Size room = room_->size();
    content_ = room_->add<Node>();
    Node* panel = place(*content_, qvdisplay::createScale9Back2({kListWidth, room.h - 20}), {10, room.h / 2}, kByLeft);
    const auto fill = [this](Node& cell, std::size_t row) {
        const Value mail = emailData_.at(row);
        place<EmailCell>(
            cell, {cell.size().w / 2, cell.size().h / 2}, kByMiddle, Size{cell.size().w - 10, EmailCell::kHeight}, mail,
            tab() == kSentTab, mail.same(chosen_));
    };
    const auto tapped = [this](std::size_t row) { choose(emailData_.at(row)); };
    const auto lastShown = [this] {
        if (notLoaded() > 0) requestPage();
    };
    tableView_ = panel->add<List>(
        Size{kListWidth, panel->size().h - 10},
        Rows{.height = kRow, .fill = fill, .tapped = tapped, .lastShown = lastShown});
    tableView_->setPosition({0, 5});
    tableView_->show(emailData_.size());
}

// At the letter from which he went away.
void EmailCtrl::readOn() {
    const Spot begin = std::exchange(begin_, {});
    const Value letter = find(begin.letter);
    if (!letter.present()) return choose(emailData_.at(0));
    const int older = begin.behind - notLoaded();  // more of them are loaded than before
    tableView_->setOffset({0, begin.fromEnd - kRow * static_cast<float>(older)});
    choose(letter);
}

// Whoever comes back from a battle that he has watched finds the mailbox like this.
void EmailCtrl::keepSpot() {
    again = [spot = Spot{tab(), chosen_["mid"], notLoaded(), tableView_->offset().y}] {
        return std::make_unique<EmailCtrl>(spot);
    };
}

void EmailCtrl::choose(const Value& mail) {
    if (mail.same(chosen_) && mail.same(shown_)) return;
    chosen_ = mail;
    keepSpot();
    tableView_->refresh();
    if (mail["info"].present()) return showDetail();
    ask(serverApi::message_message_info, Value{{"id", mail["mid"]}}, [this, mail](const Value& data) {
        Value info = data["info"];
        if (!info["mid"].present()) info.set("mid", mail["mid"]);
        writeData(info);
        if (tableView_) tableView_->refresh();
        if (mail.same(chosen_)) showDetail();
    });
}

void EmailCtrl::showDetail() {
    if (detail_) detail_.get()->remove();
    const Size room = room_->size();
    Node* panel = place(*content_, qvdisplay::createScale9Back2(kDetail), {room.w - 10, room.h / 2}, kByRight);
    detail_ = panel;
    shown_ = chosen_;
    const Value info = chosen_["info"];
    place<EmailDetail>(*panel, {kDetail.w / 2, kDetail.h - 3}, kByTop, info["content"], kText, info);
    addButtons(*panel, info);
}

void EmailCtrl::addButtons(Node& panel, const Value& info) {
    constexpr float kMiddle = 26, kBetween = 130;
    const Value buttons = info["btn"];
    float x = kDetail.w / 2 - kBetween * static_cast<float>(buttons.size()) / 2;
    const auto add = [&](std::optional<Look> look, const std::string& text, std::function<void()> click) {
        auto* button = panel.add<qvButton>(
            Vec2{x, kMiddle},
            ButtonOptions{
                .look = look, .scale = 0.85f, .text = text, .fontsize = fontSize20, .clickCallback = std::move(click)});
        button->setName(info["mid"].text());  // who presses on when it is thrown away does not mean the next letter
        x += kBetween;
    };
    add(Look::Danger, I18N("删 除"), [this, mid = info["mid"]] { deleteMail(mid); });
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const Value button = buttons.at(i);
        add(lookOf(button["type"]), button["name"].text(),
            [this, info, button, number = static_cast<int>(i) + 1] { pressed(info, button, number); });
    }
}

// What the player does with them -------------------------------------------------------------------------------------

void EmailCtrl::pressed(const Value& info, const Value& button, int number) {
    if (info["type"].is(EMAIL_BUTTON_TYPE2)) {
        pushScreen("SendEmail", Value{{"type", 2}, {"data", info["content"].at(0)["content"]}});
        return;
    }
    if (button["url"].text().empty()) return;
    oldGuild_.reset();
    if (info["type"].is(EMAIL_BUTTON_TYPE3) && number == kAccept) oldGuild_ = USER_DATA["gid"].num();
    keepSpot();
    act(button["url"].text(), button["param"].copy(),
        [this, info, number](const Value& data) { answered(info, number, data); });
}

void EmailCtrl::answered(const Value& info, int number, const Value& data) {
    if (info["type"].is(EMAIL_BUTTON_TYPE3)) {
        if (number == kRefuse) removeMail(info["mid"]);
        if (number == kAccept) enterGuild();
    } else if (info["type"].is(EMAIL_BUTTON_TYPE1)) {
        Value mail = find(data["info"]["mid"]);
        if (!mail.present()) return;
        if (mail["award_status"].present()) mail.set("award_status", kAwardTaken);
        writeData(data["info"]);
        tableView_->refresh();
        if (mail.same(chosen_)) showDetail();
    }
}

// Whoever has accepted an invitation, also when he hears of it from the tables alone.
void EmailCtrl::enterGuild() {
    if (std::exchange(oldGuild_, {}) && isOnTop(*this)) gqvSceneManager().replaceSceneWithName("UnionScene");
}

void EmailCtrl::deleteMail(const Value& mid) {
    const std::size_t place = placeOf(mid);
    if (!mid.present() || place == emailData_.size() || gone_.contains(mid.text())) return;
    const bool isLast = place + 1 == emailData_.size();
    const Value next = isLast && place == 0 ? Value() : emailData_.at(isLast ? place - 1 : place + 1)["mid"];
    Value parm{{"curr_num", loaded()}, {"tag", tab()}, {"id", mid}};
    parm.set("next_id", next);
    const bool goes = act(
        serverApi::message_delete, parm,
        [this, mid, letters = emailData_](const Value& data) {
            if (!content_) return requestPage();  // the one that is on its way may still hold it
            if (letters.same(emailData_)) take(data);
            writeData(data["info"]);
            removeMail(mid);
        },
        [this, mid] { gone_.erase(mid.text()); });
    if (goes) gone_.insert(mid.text());
}

void EmailCtrl::collectAll() {
    if (emailData_.size() == 0) return;
    act(serverApi::message_do_get_all_message_award, Value{{"tag", tab()}}, [this](const Value&) {
        if (!tableView_) return;
        for (Value mail : emailData_.rows()) {
            if (!mail["award_status"].is(kAwardWaits)) continue;
            mail.set("award_status", kAwardTaken);
            mail.set("is_new", 0);
            Value info = mail["info"];
            info.set("award_status", kAwardTaken);
            if (info["type"].is(EMAIL_BUTTON_TYPE1)) info.erase("btn");
        }
        tableView_->refresh();
        if (chosen_["info"].present()) showDetail();
    });
}

void EmailCtrl::deleteRead() {
    if (emailData_.size() == 0) return;
    act(serverApi::message_do_delete_all_read_message, Value{{"tag", tab()}},
        [this](const Value&) { onTab(tab(), false); });
}

}  // namespace qv
