#include "app/sdk/qv/AccountList.h"

#include "app/sdk/qv/Accounts.h"
#include "constant/I18N.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"

namespace qv {
namespace {

constexpr Size kRow{450, 70};
constexpr std::size_t kShown = 5;  // more can be scrolled to
constexpr Colour kPaper{243, 230, 195, 255}, kLine{54, 32, 7, 180};

}  // namespace

AccountList::AccountList(Accounts& accounts, Vec2 top, AccountListOptions options)
    : accounts_(accounts), top_(top), options_(std::move(options)) {
    setSize(Stage::get().view());
    const auto leave = [this](const Touch&) { choose(accounts_.last()); };
    const auto stay = [](const Touch&) {};  // at the second tap on the arrow that has opened it
    onTouch({.began = [](const Touch&) { return true; }, .ended = leave, .cancelled = stay});
    add<ColourBox>(Colour{6, 9, 14, 120}, size());  // the form steps back
    constexpr Size kButtons{460, 228};              // nothing of them looks out from below the rows
    add<ColourBox>(kPaper, kButtons)->setPosition({top_.x - kButtons.w / 2, top_.y - kButtons.h});
    reloadUserAccoutNode();
}

void AccountList::reloadUserAccoutNode() {
    if (rows_) rows_->remove();
    const Value list = accounts_.list();
    const auto latestFirst = [list](std::size_t row) { return list.at(list.size() - 1 - row); };
    const Size size{kRow.w, kRow.h * static_cast<float>(std::min(list.size(), kShown))};
    auto* rows = add<List>(
        size, Rows{
                  .height = kRow.h,
                  .fill = [this, latestFirst](Node& cell, std::size_t row) { fill(cell, latestFirst(row)); },
                  .tapped = [this, latestFirst](std::size_t row) { choose(latestFirst(row)); }});
    rows->setPosition({top_.x - size.w / 2, top_.y - size.h});
    rows->show(list.size());
    rows_ = rows;
}

void AccountList::fill(Node& row, const Value& account) {
    row.add<ColourBox>(kPaper, kRow);
    row.add<ColourBox>(kLine, Size{kRow.w, 1.5f});
    auto* icon = row.add<Sprite>("sdk/icon_name.png");
    icon->setPosition({10 + icon->size().w / 2, kRow.h / 2});
    auto* name = row.add<Label>(account["username"].text(), TextStyle{.size = 28, .colour = kBlack});
    name->setAnchor({0, 0.5f});
    name->setPosition({20 + icon->size().w, kRow.h / 2});
    row.add<qvButton>(
        Vec2{kRow.w - 20 - 16, kRow.h / 2},
        ButtonOptions{.size = Size{60, 60}, .normalPath = "sdk/icon_del.png", .clickCallback = [this, account] {
                          askToForget(account["username"].text());
                      }});
}

// Nobody else knows the password of one that was registered quickly.
void AccountList::askToForget(const std::string& username) {
    options_.asks(
        {.text = I18N("删除账号%s？没有记下密码，就再也找不回来了", username),
         .ok = I18N("确定"),
         .cancel = I18N("取消"),
         .chosen = scope().wrap([this, username](bool isOk) {
             if (isOk) forget(username);
         })});
}

void AccountList::forget(const std::string& username) {
    accounts_.forget(username);
    const Value latest = accounts_.last();
    options_.filledIn(latest);
    if (latest.present()) return reloadUserAccoutNode();
    options_.closed(true);
    remove();
}

void AccountList::choose(const Value& account) {
    options_.filledIn(account);
    options_.closed(false);
    remove();
}

}  // namespace qv
