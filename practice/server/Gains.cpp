#include "practice/server/Gains.h"

#include <algorithm>
#include <cmath>

#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Relics.h"
#include "practice/server/research/Sciences.h"

namespace qv {
namespace {

void heroesGive(const Value& lord, const AddGain& add) {
    for (const std::string& hall : lord["posts"].keys())
        for (const std::string& number : lord["posts"][hall].keys())
            if (const Post post = postOf(hall, number); holderOf(lord, post).present())
                add(post.kind["gain"], holderGives(lord, post));
}

void vipGives(const Value& lord, const AddGain& add) {
    const int level = vipLevel(lord);
    if (level == 0) return;
    const Value gains = practiceData("activities")["vip"].at(level - 1)["gains"];
    for (const std::string& what : gains.keys()) add(what, gains[what].num());
}

}  // namespace

Post postOf(const std::string& hall, const Value& number) {
    const int place = number.integer();
    return {hall, place, practiceData("posts")[hall]["posts"].at(place - 1)};
}

Value holderOf(const Value& lord, const Post& post) {
    return findHero(lord, lord["posts"][post.hall][std::to_string(post.number)]);
}

std::string officeOf(const Value& lord, const std::string& hall, const Value& hero) {
    for (int i = 1; i <= static_cast<int>(practiceData("posts")[hall]["posts"].size()); ++i)
        if (const Post post = postOf(hall, i); holderOf(lord, post).same(hero)) return post.kind["name"].text();
    return {};
}

std::string officeOf(const Value& lord, const Value& hero) {
    const std::string office = officeOf(lord, "council", hero);
    return office.empty() ? officeOf(lord, "wall", hero) : office;
}

double holderGives(const Value& lord, const Post& post) {
    const Value holder = holderOf(lord, post);
    if (!holder.present()) return 0;
    return officeGives(post, heroKind(holder["cid"].integer()).quality);
}

double officeGives(const Post& post, int quality) { return post.kind["percent"].num() * (quality + 1) / 100; }

int vipLevel(const Value& lord) {
    const Value levels = practiceData("activities")["vip"];
    int level = 0;
    for (const Value& row : levels.rows()) level += lord["spent"].num() >= row["needs"].num() ? 1 : 0;
    return level;
}

int altarLevel(const Value& lord) { return std::min(kMostAltarLevel, 1 + done(lord, "wake") / kWakesPerLevel); }

double gain(const Value& lord, std::string_view what) { return lord["gains"][what].num(); }
Value gainName(const Value& what) { return practiceData("gains")[what.text()]; }
std::string gainText(const Value& what, double share) {
    return gainName(what).text() + "+" + numberText(std::round(share * 1000) / 10) + "%";
}

bool sumGains(Call& call) {
    Value sum = Value::record();
    const AddGain add = [&sum](const Value& what, double share) {
        sum.set(what.text(), sum[what.text()].num() + share);
    };
    buildingsGive(call.lord, add);
    researchGives(call.lord, add);
    relicsGive(call.lord, add);
    heroesGive(call.lord, add);
    vipGives(call.lord, add);
    booksGive(call, add);
    guildGives(call, add);
    add("natk", 0.01 * (altarLevel(call.lord) - 1));
    if (sum.json() == call.lord["gains"].json()) return false;
    call.lord.set("gains", sum);
    return true;
}

}  // namespace qv
