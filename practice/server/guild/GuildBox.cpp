// The guild's box, which fills by itself and gives every member his part.
#include "practice/server/guild/GuildBox.h"

#include <algorithm>
#include <cmath>

#include "constant/faceKind.h"
#include "constant/serverApi/guild.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Moments.h"

namespace qv {
namespace {

Value boxes() { return practiceData("guilds")["boxes"]; }
std::size_t boxOf(const Value& guild) {
    return std::min<std::size_t>(static_cast<std::size_t>(guildLevel(guild)) / 3, boxes().size() - 1);
}
double period() { return practiceData("guilds")["boxHours"].num() * 3600; }

Value giftsOf(const Value& guild) {  // the newest first
    Value rows = Value::list();
    for (std::size_t i = guild["gifts"].size(); i > 0; --i) rows.push(guild["gifts"].at(i - 1));
    return rows;
}

Value panel(Call& call, Value guild) {
    fillBox(call);
    const std::size_t box = boxOf(guild);
    const int number = static_cast<int>(box) + 1;
    return reply(
        {{"box_info", {{"name", "公会宝箱"}, {"show_big", 1}, {"ico", number}}},
         {"level", guildLevel(guild)},
         {"wait_time", period()},
         {"finish_time", boxTimes(call)["refresh_time"]["finish_time"]},
         {"info_1", box + 1 < boxes().size() ? "公会每升三级，宝箱更丰厚" : "这已经是最丰厚的宝箱"},
         {"list", giftsOf(guild)},
         {"info_2", "还没有人领取过礼包"}});
}

Value open(Call& call, Value guild) {
    if (!call.lord["guild_box"].present() || call.lord["guild_box"].num() > call.now) return refuse("宝箱还没有装满");
    call.lord.erase("guild_box");
    giveGoods(call, boxes().at(boxOf(guild)));
    noteGift(guild, call.lord["userdata"]["nickname"].text());
    did(call, "guild box");
    return panel(call, guild);
}

Value hurryPanel(Call& call, Value guild) {
    constexpr int kBeforeChests = 51, kLastChest = 55;  // among the pictures of goods: the same chest, smaller
    const Value times = boxTimes(call)["refresh_time"];
    Value rows = Value::list();
    for (const Value& thing : practiceData("items")["items"].rows()) {
        if (!thing["use"]["seconds"].present()) continue;
        Value row = itemRow(call.lord, thing["cid"].integer());
        row.set("btn_type", kHurriesBox);
        rows.push(row);
    }
    const int number = static_cast<int>(boxOf(guild)) + 1;
    return reply(
        {{"build_data",
          {{"head_title", "加速礼包"},
           {"name", "公会宝箱"},
           {"sort", number},
           {"type", faceKind::kItem},
           {"ico", std::min(kBeforeChests + number, kLastChest)},
           {"total_time", times["wait_time"]},
           {"finish_time", times["finish_time"]}}},
         {"shop_data", rows}});
}

}  // namespace

void fillBox(Call& call) {
    if (call.lord["guild_box"].present()) return;
    call.lord.set("guild_box", call.now + period());
    callAt(call.lord, "guild box", call.now + period());
}

bool hurryBox(Call& call, double seconds) {
    if (call.lord["guild_box"].num() <= call.now) return false;
    call.lord.set("guild_box", std::max(call.now, call.lord["guild_box"].num() - seconds));
    return true;
}

Value boxTimes(const Call& call) {
    const double left = std::max(0.0, std::ceil(call.lord["guild_box"].num() - call.now));
    return Value{{"status", left > 0 ? 0 : 1}, {"refresh_time", {{"wait_time", period()}, {"finish_time", left}}}};
}

void guildBox(Server& server) {
    server.on(serverApi::guild_guild_box_award_pannel, inGuild(panel));
    server.on(serverApi::guild_guild_send_box_award, inGuild(open));
    server.on(serverApi::guild_guild_box_award_upspeed_pannel, inGuild(hurryPanel));
}

}  // namespace qv
