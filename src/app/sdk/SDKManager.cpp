#include "app/sdk/SDKManager.h"

#include <algorithm>
#include <array>

#include "app/navigation/Leaving.h"
#include "app/player/PlayerTables.h"
#include "app/sdk/qv/ZUZIZ.h"
#include "native/NativeBridge.h"

namespace qv {
namespace {

constexpr std::string_view kNative = "sdk/SDKManager";
constexpr std::array<std::string_view, 7> kOwnPlatforms = {"qva", "qvas", "zoruz", "qvgaa", "qvgaas", "qvgai", "qvi"};

std::optional<Value> callNative(
    std::string_view method, const Value& arguments = {}, NativeBridge::Callback answered = {}) {
    NativeBridge* native = NativeBridge::find();  // tests of single screens have none
    return native ? native->call(kNative, method, arguments, std::move(answered)) : std::nullopt;
}

Value serverRecord() {
    const Value server = USER_DATA["server"];
    return server.isRecord() ? server.copy() : Value::record();
}

}  // namespace

SDKManager::SDKManager() {
    callNative("initSdk");
    platformId.clear();
    channelId.clear();
    initPfidAndChid();
    if (std::ranges::find(kOwnPlatforms, platformId) != kOwnPlatforms.end()) accounts_ = std::make_unique<ZUZIZ>();
}

SDKManager::~SDKManager() = default;

void SDKManager::initPfidAndChid() {
    if (const auto id = callNative("getChannelPfid")) platformId = id->text();
    if (const auto id = callNative("getChannelChid")) channelId = id->text();
}

bool SDKManager::isLoginSuccess() { return !USER_DATA["sdkUserInfo"]["id"].text().empty(); }

void SDKManager::login(Node& screen, std::function<void(const Value&)> done) {
    if (accounts_) return accounts_->login(screen, std::move(done));
    const auto answered = [this, done](const Value& answer) {
        initPfidAndChid();
        const Value user = Value::parse(answer.text()).value_or(Value());
        done(user.isRecord() ? user : Value());
    };
    if (!callNative("login", {}, scope_.wrap(answered))) done({});
}

void SDKManager::logout(std::function<void()> done) {
    if (accounts_) return done();
    if (!callNative("logout", {}, scope_.wrap([done](const Value&) { done(); }))) done();
}

void SDKManager::setLoginServer() {
    Value record = serverRecord();
    record.merge(
        {{"server_id", SELECT_SERVER_DATA["sid"].text()},
         {"server_name", SELECT_SERVER_DATA["name"].text()},
         {"role_id", USER_DATA["uid"].text()},
         {"role_name", USER_DATA["nickname"].text()},
         {"role_level", USER_DATA["v_level"].text("0")},
         {"token", loginToken}});
    callNative("setLoginServer", record.json());

    if (!unknown_.empty()) return;  // that is being asked about already

    // Purchases whose receipt could not be checked at their time.
    NativeBridge::get().call("IAPManager", "unfinishedTransactions", {}, scope_.wrap([this](const Value& results) {
        for (const Value& row : results.rows()) checkReceipt(row, [](const Value&, const Value&) {});
    }));
}

void SDKManager::setRoleInfo() const {
    Value record = serverRecord();
    record.merge(
        {{"serid", SELECT_SERVER_DATA["sid"].text()},
         {"sername", SELECT_SERVER_DATA["name"].text()},
         {"roleId", USER_DATA["uid"].text()},
         {"roleName", USER_DATA["nickname"].text()},
         {"v_level", USER_DATA["v_level"].text("0")},
         {"token", loginToken}});
    callNative("setRoleInfo", record.json());
}

void SDKManager::setRoleLevel() const {
    callNative(
        "setRoleLevel",
        Value{{"role_name", USER_DATA["nickname"].text()}, {"role_level", USER_DATA["v_level"].text("0")}}.json());
}

void SDKManager::openForum() const { callNative("openForum"); }
void SDKManager::enterForeground() const { callNative("enterForeground"); }

bool SDKManager::hasExitPage() const { return callNative("hasExitPage").value_or(Value()).is(1); }

void SDKManager::showSdkExitUI() {
    callNative("showSdkExitUI", {}, scope_.wrap([](const Value& answer) {
        if (answer.sameText(1)) quitGame();
    }));
}

}  // namespace qv
