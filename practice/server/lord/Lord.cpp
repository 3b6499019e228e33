#include "practice/server/lord/Lord.h"

#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/gameSys.h"
#include "practice/server/Data.h"
#include "practice/server/Names.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"

namespace qv {
namespace {

// What a new level brings when it opens nothing.
constexpr const char* kFame[] = {"你的名字，正在更远的地方被人提起", "城门口的老兵，开始向新人讲你的故事",
                                 "邻居们说话的声音，比从前低了一些", "铁匠说起你时，停下了手里的锤子",
                                 "夜里的守卫，用你的名字当口令",     "议政厅里，有人为你多摆了一把椅子"};

// Beyond level 56 more than an int holds.
double experienceFor(int level) {
    const Value growth = practiceData("buildings")["lord"];
    const int steep = std::min(level, growth.at(1).integer()) - 1, gentle = level - 1 - steep;
    return std::round(10 * std::pow(growth.at(0).num(), steep) * std::pow(growth.at(2).num(), gentle)) * 10;
}

void setExperience(Value user, double have) {
    const double total = experienceFor(user["v_level"].integer());
    user.set("this_exp", have);
    user.set("total_exp", total);
    user.set("i_exp", std::floor(have * 100 / total));
}

// The client lets stores grow second by second; here whole pieces are added and the rest of the time is kept.
void growStore(Value lord, const std::string& money, double now) {
    Value store = lord["userdata"]["r_money" + money];
    if (!store.present()) return;
    Value grown = recordIn(lord, "grown");
    const double since = grown[money].num(now), perSecond = store["spd"].num() / 3600;
    const double value = store["value"].num(), max = store["max"].num();
    const double gained = std::trunc(perSecond * (now - since));
    const bool full = perSecond >= 0 && value + gained >= max;
    if (full && value < max) store.set("value", max);
    if (!full && gained != 0) store.set("value", std::max(0.0, value + gained));
    grown.set(money, full || perSecond == 0 ? now : since + gained / perSecond);
}

// Stamina and the wall come back piece by piece, one at the end of each period.
void recover(Value meter, double piece, double now) {
    if (!meter.present()) return;
    const double period = std::max(1.0, meter["retime"].num()), max = meter["max"].num(), value = meter["value"].num();
    const double since = meter["remain_since"].num(now), periods = std::floor((now - since) / period);
    if (value >= max)
        meter.set("remain_since", now);
    else if (periods > 0) {
        meter.set("value", std::min(max, value + piece * periods));
        meter.set("remain_since", since + periods * period);
    }
}

void grow(Call& call) {
    const Value user = call.lord["userdata"], wall = user["wall_defence"];
    for (const char* money : kProduce) growStore(call.lord, money, call.now);
    recover(user["ap1"], 1, call.now);
    recover(user["ap2"], 1, call.now);
    recover(wall, std::floor(wall["spd"].num() * wall["retime"].num() / 3600), call.now);
}

void furnishLord(Call& call) {
    Value user = call.lord["userdata"];
    user.set("socket_host", "127.0.0.1");
    user.set("socket_port", call.server.settings().tcpPort);
    user.set("pay_notify", "http://" + call.server.host() + "/pay/notify");
    if (user["v_level"].present()) return;
    const auto meter = [&](int value, int period) {
        return Value{{"value", value}, {"max", value}, {"retime", period}, {"remain_since", call.now}};
    };
    user.merge(
        {{"v_level", 1},
         {"gid", 0},
         {"world_lev", 1},
         {"sign", ""},
         {"skin", 1},
         {"war_warning", 0},
         {"war_support", 0},
         {"ap1", meter(120, 360)},
         {"ap2", meter(20, 600)},
         {"remind", Value::record()},
         {"server", {{"zone", "1"}}}});
    user["face"].merge({{"vip", 0}, {"level", 1}});
    setExperience(user, 0);
    call.lord.set("system", Value{{"gift_code_disable", 0}});
}

}  // namespace

bool isUndead(const Value& lord) { return lord["userdata"]["race"].is(gameSys::kRACE_NODIE); }
std::string spokenNameOf(const Value& lord) { return withoutBrackets(lord["userdata"]["nickname"].text()); }

void gainExperience(Call& call, int amount) {
    Value user = call.lord["userdata"];
    const int before = user["v_level"].integer();
    int level = before;
    double have = user["this_exp"].num() + amount;
    while (have >= experienceFor(level)) have -= experienceFor(level++);
    user.set("v_level", level);
    setExperience(user, have);
    if (level == before) return;
    Value face = user["face"].copy();
    face.set("level", level);
    user.set("face", face);
    const double stamina = user["ap1"]["value"].num();
    bool place = false;  // in the line-up
    for (int cell = 1; cell <= kCells; ++cell) place = place || (opensAt(cell) > before && opensAt(cell) <= level);
    addStamina(call, 20);
    const auto row = [](const char* title, double old, double now) {
        return Value{{"title", title}, {"old", old}, {"new", now}};
    };
    also(
        call, "levelup",
        Value{
            {"data", Value::list({row("领主等级", before, level), row("体力", stamina, stamina + 20)})},
            {"info", place ? "布阵里开启了一个新阵位" : kFame[static_cast<std::size_t>(level) % std::size(kFame)]}});
}

bool spendStamina(Call& call, int points) {
    Value stamina = call.lord["userdata"]["ap1"];
    if (stamina["value"].num() < points) return false;
    stamina.set("value", stamina["value"].num() - points);
    return true;
}

void addStamina(Call& call, int points) {
    Value stamina = call.lord["userdata"]["ap1"];
    stamina.set("value", stamina["value"].num() + points);
}

void addPower(Value lord, const char* part, double power) {
    Value parts = recordIn(lord, "power");
    parts.set(part, power);
    double sum = 0;
    for (const Value& part : entriesOf(parts)) sum += part.num();
    lord["userdata"].set("t_atk", sum);
}

namespace {

// A new lord has one thing to do at a time: while his castle is small he is called only by what is his already, in his
// bag, his letters, his tasks and the activities. Games of luck never call him before he has looked in.
bool isHeard(const Value& lord, std::string_view key) {
    constexpr int kGrown = 5;
    constexpr std::string_view kAlways[] = {"bag", "message", "task", "act"};  // and those below them
    constexpr std::string_view kKnown[] = {"exam", "luopan", "duobao"};
    if (castleLevel(lord) < kGrown)
        return std::ranges::any_of(kAlways, [key](std::string_view start) { return key.starts_with(start); });
    return std::ranges::find(kKnown, key) == std::end(kKnown) || lord["visited"][key].is(1);
}

}  // namespace

void remind(Value lord, std::string_view key, int count) {
    const int shown = isHeard(lord, key) ? count : 0;
    Value dots = lord["userdata"]["remind"];
    if (dots[key].num() != shown) dots.set(key, shown);
}

void visited(Value lord, std::string_view key) { recordIn(lord, "visited").set(key, 1); }

int opensAt(int cell) {
    constexpr int levels[kCells] = {1, 1, 1, 1, 1, 8, 12, 16, 20};
    return levels[cell - 1];
}

int castleLevel(const Value& lord) {
    return lord["homemap"][std::to_string(gameSys::kBUILD_ID_CHENGBAO)]["level"].integer();
}

void lord(Server& server) {
    server.beforeRequest(grow);
    server.atLogin(furnishLord);
}

}  // namespace qv
