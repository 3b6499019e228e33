// Into the game: the login on a game server, a new lord, and the tables that the client starts with.
#include "constant/serverApi/login.h"

#include <algorithm>
#include <cmath>

#include "constant/serverApi/main.h"
#include "native/Digest.h"
#include "practice/server/Data.h"
#include "practice/server/Records.h"
#include "practice/server/Server.h"
#include "practice/server/arena/Rivals.h"

namespace qv {
namespace {

constexpr int kPortraits[2][4] = {{101, 102, 103, 104}, {201, 202, 203, 204}};

// `sc`: part of a digest, the time it was made, and the number of its kind.
bool isDeviceSigned(const Call& call) {
    const std::string sent = call.parm["sc"].text();
    const std::size_t first = sent.find('_'), last = sent.rfind('_');
    if (first == std::string::npos || last == first) return false;
    const std::string time = sent.substr(first + 1, last - first - 1);
    const std::string digest =
        getMd5Value(call.parm["udid"].text() + call.parm["puid"].text() + time + call.server.settings().deviceSalt);
    return sent == digest.substr(11, 10) + "_" + time + "_2";
}

// All tables go out as they are once all is settled that this request brings.
Value withTables(Call& call) {
    recordIn(call.lord, "missed").set("tables", 1);
    return Value{{"userdata", {{"ser_time", std::floor(call.now)}}}};
}

Value entered(Call& call) {
    call.server.enter(call, call.parm["token"].text());
    Value answer = withTables(call);
    answer.set("token", call.parm["token"]);
    return answer;
}

Value start(Call& call) {
    if (!isDeviceSigned(call)) return refuse("设备签名错误");
    if (call.lord.present()) return entered(call);
    Value portraits = Value::record();
    for (int race = 1; race <= 2; ++race)
        for (const int portrait : kPortraits[race - 1]) {
            const std::string key = std::to_string(race);
            if (!portraits[key].present()) portraits.set(key, Value::list());
            portraits[key].push(portrait);
        }
    return Value{{"reg", 1}, {"ico", portraits}};
}

// Where most are taken a number follows.
std::string randomName(const World& world) {
    const auto pick = [](const Value& names) { return names.at(randomBelow(static_cast<int>(names.size()))).text(); };
    const Value& names = practiceData("names");
    constexpr int kPlain = 50;
    std::string name;
    for (int tries = 0; tries == 0 || !nameFault(world, name).empty(); ++tries)
        name = pick(names["family"]) + pick(names["given"]) + (tries < kPlain ? "" : std::to_string(tries));
    return name;
}

Value newLord(Call& call) {
    if (!isDeviceSigned(call)) return refuse("设备签名错误");
    if (call.lord.present()) return entered(call);  // its answer was lost the first time
    const std::string name = call.parm["nickname"].text();
    if (const std::string fault = nameFault(call.server.world(), name); !fault.empty()) return refuse(fault);
    const int race = call.parm["race"].num() == 2 ? 2 : 1;
    const auto& portraits = kPortraits[race - 1];
    const int* portrait = std::ranges::find(portraits, call.parm["cid"].integer());
    call.lord = call.server.createLord(
        call.server.lordKey(call.parm), name, race, portrait == std::end(portraits) ? portraits[0] : *portrait);
    return entered(call);
}

}  // namespace

void login(Server& server) {
    server.on(serverApi::login, start);
    server.on(serverApi::createrole, newLord);
    server.on(serverApi::randname, [](Call& call) { return reply({{"nickname", randomName(call.server.world())}}); });
    server.on(serverApi::main_index, withTables);
}

}  // namespace qv
