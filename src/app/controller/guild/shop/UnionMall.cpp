#include "app/controller/guild/shop/UnionMall.h"

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/pop/UnionMallLogPop.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/shop.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{800, 500}, kBoard{776, 400}, kCard{180, 186};
constexpr std::size_t kColumns = 4;
constexpr int kShop = 1, kFromShop = 15, kFromExchange = 8;

Value balanceOf(const Value& data) { return data["guild_credit"].present() ? data["guild_credit"] : data["v_money50"]; }

}  // namespace

UnionMall::UnionMall() : TabPopup("UnionMall", {.size = kWindow}) {
    const Window window = setTabs({I18N("商 店"), I18N("兑 换")}, {.title = I18N("公会商店")});
    window.window->add<qvButton>(
        Vec2{36, window.window->size().h - 22},
        ButtonOptions{.normalPath = "home/btn_info.png", .clickCallback = [](qvButton& button) {
                          showWords(
                              button, {I18N("捐献公会科技,获取公会荣誉积分"),
                                       I18N("在公会商店中可查看现有积分,并使用积分购买特殊道具"),
                                       I18N("公会荣誉于领主绑定,可以随领主在不同公会直接转移"), "",
                                       I18N("公会信用为所有会员捐献之和"),
                                       I18N("IV级以上成员可以使用公会信用兑换道具至商店,供所有会员购买")});
                      }});
    addBalance(*window.content);
    Node* board = place(*window.content, qvdisplay::createScale9Back2(kBoard), {kWindow.w / 2, 44}, kByBottom);
    list_ = board->add<List>(
        Size{kBoard.w - 12, kBoard.h - 12},
        Rows{.height = kCard.h + 8, .fill = [this](Node& cell, std::size_t row) { fill(cell, row); }});
    list_->setPosition({6, 6});
    msg_ = place(*board, qvdisplay::newLabel2("", fontSize22), {kBoard.w / 2, kBoard.h / 2});
    auto note = qvdisplay::newLabel2(
        I18N("*需要IV阶以上公会成员使用联盟信用将兑换列表中的道具兑换到商店,以提供所有成员购买"), fontSize16,
        yellowColor2);
    place(*window.content, std::move(note), {kWindow.w / 2, 22});
    scope().on(eventSys::KEY_SHOPBUY_EVENT, [this](const Value& data) { bought(data); });
}

void UnionMall::addBalance(Node& content) {
    const float y = kWindow.h - 28;
    title_ = place(content, qvdisplay::newLabel2("", fontSize20, darkColor), {40, y}, kByLeft);
    Node* box = place(content, createAmountPlate({170, 38}), {140, y}, kByLeft);
    balance_ =
        place<AmountLine>(*box, {14, 19}, kByLeft, "", Value(), AmountLook{.fontSize = fontSize20, .iconScale = 0.75f});
    log_ = content.add<qvButton>(
        Vec2{kWindow.w - 100, y},
        ButtonOptions{.look = Look::Quiet, .fontsize = fontSize20, .clickCallback = [this] { showLog(); }});
}

void UnionMall::onTab(int tab, bool) {
    title_->setText(I18N(tab == kShop ? "我的荣誉" : "公会信用"));
    log_->setButtonText(I18N(tab == kShop ? "购买记录" : "兑换记录"));
    balance_->setPicture("");  // of the other tab
    goods_ = {};
    list_->show(0);
    ask(serverApi::shop_market_guild, Value{{"type", tab - 1}}, [this](const Value& data) {
        show(data);
        msg_->setText(data["msg"].text());
    });
}

void UnionMall::show(const Value& data) {
    goods_ = data["list"];
    balance_->setData(balanceOf(data));
    list_->refresh((goods_.size() + kColumns - 1) / kColumns);
}

// The answer to a purchase may give the balance as a bare number, and come when the other tab is open.
void UnionMall::bought(const Value& data) {
    if (data["from"].num(source()) != source()) return;
    const Value balance = balanceOf(data);
    goods_ = data["list"];
    if (balance["num"].present())
        balance_->setData(balance);
    else
        balance_->setString(balance);
    list_->refresh((goods_.size() + kColumns - 1) / kColumns);
    if (goods_.size() == 0) msg_->setText(data["msg"].text());
}

void UnionMall::fill(Node& cell, std::size_t row) {
    const float step = cell.size().w / static_cast<float>(kColumns);
    for (std::size_t column = 0; column < kColumns; ++column)
        if (const Value goods = goods_.at(row * kColumns + column); goods.present())
            addCard(cell, goods, step * (static_cast<float>(column) + 0.5f));
}

void UnionMall::addCard(Node& cell, const Value& goods, float middle) {
    const Value level = goods["lev_en"];
    auto* card = cell.add<qvButton>(
        Vec2{middle, cell.size().h / 2},
        ButtonOptions{.size = kCard, .swallowTouches = false, .boxNode = list_, .clickCallback = [this, goods] {
                          press(goods);
                      }});
    Node* back = place(*card, qvdisplay::createScale9Back4(kCard), {kCard.w / 2, kCard.h / 2});
    fit(*place(
            *back, qvdisplay::createNicknameLabel(goods["sort"].integer(), goods["name"], fontSize18),
            {kCard.w / 2, kCard.h - 24}),
        kCard.w - 8);
    auto* face = place<FaceButton>(
        *back, {kCard.w / 2, 94}, kByMiddle, goods, FaceOptions{.noTips = true, .touchStatus = false});
    if (tab() != kShop) face->setNumVisibleMethod(false);
    if (level["status"].is(1)) {
        qvdisplay::lockNode(*back);
        place<Sprite>(*back, {kCard.w / 2, 94}, kByMiddle, "home/home_bbtn_lock.png")->setZ(10);
        fit(*place(*back, qvdisplay::newLabel2(level["msg"], fontSize18, redColor), {kCard.w / 2, 24}), kCard.w - 8);
    } else if (level["status"].is(0)) {
        const Value price = goods["money"];
        place(*back, createPriceTag(price["type"], price["num"], !goods["money_en"].is(1)), {kCard.w / 2, 26});
    }
}

int UnionMall::source() const { return tab() == kShop ? kFromShop : kFromExchange; }

void UnionMall::press(const Value& goods) {
    if (goods["lev_en"]["status"].is(1))
        return gqvAlertManager().createAlertView1(I18N("该商品未解锁,请去提升公会等级"));
    pushScreen("ShopBuyCtrl", Value{{"goods", goods}, {"from", source()}, {"is_min", 1}});
}

void UnionMall::showLog() {
    askToShow(*this, serverApi::guild_guild_exec_buy_log, Value{{"type", tab()}}, [this](const Value& data) {
        gqvLayerManager().push(std::make_unique<UnionMallLogPop>(data, tab()));
    });
}

}  // namespace qv
