// Speaks to the practice server as the client does, on a clock that the test moves.
#pragma once

#include <doctest/doctest.h>

#include "Settled.h"
#include "base/Form.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/world.h"
#include "native/Digest.h"
#include "practice/server/Server.h"

namespace qv {

class Visitor {
public:
    explicit Visitor(std::string saveFile = {}, Settings settings = Settings::random(8410, 8411))
        : settings(settings), server(clock, settings, std::move(saveFile)) {
        repeatRandom(1);  // a test that fails fails again
        server.atLogin([this](Call& call) {
            if (settled) settleIn(call);
        });
    }

    Value open(const std::string& url, const Value& parm = {}) {
        const Answer answer = server.answer(url, formBody(parm));
        return Value::parse(answer.reply.body.value_or("")).value_or(Value());
    }

    Value account(const char* path, Value parm) {
        parm.merge(Value::record({{"client_id", "88818"}, {"time", "1700000000"}}));
        parm.set("state", getMd5Value("88818" + settings.appSecurity + "1700000000").substr(7, 8));
        return open(settings.apiBase + path, parm);
    }

    Value ask(std::string_view path, Value parm = Value::record()) {
        const std::string time = std::to_string(clock.wallMs() / 1000);
        parm.merge(Value::record({{"token", token}, {"_sid", 1}}));
        parm.set("_ak", getMd5Value(token + settings.signSalt + std::string(path) + time).substr(7, 8) + "_" + time);
        return open("http://" + server.host() + std::string(path), parm);
    }

    // Registers, chooses the first server and creates a lord.
    Value begin(const std::string& name = "tester", const std::string& nickname = "云中客") {
        user = account("reg", Value::record({{"username", name}, {"password", "p&1=+%"}}))["data"];
        token = chooseServer()["token"].text();
        return ask(
            serverApi::createrole, signedDevice(Value::record({{"nickname", nickname}, {"race", 1}, {"cid", 102}})));
    }

    Value chooseServer() {
        return open(settings.base + "/init", Value::record({{"puid", user["id"]}, {"token", user["token"]}}));
    }
    Value login() { return ask(serverApi::login, signedDevice(Value::record())); }

    // An army under his best hero who is at home, with so many of his men.
    Value send(int type, const Value& place, int soldiers, const Value& more = Value::record()) {
        Value wanted{{"type", type}, {"id", place}};
        wanted.merge(more);
        const Value team = ask(serverApi::worldteam_choose_auto, wanted.copy())["data"]["team1"];
        const Value troop = team["army_list"].at(0);
        const int number = std::min(soldiers, troop["num"].integer());
        wanted.set("team1", team["hero"]["bid"].text() + "|" + troop["bid"].text() + "_" + std::to_string(number));
        return ask(serverApi::world_build_team, wanted);
    }
    Value arrive(const Value& march) {  // as the client tells when it has counted down
        return ask(serverApi::world_arrived_team, {{"queue_id", march["id"]}, {"status", 1}});
    }

    Value signedDevice(Value parm) const {
        const std::string puid = user["id"].text();
        parm.merge(Value::record({{"puid", puid}, {"udid", "d1"}}));
        parm.set("sc", getMd5Value("d1" + puid + "17" + settings.deviceSalt).substr(11, 10) + "_17_2");
        return parm;
    }

    ManualClock clock;
    Settings settings;
    Server server;
    Value user;           // of the account platform
    std::string token;    // of the game
    bool settled = true;  // else his lord is new
};

}  // namespace qv
