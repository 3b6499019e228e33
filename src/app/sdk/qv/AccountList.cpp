#include "app/sdk/qv/AccountList.h"

#include "app/sdk/qv/Accounts.h"
#include "app/view/qvButton.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

namespace qv {
namespace {

constexpr Size kRow{450, 70};
constexpr Colour kPaper{243, 230, 195, 255}, kLine{54, 32, 7, 180};

}  // namespace

AccountList::AccountList(Accounts& accounts, Vec2 top, AccountListOptions options)
    : accounts_(accounts), top_(top), options_(std::move(options)) {
    setSize(Stage::get().view());
    onTouch({.began = [](const Touch&) { return true; }, .ended = [this](const Touch&) { choose(accounts_.last()); }});
    reloadUserAccoutNode();
}

void AccountList::reloadUserAccoutNode() {
    if (rows_) rows_->remove();
    rows_ = add<Node>();
    const Value list = accounts_.list();
    for (std::size_t i = 0; i < list.size(); ++i)
        addRow(list.at(list.size() - 1 - i), top_.y - kRow.h * static_cast<float>(i));
}

void AccountList::addRow(const Value& account, float top) {
    auto* row = rows_->add<qvButton>(
        Vec2{top_.x, top - kRow.h / 2},
        ButtonOptions{.size = kRow, .isScale = false, .clickCallback = [this, account] { choose(account); }});
    row->add<ColourBox>(kPaper, kRow);
    row->add<ColourBox>(kLine, Size{kRow.w, 1.5f});
    auto* icon = row->add<Sprite>("sdk/icon_name.png");
    icon->setPosition({10 + icon->size().w / 2, kRow.h / 2});
    auto* name = row->add<Label>(account["username"].text(), TextStyle{.size = 28, .colour = kBlack});
    name->setAnchor({0, 0.5f});
    name->setPosition({20 + icon->size().w, kRow.h / 2});

    const auto deleted = [this, account] {
        accounts_.forget(account["username"].text());
        const Value latest = accounts_.last();
        options_.filledIn(latest);
        if (latest.present()) return reloadUserAccoutNode();
        options_.closed(true);
        remove();
    };
    row->add<qvButton>(Vec2{kRow.w - 20 - 16, kRow.h / 2},
                       ButtonOptions{.size = Size{60, 60}, .normalPath = "sdk/icon_del.png", .clickCallback = deleted});
}

void AccountList::choose(const Value& account) {
    options_.filledIn(account);
    options_.closed(false);
    remove();
}

}  // namespace qv
