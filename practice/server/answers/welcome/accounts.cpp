// The account platform: names and passwords, apart from any game server.
#include <sodium.h>

#include "native/Digest.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

constexpr std::string_view kNameLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ_abcdefghijklmnopqrstuvwxyz.0123456789@";

Value success(const Value& data) { return Value{{"code", 0}, {"data", data}}; }
Value failure(int code, const char* text) { return Value{{"code", code}, {"msg", text}}; }

std::string hashed(const std::string& password) {
    char text[crypto_pwhash_STRBYTES];
    const int made = crypto_pwhash_str(
        text, password.data(), password.size(), crypto_pwhash_OPSLIMIT_MIN, crypto_pwhash_MEMLIMIT_MIN);
    return made == 0 ? text : "";
}

bool fits(const Value& account, const std::string& password) {
    const std::string saved = account["password"].text();
    return !saved.empty() && crypto_pwhash_str_verify(saved.c_str(), password.data(), password.size()) == 0;
}

bool isSigned(const Server& server, const Value& parm) {
    const std::string digest =
        getMd5Value(parm["client_id"].text() + server.settings().appSecurity + parm["time"].text());
    return parm["state"].text() == digest.substr(7, 8);
}

Value loggedIn(Value account, const std::string& name) {
    account.set("token", randomToken());
    return success(Value{{"id", account["id"]}, {"token", account["token"]}, {"username", name}});
}

Value registration(Server& server, const Value& parm) {
    const std::string name = parm["username"].text(), password = parm["password"].text();
    if (!isSigned(server, parm)) return failure(10, "签名错误");
    if (name.size() < 3 || name.size() > 20 || name.find_first_not_of(kNameLetters) != std::string::npos)
        return failure(11, "账号为3-20位字母、数字、下划线、@或点");
    if (password.empty()) return failure(12, "请输入密码");
    if (const Value known = server.world().accounts()[name]; known.present())  // perhaps its answer was lost
        return fits(known, password) ? loggedIn(known, name) : failure(13, "该账号已被注册");
    const Value account = Value{{"id", 8800 + server.world().number("account")}, {"password", hashed(password)}};
    server.world().accounts().set(name, account);
    return loggedIn(account, name);
}

// Only proposes a name and a password; the registration that follows makes the account.
Value proposal(Server& server, const Value& parm) {
    if (!isSigned(server, parm)) return failure(10, "签名错误");
    std::string name = parm["username"].text();
    while (name.empty() || server.world().accounts()[name].present())
        name = "qv_" + std::to_string(10000 + randomBelow(90000));
    std::string password;
    while (password.size() < 8) password += "abcdefghjkmnpqrstuvwxyz23456789"[randomBelow(31)];
    return success(Value{{"username", name}, {"password", password}});
}

Value login(Server& server, const Value& parm) {
    const std::string name = parm["username"].text();
    const Value account = server.world().accounts()[name];
    if (!isSigned(server, parm)) return failure(10, "签名错误");
    if (!fits(account, parm["password"].text())) return failure(14, "账号或密码错误");
    return loggedIn(account, name);
}

Value passwordChange(Server& server, const Value& parm) {
    Value account = server.world().accounts()[parm["username"].text()];
    if (!fits(account, parm["old_pass"].text()) && !fits(account, parm["new_pass"].text()))  // else it is sent again
        return failure(14, "账号或原密码错误");
    if (parm["new_pass"].text().empty()) return failure(12, "请输入新密码");
    account.set("password", hashed(parm["new_pass"].text()));
    return success(Value{{"msg", "密码修改成功"}});
}

Value order(Server& server, const Value& parm) {
    return success(Value{
        {"product_id", parm["product_id"]},
        {"order_id", "o" + std::to_string(server.world().number("order"))},
        {"price", parm["price"].num()},
        {"time", parm["time"]},
        {"token", randomToken()}});
}

}  // namespace

void accounts(Server& server) {
    const std::string base(pathOf(server.settings().apiBase));
    const auto service = [&](const char* path, Value (*answer)(Server&, const Value&)) {
        server.onOpen(base + path, [&server, answer](const Value& parm) { return answer(server, parm); });
    };
    service("reg", registration);
    service("reg/quick", proposal);
    service("login", login);
    service("login/modify_pass", passwordChange);
    service("pay/create_order", order);
}

}  // namespace qv
