// The central server: which game servers there are, and whether the client is up to date.
#include "base/Entries.h"
#include "constant/errorCode.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

// An account's number is no secret: only the token of its last login opens it.
bool isHis(Server& server, const Value& parm) {
    const Value account = entryWith(server.world().accounts(), "id", parm["puid"]);
    return account["token"].present() && account["token"].text() == parm["token"].text();
}

// Their names say where the player has a lord, and where newcomers go.
Value serverList(Server& server, const Value& parm) {
    if (!isHis(server, parm)) return Value{{"ok", errorCode::KLoginOthers}};
    const Value names = practiceData("names")["servers"];
    const std::string token = server.admit(parm["puid"].text());
    Value list = Value::list();
    for (std::size_t i = 0; i < names.size(); ++i) {
        const int id = static_cast<int>(i) + 1;
        const std::string key = server.lordKey(Value{{"token", token}, {"_sid", id}});
        const char* mark = server.world().lords()[key].present() ? "·有角色" : i == 0 ? "·推荐" : "";
        list.push(Value::record(
            {{"id", id},
             {"sid", "s" + std::to_string(id)},
             {"name", names.at(i).text() + mark},
             {"host", server.host()}}));
    }
    return Value::record({{"ok", 1}, {"token", token}, {"affiche_url", server.announcement()}, {"server_list", list}});
}

// Archives are installed one after another; each is offered until the client has reached its version.
Value versionCheck(Server& server, const Value& parm) {
    Value fresh = Value::list();
    for (const Update& update : server.updates()) {
        if (update.version <= parm["res_ver"].num()) continue;
        fresh.push(
            {{"update_url", "http://" + server.host() + update.path},
             {"version", std::to_string(update.version)},
             {"client_ver", "1.1.1"},
             {"file_size", update.kilobytes},
             {"sha256", update.sha256}});
    }
    Value answer = Value{{"ok", 1}};
    if (fresh.size() > 0) answer.set("system", Value{{"res", {{"is_force", 0}, {"new_res", fresh}}}});
    return answer;
}

}  // namespace

void central(Server& server) {
    const std::string base(pathOf(server.settings().base));
    server.onOpen(
        base + std::string(serverApi::init), [&server](const Value& parm) { return serverList(server, parm); });
    server.onOpen(base + std::string(serverApi::init_check_ver), [&server](const Value& parm) {
        return versionCheck(server, parm);
    });
}

}  // namespace qv
