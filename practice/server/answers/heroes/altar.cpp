// The altar, where souls wake heroes.
#include <algorithm>
#include <cmath>

#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/recruit.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Stock.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Moments.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

constexpr int kScroll = 9610, kOffers = 3;
constexpr double kFreeEvery = 4 * 3600, kFreeHero = 1800, kFirstFree = 300;
enum Status { Closed = 0, Offered = 1, Woken = 2, Kept = 3, Walking = 4 };  // he walks: his place is empty

int soulOf(int heroClass) { return static_cast<int>(practiceData("heroes")["souls"].at(heroClass - 1).num()); }
int priceOf(const HeroKind& kind) { return practiceData("heroes")["soulPrice"].at(kind.quality).integer(); }
int opensAt(std::size_t place) { return place < 2 ? 1 : 2; }

int bestQuality(int level) { return std::min(5, 2 + (level + 1) / 3); }  // that an altar of this level calls
double freeHeroWalks(const Value& lord) { return done(lord, "free hero") < 3 ? kFirstFree : kFreeHero; }

bool isOffered(const Value& lord, const Value& cid, int status) {
    for (const Value& offer : lord["altar"]["offers"].rows())
        if (offer["cid"].same(cid) && offer["status"].is(status)) return true;
    return false;
}

// To whom the tutorial leads him.
Value awaitedHero(const Value& lord) {
    const Value cid = lord["guide"]["recruit_hero"]["parm"]["card_id"];
    return cid.present() && !isCalled(lord, cid.integer()) ? cid : Value();
}

// He comes at once and for nothing, also when the lesson has ended before he is woken.
bool isGift(const Value& offer) { return offer["gift"].present() && offer["gift"].same(offer["cid"]); }

void promiseAwaited(const Value& lord) {
    const Value hero = awaitedHero(lord);
    for (Value offer : lord["altar"]["offers"].rows())
        if (hero.present() && offer["cid"].same(hero)) offer.set("gift", hero);
}

// Until that one has come, calling others costs nothing.
bool callsForNothing(const Value& lord) {
    const Value hero = awaitedHero(lord);
    return hero.present() && !isOffered(lord, hero, Offered) && !isOffered(lord, hero, Kept);
}

double untilFreeCall(const Call& call) {
    const double wait = std::ceil(call.lord["altar"]["free_refresh"].num() - call.now);
    return callsForNothing(call.lord) ? 0 : std::max(0.0, wait);
}

// Whom the altar may call, besides the one whom the tutorial awaits. Those whom he has or has just seen bring nothing
// new: they come only when there are no others.
std::vector<int> kindsToCall(const Value& lord, const Value& awaited) {
    const Value old = lord["altar"]["offers"];
    const int best = bestQuality(altarLevel(lord));
    std::vector<int> kinds = heroKinds(isUndead(lord));
    std::erase_if(kinds, [&](int cid) { return heroKind(cid).quality > best || awaited.is(cid); });
    for (const Value& offer : old.rows())
        if (offer["status"].is(Kept)) std::erase(kinds, offer["cid"].integer());
    std::vector<int> fresh = kinds;
    std::erase_if(fresh, [&](int cid) { return isCalled(lord, cid); });
    for (const Value& seen : old.rows()) std::erase(fresh, seen["cid"].integer());
    if (fresh.size() >= kOffers) kinds = fresh;
    for (const Value& cid : lord["altar"]["sent back"].rows()) std::erase(kinds, cid.integer());
    return kinds;
}

// New heroes for all places that the player does not keep; those who are expected come to an open one.
void drawOffers(Call& call) {
    Value altar = call.lord["altar"], awaited = awaitedHero(call.lord), back = altar["sent back"],
          offers = Value::list();
    const Value old = altar["offers"], race = call.lord["userdata"]["race"];
    if (isOffered(call.lord, awaited, Kept)) awaited = {};
    std::vector<int> kinds = kindsToCall(call.lord, awaited);
    for (std::size_t i = 0; i < kOffers; ++i) {
        Value cid;
        const bool isOpen = altarLevel(call.lord) >= opensAt(i);
        if (old.at(i)["status"].is(Kept)) {
            offers.push(old.at(i));
            continue;
        }
        if (!old.present()) {
            cid = practiceData("heroes")["firstOffers"][race.text("1")].at(i);
        } else if (isOpen && awaited.present()) {
            cid = std::exchange(awaited, {});
        } else if (isOpen && back.size() > 0) {
            cid = back.at(0);
            back.eraseAt(0);
        } else {
            const auto chosen = kinds.begin() + randomBelow(static_cast<int>(kinds.size()));
            cid = *chosen;
            kinds.erase(chosen);
        }
        offers.push({{"cid", cid}, {"status", Offered}});
    }
    for (Value offer : offers.rows())
        if (!offer["walks"].present()) offer.set("walks", freeHeroWalks(call.lord));  // as long as he stands here
    altar.set("offers", offers);
}

double walkOf(const Value& lord, const Value& offer) { return offer["walks"].num(freeHeroWalks(lord)); }

Value itemFace(int cid) { return Value{{"type", faceKind::kItem}, {"ico", item(cid)["ico"]}, {"cid", cid}}; }

// An order names who stands there: after a call for others somebody else does.
int posOf(const Value& offer, std::size_t place) { return 10 * offer["cid"].integer() + static_cast<int>(place) + 1; }

Value offersShown(const Value& lord) {
    const Value altar = lord["altar"];
    Value offers = Value::list();
    for (std::size_t i = 0; i < altar["offers"].size(); ++i) {
        if (altarLevel(lord) < opensAt(i)) {
            offers.push({{"status", Closed}, {"msg", "祭坛" + std::to_string(opensAt(i)) + "级开启"}});
            continue;
        }
        const Value offer = altar["offers"].at(i);
        const HeroKind kind = heroKind(offer["cid"].integer());
        Value soul = itemFace(soulOf(kind.heroClass)), row = heroFace(kind);
        soul.set("num", isGift(offer) ? 0 : priceOf(kind));
        row.merge(Value::record(
            {{"pos", posOf(offer, i)},
             {"status", offer["status"]},
             {"soul", soul},
             {"free_status", isGift(offer) ? 0 : 1},
             {"free_need_time", kind.quality <= 2 && !isGift(offer) ? walkOf(lord, offer) : 0}}));
        offers.push(row);
    }
    return offers;
}

Value soulsHeld(const Value& lord) {
    Value souls = Value::list();
    for (int heroClass = 1; heroClass <= 4; ++heroClass) {
        const int soul = soulOf(heroClass);
        Value shown = itemFace(soul);
        shown.merge(
            {{"sort", 2}, {"num", itemsOf(lord, soul)}, {"name", item(soul)["name"]}, {"tips", item(soul)["desc"]}});
        souls.push(shown);
    }
    return souls;
}

Value panel(Call& call) {
    const Value lord = call.lord, altar = lord["altar"];
    promiseAwaited(lord);
    const double wait = untilFreeCall(call);
    Value scrolls = itemFace(kScroll), need = Value{{"button_type", 1}};
    scrolls.set("num", "x" + std::to_string(itemsOf(lord, kScroll)));
    if (wait > 0)
        need = Value{{"button_type", 2}, {"type", faceKind::kItem}, {"ico", item(kScroll)["ico"]}, {"num", 1}};
    Value data = Value::record(
        {{"u_data",
          {{"level", altarLevel(lord)},
           {"max_level", kMostAltarLevel},
           {"exp", done(lord, "wake") % kWakesPerLevel},
           {"total_exp", kWakesPerLevel},
           {"msg", "祭坛等级越高，能招募到的英雄越强"}}},
         {"recruit_data", offersShown(lord)},
         {"refresh", {{"need", need}, {"own_num", scrolls}, {"next_refresh_time", wait}}},
         {"soul", soulsHeld(lord)}});
    if (const Value coming = altar["free"]; coming.present()) {
        Value hero = heroFace(heroKind(coming["cid"].integer()));
        hero.merge(Value::record(
            {{"time_need", coming["walks"]},
             {"time_remain", std::max(0.0, std::ceil(coming["ready"].num() - call.now))}}));
        data.set("recruit_free", hero);
    }
    return data;
}

void wake(Call& call, int cid) {
    welcomeHero(call, cid);
    did(call, "wake");
}

Value offerOf(const Call& call) {
    const Value offers = call.lord["altar"]["offers"];
    for (std::size_t i = 0; i < offers.size(); ++i)
        if (altarLevel(call.lord) >= opensAt(i) && call.parm["pos"].num() == posOf(offers.at(i), i))
            return offers.at(i);
    return {};
}

bool stands(const Value& offer) { return offer["status"].is(Offered) || offer["status"].is(Kept); }

Value recruit(Call& call) {
    Value offer = offerOf(call);
    if (!stands(offer)) return refuse("这位英雄已经离开了");
    const HeroKind kind = heroKind(offer["cid"].integer());
    const int soul = soulOf(kind.heroClass), price = isGift(offer) ? 0 : priceOf(kind);
    if (!hasEnough(call, soul, price)) return refuseItem(soul);
    addItems(call.lord, soul, -price);
    offer.set("status", Woken);
    wake(call, kind.cid);
    return reply(panel(call));
}

// One hero at a time comes for nothing, if one can wait.
Value recruitFree(Call& call) {
    Value offer = offerOf(call);
    if (!stands(offer)) return refuse("这位英雄已经离开了");
    if (call.lord["altar"]["free"].present()) return refuse("已经有一位英雄在路上了");
    if (heroKind(offer["cid"].integer()).quality > 2) return refuse("这位英雄只能用英雄之魂招募");
    offer.set("status", Walking);
    const double walks = walkOf(call.lord, offer);
    call.lord["altar"].set("free", Value{{"cid", offer["cid"]}, {"walks", walks}, {"ready", call.now + walks}});
    return reply(panel(call));
}

// After the next call he stands there again, to come for this or for souls.
Value sendBack(Call& call) {
    Value altar = call.lord["altar"];
    const Value cid = altar["free"]["cid"];
    if (!cid.present()) return refuse("没有英雄在路上");
    const std::string name = heroKind(cid.integer()).name,
                      question = name + "已经在路上了。现在取消，下次要从头等起。确定取消吗？";
    if (altar["free"]["ready"].num() <= call.now) return refuse(name + "已经到了");
    if (const Value asked = askFirst(call, serverApi::recruit_do_recruit_free_cancel, question); asked.present())
        return asked;
    if (!altar["sent back"].isList()) altar.set("sent back", Value::list());
    altar["sent back"].push(cid);
    altar.erase("free");
    tell(call, name + "会在下次刷新时回到祭坛");
    return reply(panel(call));
}

Value welcome(Call& call) {
    const Value coming = call.lord["altar"]["free"];
    if (!coming.present() || coming["ready"].num() > call.now + 1) return refuse("这位英雄还在路上");
    call.lord["altar"].erase("free");
    for (Value offer : call.lord["altar"]["offers"].rows())
        if (offer["status"].is(Walking) && offer["cid"].same(coming["cid"])) offer.set("status", Woken);
    did(call, "free hero");
    wake(call, coming["cid"].integer());
    return reply(panel(call));
}

// Nobody fine is sent away by a slip of the thumb.
Value askForFine(const Call& call) {
    constexpr int kFine = 3;
    std::string leaving;
    for (const Value& offer : call.lord["altar"]["offers"].rows())
        if (const HeroKind kind = heroKind(offer["cid"].integer());
            offer["status"].is(Offered) && kind.quality >= kFine)
            leaving += (leaving.empty() ? "" : "、") + kind.name;
    return leaving.empty()
               ? Value()
               : askFirst(call, serverApi::do_refresh_hero, "刷新后，" + leaving + "就会离开祭坛。确定刷新吗？");
}

// He keeps everybody whom others could replace.
bool isFull(const Value& lord) {
    for (std::size_t i = 0; i < kOffers; ++i)
        if (altarLevel(lord) >= opensAt(i) && !lord["altar"]["offers"].at(i)["status"].is(Kept)) return false;
    return true;
}

Value refresh(Call& call) {
    if (isFull(call.lord)) return refuse("先解锁一位英雄");
    const bool isDue = call.lord["altar"]["free_refresh"].num() <= call.now, paid = untilFreeCall(call) > 0;
    if (paid && !hasEnough(call, kScroll, 1)) return refuseItem(kScroll);
    if (const Value asked = askForFine(call); asked.present()) return asked;
    if (isDue) call.lord["altar"].set("free_refresh", call.now + kFreeEvery);
    if (paid) useItems(call, kScroll, 1);
    drawOffers(call);
    Value data = panel(call);
    double best = 0;
    for (const Value& row : data["recruit_data"].rows()) best = std::max(best, row["sort"].num());
    if (best >= 3) data.set("role_s", best);
    return reply(data);
}

Value keep(Call& call) {
    Value offer = offerOf(call);
    if (!stands(offer)) return refuse("这位英雄已经离开了");
    offer.set("status", offer["status"].is(Kept) ? Offered : Kept);
    return reply({{"status", offer["status"]}});
}

// A hero who belongs to nobody, as he would begin.
Value beginner(int cid) { return Value{{"cid", cid}, {"level", 1}, {"star", 1}, {"qty", Value::list()}}; }

Value about(Call& call) {
    const int cid = call.parm["cid"].integer();
    const HeroKind kind = heroKind(cid);
    if (kind.heroClass == 0) return refuse("没有这位英雄");
    const Value card = heroCard({}, beginner(cid));
    Value shown = heroFace(kind);
    shown.set("role_type_show", card["role_type_show"]);
    return reply(
        {{"face", shown},
         {"base_info", card["base_info"]},
         {"skill_info", {{"title", "绝技"}, {"content", Value::list({heroSkill(beginner(cid))})}, {"msg", ""}}},
         {"info", "[color=#E7C67F]进阶后会领悟更多技能[/color]"}});
}

Value preview(Call& call) {
    const auto cards = [&](int from, int to) {
        Value list = Value::list();
        for (const int cid : heroKinds(isUndead(call.lord)))
            if (const HeroKind kind = heroKind(cid); kind.quality >= from && kind.quality <= to)
                list.push(heroFace(kind));
        return list;
    };
    const int level = altarLevel(call.lord), best = bestQuality(level), next = bestQuality(level + 1),
              missing = kWakesPerLevel - done(call.lord, "wake") % kWakesPerLevel;
    Value data{
        {"level", level},
        {"msg",
         level == kMostAltarLevel ? "祭坛已升至最高级" : "再招募" + std::to_string(missing) + "位英雄，祭坛升级"},
        {"curr_cards", cards(0, best)}};
    if (level < kMostAltarLevel && next > best) data.set("next_cards", cards(best + 1, next));
    return reply(data);
}

Value rules(Call&) {
    Value rows = Value::list();
    for (int level = 1; level <= kMostAltarLevel; ++level)
        rows.push({{"title", std::to_string(level)}, {"content", "+" + std::to_string(level - 1) + "%"}});
    return reply(
        {{"info",
          {{"title", "祭坛规则"},
           {"content", Value::list(
                           {"献上对应职业的英雄之魂，即可招募英雄", "锁住的英雄在刷新后不会离开",
                            "普通英雄可以免费招募，稍等就到"})}}},
         {"list", {{"title", "祭坛等级"}, {"content", rows}}}});
}

}  // namespace

void altar(Server& server) {
    server.atLogin([](Call& call) {
        if (call.lord["altar"].present()) return;
        call.lord.set("altar", Value::record());
        drawOffers(call);
    });
    server.afterRequest([](Call& call) {
        Value coming = call.lord["altar"]["free"];
        const bool isHere = coming.present() && coming["ready"].num() <= call.now, isFree = untilFreeCall(call) <= 0;
        remind(call.lord, gameSys::kREDDOT_RECRUIT_HERO, (isHere ? 1 : 0) + (isFree ? 1 : 0));
        if (isHere && !coming["told"].present()) {
            coming.set("told", 1);
            tell(call, heroKind(coming["cid"].integer()).name + "来到了祭坛");
        }
        callAt(call.lord, "hero comes", coming["ready"].num());
        callAt(call.lord, "free call", call.lord["altar"]["free_refresh"].num());
    });
    server.on(serverApi::recruit_hero_panel, [](Call& call) { return reply(panel(call)); });
    server.on(serverApi::do_recruit_hero, recruit);
    server.on(serverApi::recruit_do_recruit_free, recruitFree);
    server.on(serverApi::recruit_do_recruit_free_get, welcome);
    server.on(serverApi::recruit_do_recruit_free_cancel, sendBack);
    server.on(serverApi::do_refresh_hero, refresh);
    server.on(serverApi::recruit_recruit_hero_lock, keep);
    server.on(serverApi::recruit_hero_tips, about);
    server.on(serverApi::recruit_preview, preview);
    server.on(serverApi::recruit_recruit_tips, rules);
}

}  // namespace qv
