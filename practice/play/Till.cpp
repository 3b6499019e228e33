#include "practice/play/Till.h"

#include "app/message/qvAlertManager.h"
#include "app/player/PlayerTables.h"
#include "app/sdk/SDKManager.h"
#include "app/sdk/qv/PayPicker.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Loop.h"
#include "constant/gameSys.h"
#include "native/NativeBridge.h"

namespace qv {
namespace {

constexpr int kPays = 1, kFails = 2;
constexpr double kAgain = 5;  // seconds

void settle(const Value& order, const NativeBridge::Callback& done) {
    gqvHttpRequestManager().sendCustom(
        0, USER_DATA["pay_notify"].text(), Value{{"outorderid", order["outorderId"]}},
        [done](const Value&) { done("1"); },
        [order, done](const Value& reply) {
            if (reply.present()) return done("0");
            done(SDKManager::kUnknown);
            Loop::get().timers.after(kAgain, [order, done] { settle(order, done); });
        },
        {.isLoading = false, .silent = true, .noCommonParm = true});
}

// The purse's own page, as real ones have it, too: nobody pays by the touch that has only chosen it.
void openPurse(const Value& purse, const Value& order, const NativeBridge::Callback& done) {
    constexpr float kAboveAll = gameSys::kUI_ZORDER_LOADING_88888 + 3;  // the payment's cover, too
    Node* page = gqvAlertManager().createAlertView0(
        {.title = "￥" + order["price"].text(),
         .content = purse["name"].text(),
         .buttons = {{"支 付"}},
         .lasting = true,
         .pressed = [=](int) { purse["id"].is(kPays) ? settle(order, done) : done("0"); },
         .closed = [done] { done(SDKManager::kClosed); },
         .place = "purse"});
    page ? page->setZ(kAboveAll) : done(SDKManager::kClosed);
}

}  // namespace

void openTill() {
    const Value purses = Value::list(
        {Value{{"id", kPays}, {"icon", "sdk/ali.png"}, {"name", "练习钱袋（付款成功，不花真钱）"}},
         Value{{"id", kFails}, {"icon", "sdk/ali.png"}, {"name", "空钱袋（付款失败）"}}});
    NativeBridge::get().offer(
        "sdk/SDKManager", "payProduct", [purses](const Value& text, const NativeBridge::Callback& done) {
            const Value order = Value::parse(text.text()).value_or(Value());
            createPayUI(purses, "￥" + order["price"].text(), [order, done](const Value& purse) {
                if (!purse.present()) return done(SDKManager::kClosed);
                openPurse(purse, order, done);
            });
            return Value();
        });
}

}  // namespace qv
