#include "practice/server/control/Control.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "practice/server/Data.h"
#include "practice/server/Stock.h"
#include "practice/server/Tables.h"
#include "practice/server/campaign/Trials.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Relics.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Raids.h"

namespace qv {
namespace {

struct Words {
    std::vector<std::string> list;

    std::string at(std::size_t n) const { return n < list.size() ? list[n] : std::string(); }
    double num(std::size_t n, double otherwise = 0) const { return Value(at(n)).num(otherwise); }
    std::string pathFrom(std::size_t n) const {  // "main index" stands for "/main/index"
        std::string path;
        for (; n < list.size(); ++n) path += "/" + list[n];
        return path.empty() || path == "/*" ? "*" : path;
    }
};

Words split(std::string_view text) {
    Words words;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find_first_of(" /"), text.size());
        if (end > 0) words.list.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return words;
}

Value show(Call& call, const Words& words) {
    const Value& all = practiceData("messages");
    const Value shown = all[words.at(1)].copy();
    if (!shown.isRecord()) {
        std::string names;
        for (const std::string& name : all.keys()) names += (name == "about" ? "" : name + " ");
        return refuse(names);
    }
    for (const std::string& field : shown["userdata"].keys())
        call.lord["userdata"].set(field, shown["userdata"][field]);
    return shown;
}

Value give(Call& call, const Words& words) {
    if (words.at(1) == "hero" || words.at(1) == "gear" || words.at(1) == "relic") {
        const int which = static_cast<int>(words.num(2));
        const bool known = words.at(1) == "hero"   ? !heroKind(which).name.empty()
                           : words.at(1) == "gear" ? gearKind(which).present()
                                                   : which <= kRelicKinds;
        if (!known) return refuse("没有这样东西");
        giveGoods(call, Value::list({Value::list({words.at(1), which})}));
        return {};
    }
    const int what = static_cast<int>(words.num(1)), number = static_cast<int>(words.num(2, 1));
    const bool isMoney = !moneyName(words.at(1)).empty();
    if (!isMoney && !item(what).present()) return refuse("没有这样东西");
    giveGoods(call, Value::list({Value::list({isMoney ? Value(words.at(1)) : Value(what), number})}));
    return {};
}

Value raid(Call& call, const Words& words) {
    beginRaid(call, words.num(1, 60));
    return {};
}

Value setLevel(Call& call, const Words& words) {
    const PlacedBuilding building = buildingOf(Value(words.at(1)), 0);
    if (!building.kind["max"].present()) return refuse("没有这座建筑");
    const int wanted = std::min(static_cast<int>(words.num(2)), static_cast<int>(building.kind["max"].num()));
    for (int level = levelOf(call.lord, building); level < wanted; ++level) raise(call, building);
    return {};
}

Value skip(Call& call, const Words& words) {
    call.server.world().skip(std::max(0.0, words.num(1)));
    call.server.happen(call.lord, [](Call&) { return Value(); });                // what is done by then
    also(call, "userdata", Value{{"ser_time", std::floor(call.server.now())}});  // the client counts on from there
    tell(call, "时间过去了" + words.at(1) + "秒");
    return Value::record({{"queue", outgoing(call.lord["queue"], call.server.now())}});
}

Value trouble(Call& call, const Words& words) {
    static const std::map<std::string, Trouble> kinds = {{"lost", Trouble::NoAnswer}, {"late", Trouble::Late},
                                                         {"500", Trouble::Status500}, {"empty", Trouble::Empty},
                                                         {"junk", Trouble::Junk},     {"cut", Trouble::Cut}};
    const auto kind = kinds.find(words.at(1));
    if (kind == kinds.end()) return refuse("lost late 500 empty junk cut");
    call.server.trouble(words.pathFrom(2), kind->second);
    return {};
}

Value code(Call& call, const Words& words) {
    Value answer = refuse("这是一次练习中的失败");
    answer.set("ok", words.num(1));
    call.server.trouble(words.pathFrom(2), answer);
    return {};
}

Value cut(Call& call, const Words&) {
    call.server.cutConnections();
    return {};
}

Value pieces(Call& call, const Words& words) {
    call.server.pieceLength = static_cast<std::size_t>(std::max(0.0, words.num(1)));
    return {};
}

Value experience(Call& call, const Words& words) {
    gainExperience(call, static_cast<int>(words.num(1, 100)));
    return {};
}

Value fight(Call& call, const Words& words) { return startTrial(call, words.at(1), words.at(2)); }

Value mail(Call& call, const Words& words) {
    const Value samples = practiceData("mails")["samples"];
    for (int i = 0; i < std::max(1, static_cast<int>(words.num(1))); ++i)
        for (const Value& letter : samples.rows()) put(call, letter.copy());
    return {};
}

const struct {
    const char* name;
    const char* use;
    Value (*run)(Call&, const Words&);
} kCommands[] = {
    {"show", "show NAME: a message, award, warning … of messages.json", show},
    {"give", "give KIND|ITEM NUMBER: 1 gold, 3 gems, 5 wood … 9 food, the number of a thing, hero, gear or relic",
     give},
    {"fight", "fight grand | skill NUMBER | buffer NAME: a battle between whole armies, or to see one effect", fight},
    {"raid", "raid SECONDS: another lord marches on the city", raid},
    {"mail", "mail TIMES: letters and reports of every kind", mail},
    {"level", "level BUILDING LEVEL", setLevel},
    {"exp", "exp POINTS", experience},
    {"skip", "skip SECONDS: time goes on", skip},
    {"trouble", "trouble lost|late|500|empty|junk|cut [PATH]: the next request fails so", trouble},
    {"code", "code OK [PATH]: the next request is answered with this result", code},
    {"cut", "cut: ends the long connections", cut},
    {"pieces", "pieces BYTES: pushes arrive in pieces of this length; 0: whole", pieces},
};

}  // namespace

Value obey(Call& call, std::string_view typed) {
    const Words words = split(typed);
    Value uses = Value::list();
    std::string names;
    for (const auto& command : kCommands) {
        if (words.at(0) == command.name) return command.run(call, words);
        uses.push(command.use);
        names.append(command.name).append(" ");
    }
    tell(call, names);
    return reply(uses);
}

void control(Server& server) {
    server.onOpen("/practice/", [&server](const Value& parm) {
        Value result;
        const Value lord = server.lastLord();
        if (!lord.present()) return refuse("nobody has entered the game yet");
        server.happen(lord, [&](Call& call) {
            result = obey(call, parm["below"].text());
            return result;
        });
        return result.present() ? result : Value::record({{"ok", 1}});
    });
}

}  // namespace qv
