#include "practice/server/Gains.h"

#include <algorithm>

#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Relics.h"
#include "practice/server/research/Sciences.h"

namespace qv {

Post postOf(const std::string& hall, const Value& number) {
    const int place = number.integer();
    return {hall, place,
            place < 1 ? Value() : practiceData("posts")[hall]["posts"].at(static_cast<std::size_t>(place - 1))};
}

Value holderOf(const Value& lord, const Post& post) {
    return findHero(lord, lord["posts"][post.hall][std::to_string(post.number)]);
}

double holderGives(const Value& lord, const Post& post) {
    const Value holder = holderOf(lord, post);
    if (!holder.present()) return 0;
    return post.kind["percent"].num() * (heroKind(holder["cid"].integer()).quality + 1) / 100;
}

int vipLevel(const Value& lord) {
    const Value levels = practiceData("activities")["vip"];
    int level = 0;
    for (const Value& row : levels.rows()) level += lord["spent"].num() >= row["needs"].num() ? 1 : 0;
    return level;
}

int altarLevel(const Value& lord) { return std::min(kMostAltarLevel, 1 + done(lord, "wake") / kWakesPerLevel); }

double gain(const Value& lord, std::string_view what) {
    double share =
        learned(lord, what) + relicsGive(lord, what) + lord["guild_gains"][what].num() + lord["book_gains"][what].num();
    if (const int vip = vipLevel(lord); vip > 0)
        share += practiceData("activities")["vip"].at(static_cast<std::size_t>(vip - 1))["gains"][what].num();
    if (what == "natk") share += (altarLevel(lord) - 1) * 0.01;
    for (const std::string& hall : lord["posts"].keys())
        for (const std::string& number : lord["posts"][hall].keys())
            if (const Post post = postOf(hall, number); post.kind["gain"].text() == what)
                share += holderGives(lord, post);
    return share;
}

}  // namespace qv
