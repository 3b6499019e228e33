// Buying: an order on the game server, then the payment that this device has.
#include "app/navigation/LoadingView.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/sdk/SDKManager.h"
#include "app/sdk/qv/ZUZIZ.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "native/NativeBridge.h"
#include "native/OpenAddress.h"

namespace qv {
namespace {

constexpr double kAgain = 5;  // seconds

bool isSet(const Value& flag) { return flag.present() && !flag.isFalse() && !flag.text().empty() && !flag.sameText(0); }

}  // namespace

// The payment that is under way. Its cover keeps the player from starting another one; it ends exactly once.
class SDKManager::Payment {
public:
    Payment(const Value& product, Paid done) : done_(std::move(done)), product_(product["productid"].text()) {
        const std::string title = product["title"].text();
        name_ = I18N("充值成功 ") + (title.empty() ? product["name"].text() : title);
        QVScene* scene = gqvSceneManager().getCurScene();
        if (!scene) return;
        auto* loading = scene->add<LoadingView>();
        loading->setName("pay_loading");
        loading->setZ(gameSys::kUI_ZORDER_LOADING_88888);
        loading->startFunc(true);
        cover_ = loading;
    }

    void finish(const Value& status, Value extra = Value::record()) {
        if (Node* cover = cover_.get()) cover->remove();
        extra.set("name", name_);
        auto* sdk = SDKManager::find();
        const bool isUnknown = sdk && status.sameText(kUnknown);
        if (isUnknown && !sdk->unknown_.insert(product_).second) return;  // he has been told
        if (sdk && !isUnknown) sdk->unknown_.erase(product_);
        if (const Paid done = isUnknown ? done_ : std::exchange(done_, {})) done(status, extra);
    }

private:
    Paid done_;
    std::string product_, name_;  // what a success says
    Weak<Node> cover_;
};

bool SDKManager::checkNewApp() {
    const std::string address = USER_DATA["new_appurl"].text();
    if (address.empty()) return false;
    openURL(address);
    return true;
}

void SDKManager::pay(const Value& product, Paid done) {
    if (checkNewApp()) return;
    if (unknown_.contains(product["productid"].text())) return done(kUnknown, Value::record());
    const auto payment = std::make_shared<Payment>(product, scope_.wrap(std::move(done)));
    const auto ordered = [this, product, payment](const Value& reply) {
        const Value id = reply["data"]["order_id"];
        if (!id.present()) return payment->finish("0");
        Value order = Value{{"productId", product["productid"]}, {"outorderId", id}};
        for (const char* field : {"price", "title", "name", "body"}) order.set(field, product[field]);
        payProduct(order, payment);
    };
    const bool sent = gqvHttpRequestManager().send(
        scope_.number(), serverApi::pay_place_order, product, scope_.wrap(ordered),
        [payment](const Value&) { payment->finish("0"); }, {.isLoading = false, .silent = true});
    if (!sent) payment->finish("0");  // the same order is under way
}

void SDKManager::payProduct(const Value& order, const std::shared_ptr<Payment>& payment) {
    NativeBridge& native = NativeBridge::get();
    const bool hasStore = native.offers("IAPManager", "payProduct");
    if (hasStore && !isSet(USER_DATA["use_alipay"])) return payInStore(order, payment);
    if (hasStore && accounts_) {
        Value bought = order.copy();
        bought.set("product_id", order["productId"]);
        bought.set("outorderid", order["outorderId"]);
        if (order["title"].text().empty()) bought.set("title", order["name"]);
        return accounts_->payProduct(bought, [payment](const Value& status) {
            payment->finish(status, Value{{"alipay", 1}});
        });
    }
    const auto paid = [payment, hasStore](const Value& status) {
        payment->finish(status, hasStore ? Value{{"sdkpay", 1}} : Value::record());
    };
    if (!native.call("sdk/SDKManager", "payProduct", order.json(), scope_.wrap(paid))) payment->finish("0");
}

void SDKManager::payInStore(const Value& order, const std::shared_ptr<Payment>& payment) {
    const auto bought = [this, payment](const Value& answer) {
        const Value result = Value::parse(answer.text()).value_or(Value());
        if (!result.isRecord()) return payment->finish("0");
        confirm(result, payment);
    };
    NativeBridge::get().call("IAPManager", "payProduct", order, scope_.wrap(bought));
}

void SDKManager::confirm(const Value& result, const std::shared_ptr<Payment>& payment) {
    checkReceipt(result, [=, this](const Value& status, const Value& extra) {
        payment->finish(status, extra);
        if (status.sameText(kUnknown)) scope_.after(kAgain, [=, this] { confirm(result, payment); });
    });
}

// A purchase is finished in the store only after the game server has credited it; until then the store offers it
// again at every login.
void SDKManager::checkReceipt(const Value& result, const Paid& done) {
    if (result["error"].present() || !result["ok"].is(1)) return done("0", Value{{"error", result["error"]}});
    const Value parm = Value{
        {"uid", USER_DATA["sdkUserInfo"]["id"]},
        {"sid", SELECT_SERVER_DATA["sid"]},
        {"pfid", platformId},
        {"chid", channelId},
        {"receiptData", result["responseData"]},
        {"outorderid", result["parmter"]["outorderId"]}};
    const auto credited = [result, done](const Value&) {
        NativeBridge::get().call("IAPManager", "finishTransaction", result);
        done("1", Value::record());
    };
    gqvHttpRequestManager().sendCustom(
        scope_.number(), USER_DATA["pay_notify"].text(), parm, credited,
        [done](const Value& reply) { done(reply.present() ? "0" : kUnknown, Value::record()); },
        {.isLoading = false, .silent = true, .noCommonParm = true});
}

}  // namespace qv
