#include "app/sdk/qv/Accounts.h"

#include "engine/Store.h"
#include "native/SecretStore.h"

namespace qv {
namespace {

constexpr std::string_view KEY_USER_ACCOUNT = "key_user_acccout";
constexpr std::string_view KEY_QUICKREG_USERNAME = "key_quickreg_username";
constexpr std::string_view KEY_QUICKREG_PASSWORD = "key_quickreg_password";

// No user name holds a colon.
std::string accountSecret(const std::string& username) { return "account:" + username; }
std::string proposalSecret(const std::string& username) { return "proposal:" + username; }

std::size_t find(const Value& list, const std::string& username) {
    std::size_t row = 0;
    while (row < list.size() && (username.empty() || list.at(row)["username"].text() != username)) ++row;
    return row;
}

bool keepSecret(const std::string& name, const Value& secret) {
    SecretStore& secrets = SecretStore::get();
    const auto kept = secrets.read(name);
    if (secret.present()) return kept == secret.text() || secrets.save(name, secret.text());
    if (kept) secrets.remove(name);
    return true;
}

}  // namespace

Value Accounts::list() const {
    const Value stored = Value::parse(Store::get().read(KEY_USER_ACCOUNT).text()).value_or(Value());
    Value list = Value::list();
    for (const Value& row : stored.rows()) {
        Value account = row.copy();
        if (!account.isRecord()) continue;
        if (!account["password"].present())  // older clients wrote it into the record
            if (const auto password = SecretStore::get().read(accountSecret(account["username"].text())))
                account.set("password", *password);
        list.push(account);
    }
    return list;
}

Value Accounts::last() const {
    const Value accounts = list();
    return accounts.size() > 0 ? accounts.at(accounts.size() - 1) : Value();
}

bool Accounts::save(const Value& list) {
    bool kept = true;
    Value stored = Value::list();
    for (const Value& row : list.rows()) {
        Value account = row.copy();
        kept = keepSecret(accountSecret(account["username"].text()), account["password"]) && kept;
        for (const char* secret : {"password", "token"}) account.erase(secret);
        stored.push(account);
    }
    Store::get().set(KEY_USER_ACCOUNT, stored.json());
    return Store::get().flush() && kept;
}

bool Accounts::remember(const Value& account) {
    Value accounts = list();
    const std::size_t row = find(accounts, account["username"].text());
    if (row < accounts.size()) {  // the last one moves into its place
        accounts.setAt(row, accounts.at(accounts.size() - 1));
        accounts.setAt(accounts.size() - 1, account);
    } else {
        accounts.push(account);
    }
    return save(accounts);
}

void Accounts::forget(const std::string& username) {
    Value accounts = list();
    const std::size_t row = find(accounts, username);
    if (row == accounts.size()) return;
    accounts.eraseAt(row);
    if (find(accounts, username) == accounts.size()) keepSecret(accountSecret(username), {});
    save(accounts);
}

void Accounts::changePassword(const std::string& username, const std::string& password) {
    Value accounts = list();
    const std::size_t row = find(accounts, username);
    if (row == accounts.size()) return;
    accounts.at(row).set("password", password);
    save(accounts);
}

Accounts::Proposal Accounts::readQuickRegData() const {
    const std::string username = Store::get().read(KEY_QUICKREG_USERNAME).text();
    const std::string old = Store::get().read(KEY_QUICKREG_PASSWORD).text();
    return {username, SecretStore::get().read(proposalSecret(username)).value_or(old)};
}

void Accounts::saveQuickRegData(const Proposal& proposed) {
    const std::string before = Store::get().read(KEY_QUICKREG_USERNAME).text();
    if (!before.empty() && before != proposed.username) keepSecret(proposalSecret(before), {});
    if (!proposed.username.empty()) keepSecret(proposalSecret(proposed.username), proposed.password);
    Store::get().set(KEY_QUICKREG_USERNAME, proposed.username);
    Store::get().set(KEY_QUICKREG_PASSWORD, "");
    Store::get().flush();
}

void Accounts::clearQuickRegData() { saveQuickRegData({}); }

}  // namespace qv
