// The guild's box, which fills by itself and gives every member his part, and invitations to other lords.
#include <algorithm>
#include <cmath>

#include "app/constant/serverApi.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/features.h"
#include "practice/server/guild/Guilds.h"

namespace qv {
namespace {

Value boxes() { return practiceData("guilds")["boxes"]; }
std::size_t boxOf(const Value& guild) {
    return std::min<std::size_t>(static_cast<std::size_t>(guildLevel(guild)) / 3, boxes().size() - 1);
}
double period() { return practiceData("guilds")["boxHours"].num() * 3600; }

Value panel(Call& call, Value guild) {
    if (!call.lord["guild_box"].present()) call.lord.set("guild_box", call.now + period());
    const std::size_t box = boxOf(guild);
    Value gifts = Value::list();
    const Value faces = awardFaces(boxes().at(box));
    for (const Value& row : faces.rows())
        gifts.push("[color=#FFD65A]" + row["name"].text() + "[/color] ×" + row["num"].text());
    const int number = static_cast<int>(box) + 1;
    return reply({{"box_info", {{"name", "公会宝箱"}, {"show_big", 1}, {"ico", number}}},
                  {"level", number},
                  {"wait_time", period()},
                  {"finish_time", std::max(0.0, std::ceil(call.lord["guild_box"].num() - call.now))},
                  {"info_1", "公会每升三级，宝箱更丰厚"},
                  {"list", gifts},
                  {"info_2", ""}});
}

Value open(Call& call, Value guild) {
    if (!call.lord["guild_box"].present() || call.lord["guild_box"].num() > call.now) return refuse("宝箱还没有装满");
    call.lord.erase("guild_box");
    giveGoods(call, boxes().at(boxOf(guild)));
    did(call, "guild box");
    return panel(call, guild);
}

// Lords of other guilds, by name if one is given.
Value candidates(Call& call, Value guild) {
    std::vector<Value> rows;
    for (int number = 1; number <= kRivals; ++number) {
        const Rival rival = rivalOf(number);
        if (guild["gid"].is(guildOfRival(number)) || rival.name.find(call.parm["name"].text()) == std::string::npos)
            continue;
        rows.push_back(Value{{"uid", rival.uid()},
                             {"face", rivalFace(rival)},
                             {"nickname", rival.name},
                             {"t_atk", 300 * rival.level + 30 * rival.level * rival.level}});
    }
    Value data = paged(rows, call.parm["p"], 10);
    data.set("msg", "没有找到这位领主");
    return reply(data);
}

}  // namespace

void guildBox(Server& server) {
    server.on(serverApi::guild_guild_box_award_pannel, inGuild(panel));
    server.on(serverApi::guild_guild_send_box_award, inGuild(open));
    server.on(serverApi::guild_guild_box_award_upspeed_pannel, inGuild([](Call& call, Value) {
                  tell(call, "宝箱要大家一起等");
                  return reply(Value::record());
              }));
    server.on(serverApi::guild_guild_invite, inGuild(candidates));
    server.on(serverApi::guild_find_user, inGuild(candidates));
    server.on(serverApi::guild_guild_invite_check, inGuild([](Call& call, Value) {
                  tell(call, "邀请函已经送出");
                  return reply(Value::record());
              }));
}

}  // namespace qv
