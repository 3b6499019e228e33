// A hero's pages: the list, levels, stars, skills and aptitudes.
#include <algorithm>
#include <cmath>

#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/isPlain.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Lists.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Bands.h"
#include "practice/server/army/GivenAway.h"
#include "practice/server/army/Teams.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/heroes/Posts.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

constexpr std::size_t kOnPage = 6;
constexpr int kMostTraining = 20;

Value list(Call& call) {
    const int wanted = call.parm["role_type"].integer();
    std::vector<Value> heroes = heroesOf(call.lord);
    std::erase_if(
        heroes, [&](const Value& hero) { return wanted > 0 && heroKind(hero["cid"].integer()).heroClass != wanted; });
    std::ranges::stable_partition(heroes, [&](const Value& hero) { return isInTeam(call.lord, hero["bid"]); });
    Value data = paged(heroes, call.parm["page"], kOnPage), cards = Value::list();
    for (const Value& row : data["list"].rows()) cards.push(heroCard(call.lord, row));
    data.erase("list");
    data.set("hero_list", cards);
    return reply(data);
}

Value reminders(Call& call) {
    Value all = Value::record();
    for (const Value& hero : heroesOf(call.lord)) all.set(hero["bid"].text(), heroCard(call.lord, hero)["remind"]);
    return reply({{"hero_list", all}});
}

// Handlers of one hero; the others are told so.
Handler ofHero(Value (*handler)(Call&, Value hero)) {
    return [handler](Call& call) {
        const Value hero = findHero(call.lord, call.parm["bid"]);
        return hero.present() ? handler(call, hero) : refuse("没有这位英雄");
    };
}

Value passiveFace(const Value& passive) {
    Value shown = face(faceKind::kSkill, passive["ico"].integer(), passive["name"].text(), 2);
    shown.merge({{"info", passive["info"]}, {"tips", passive["info"]}});
    return shown;
}

Value detail(Call& call, Value hero) {
    Value card = heroCard(call.lord, hero);
    const Value skill = heroSkill(hero), passives = passivesOf(hero);
    Value names = Value::list(), faces = Value::list({skill});
    names.push(titled("绝技", "[color=#FFD65A]" + skill["name"].text() + "[/color] " + skill["info"].text()));
    for (const Value& row : passives.rows()) {
        names.push(titled("被动", row["name"].text() + " " + row["info"].text()));
        faces.push(passiveFace(row));
    }
    const auto section = [](const char* title, int type, const Value& data) {
        return Value{{"title", title}, {"type", type}, {"data", data}};
    };
    Value skills = section("技能", 5, names);
    skills.set("data2", faces);
    card.set(
        "list", Value::list(
                    {section("属性", 1, heroLines(heroValues(call.lord, hero), Lines::All)),
                     section("简介", 2, practiceData("heroes")["titles"][card["role_type"].text()]), skills}));
    return reply({{"card_info", card}, {"type", 1}});
}

// Levels ----------------------------------------------------------------------------------------------------------

// What a level adds to each value. Values are whole numbers; the client multiplies by the levels and rounds. So these
// are chosen to be one off at most, and to come out right for as many of the next levels as one number can.
Value gainsOf(const Value& lord, const Value& hero, int limit) {
    const Value now = heroValues(lord, hero);
    std::vector<Value> later;
    for (Value next = hero.copy(); next["level"].integer() < limit;) {
        next.set("level", next["level"].integer() + 1);
        later.push_back(heroValues(lord, next));
    }
    Value gains = Value::record();
    for (const std::string& name : now.keys()) {
        double least = 0, most = 1e9;
        for (const double off : {1.5, 0.5})
            for (std::size_t i = 0; i < later.size(); ++i) {
                const double levels = static_cast<double>(i) + 1, gain = later[i][name].num() - now[name].num();
                const double low = std::max(least, (gain - off) / levels), high = std::min(most, (gain + off) / levels);
                if (low >= high) break;
                least = low, most = high;
            }
        if (later.empty()) continue;
        const double each = (later.back()[name].num() - now[name].num()) / static_cast<double>(later.size());
        gains.set(name, std::clamp(each, least, most - 1e-6));
    }
    return gains;
}

Value levelPanel(const Value& lord, const Value& hero) {
    const int level = hero["level"].integer(), limit = levelLimit(lord);
    Value steps = Value::record(), potions = Value::record();
    for (int i = std::max(1, level - 1); i <= limit; ++i)
        steps.set(std::to_string(i), Value{{"exp", wholeExperience(i)}, {"money1", goldToLeave(i)}});
    int place = 0;
    for (const int cid : kPotions) {
        Value potion = itemRow(lord, cid);
        potion.merge({{"type", faceKind::kItem}, {"exp", item(cid)["exp"]}});
        potions.set(std::to_string(++place), potion);
    }
    return Value::record(
        {{"card_info", heroCard(lord, hero)},
         {"levelup_info",
          {{"curr_exp", hero["exp"]},
           {"next_exp", wholeExperience(level) - wholeExperience(level - 1)},
           {"up_level_info", steps},
           {"up", gainsOf(lord, hero, limit)}}},
         {"limit_msg", "英雄最多比领主高9级"},
         {"level_msg", "[color=#FFD65A]领主升级后上限提高[/color]"},
         {"user_money1", moneyOf(lord, moneySys::kGold)},
         {"stuff_list", potions}});
}

struct Growth {
    int level;
    double experience, gold;
};

// Experience that exactly fills a level leaves it full; at the limit what is too much is lost.
Growth grown(const Value& hero, double experience, int limit) {
    Growth now{hero["level"].integer(), hero["exp"].num() + experience, 0};
    const auto span = [&] { return wholeExperience(now.level) - wholeExperience(now.level - 1); };
    while (now.experience > span() && now.level < limit) {
        now.experience -= span();
        now.gold += goldToLeave(now.level++);
    }
    now.experience = std::min(now.experience, span());
    return now;
}

// "9501:3;9502:1". What his gold does not pay for stays in the bag.
Value feed(Call& call, Value hero) {
    std::vector<Amount> potions = amounts(call.parm["stuff"].text(), ';', ':');
    for (const auto& [cid, number] : potions)
        if (!item(std::atoi(cid.c_str()))["exp"].present() || itemsOf(call.lord, std::atoi(cid.c_str())) < number)
            return refuse("经验药水不足");
    if (potions.empty()) return refuse("『请先选择要使用的经验药水』");
    double experience = 0;
    bool pays = true;
    for (auto& [cid, number] : potions) {
        const double each = item(std::atoi(cid.c_str()))["exp"].num();
        const auto payable = [&](int drunk) {
            return grown(hero, experience + each * drunk, levelLimit(call.lord)).gold <=
                   moneyOf(call.lord, moneySys::kGold);
        };
        for (; number > 0 && !payable(number); --number) pays = false;
        experience += each * number;
    }
    if (experience <= 0) return refuseMoney(moneySys::kGold);
    const Growth now = grown(hero, experience, levelLimit(call.lord));
    pay(call.lord, moneySys::kGold, now.gold);
    for (const auto& [cid, number] : potions)
        if (number > 0) useItems(call, std::atoi(cid.c_str()), number);
    if (!pays) tell(call, "金币只够这些，其余的药水还在背包里");
    hero.set("level", now.level);
    hero.set("exp", now.experience);
    did(call, "train");
    return reply(levelPanel(call.lord, hero));
}

// Stars -----------------------------------------------------------------------------------------------------------

Value starPanel(const Value& lord, const Value& hero) {
    Value card = heroCard(lord, hero);
    if (hero["star"].num() >= kMostStars)
        return Value{{"card_info", card}, {"evol_disable", 1}, {"info", "已达到最高星级"}};
    Value next = hero.copy();
    next.set("star", next["star"].num() + 1);
    const Value after = heroCard(lord, next), learnt = passivesOf(next).at(passivesOf(hero).size());
    for (std::size_t i = 0; i < card["base_info"].size(); ++i)
        card["base_info"].at(i).set("content2", after["base_info"].at(i)["content"]);
    Value props = Value::list(), words = Value::list({titled("进阶石x" + std::to_string(stonesToRise(hero)), "")});
    if (wantsCompanion(hero)) {
        props.push({{"type", 1}, {"status", 1}});
        words = Value::list({titled("一位未上阵的英雄和进阶石", ""), titled("材料英雄的升级和进阶消耗会返还", "")});
    }
    Value stone = itemRow(lord, kStarStone);
    stone.merge({{"type", faceKind::kItem}, {"need_num", stonesToRise(hero)}});
    props.push(stone);
    return Value::record(
        {{"card_info", card},
         {"card_info_next", after},
         {"info", "[color=#7CE86A]" +
                      (learnt.present() ? "进阶后领悟" + learnt["name"].text() + "：" + learnt["info"].text()
                                        : "进阶后全部属性提升") +
                      "[/color]"},
         {"stuff", {{"props", props}, {"info", words}, {"money", {{"type", 1}, {"need_money", goldToRise(hero)}}}}}});
}

Value companions(Call& call, Value hero) {
    Value heroes = Value::list();
    for (Value card : heroesToGive(call.lord)) {
        if (card["bid"].sameText(hero["bid"])) continue;
        card.set("func", 2);
        heroes.push(card);
    }
    Value data = Value{{"hero_list", heroes}, {"page", 1}, {"page_num", 1}};
    if (heroes.size() == 0) data.set("info", Value::list({"没有别的英雄可以作为材料"}));
    return reply(data);
}

// Whom he would miss.
Value askForCompanion(const Call& call, const Value& hero, const Value& companion) {
    if (isPlain(heroCard(call.lord, companion)) && officeOf(call.lord, companion).empty()) return {};
    const std::string gone = heroKind(companion["cid"].integer()).name, rises = heroKind(hero["cid"].integer()).name;
    return askFirst(call, serverApi::card_do_evolve, gone + "会为此离开，不再回来。让" + rises + "进阶吗？");
}

Value rise(Call& call, Value hero) {
    if (hero["star"].num() >= kMostStars) return refuse("已达到最高星级");
    const Value companion = findHero(call.lord, call.parm["stuff_bid"]);
    const bool mayGo = companion.present() && !companion.same(hero) && !isInTeam(call.lord, companion["bid"]) &&
                       !isAway(call.lord, companion);
    if (wantsCompanion(hero) && !mayGo) return refuse("请选择一位未上阵的英雄作为材料");
    if (!hasEnough(call, kStarStone, stonesToRise(hero))) return refuseItem(kStarStone);
    if (moneyOf(call.lord, moneySys::kGold) < goldToRise(hero)) return refuseMoney(moneySys::kGold);
    if (const Value asked = wantsCompanion(hero) ? askForCompanion(call, hero, companion) : Value(); asked.present())
        return asked;
    pay(call.lord, moneySys::kGold, goldToRise(hero));
    useItems(call, kStarStone, stonesToRise(hero));
    Value gone = Value::list();
    Returned returned;
    if (wantsCompanion(hero)) {
        gone.push(companion["bid"]);
        returned.addHero(companion);
        returned.addLearning(companion);
        if (!hero["companions"].present()) hero.set("companions", Value::list());
        hero["companions"].push(companion["cid"]);
        dismissHero(call.lord, companion);
    }
    hero.set("star", hero["star"].num() + 1);
    did(call, "rise");
    if (const Value goods = returned.list(); goods.size() > 0) giveGoods(call, goods);
    Value data = starPanel(call.lord, hero);
    data.merge({{"hero_data", heroCard(call.lord, hero)}, {"stuff_bid", gone}});
    return reply(data);
}

// Skills ----------------------------------------------------------------------------------------------------------

Value skillPanel(const Value& lord, const Value& hero, bool fresh) {
    Value great = heroSkill(hero), untrained = hero.copy(), next = hero.copy();
    untrained.erase("trained");
    next.set("trained", hero["trained"].num() + 1);
    const int level = 1 + hero["trained"].integer();
    Value about = heroSkill(untrained);  // his pages stay while he is trained
    about.set("info", "1级时" + about["info"].text() + "，每修炼一级，威力提高5%");
    Value learned = Value::list(), ring = Value::list();
    Value pages = Value::list({Value{
        {"title", "绝技"},
        {"data_1", {{"title", "绝技"}, {"data", about}}},
        {"data_3", {{"title", "被动"}, {"list", learned}}}}});
    great.set("name", great["name"].text() + " " + std::to_string(level) + "级");
    if (level <= kMostTraining)
        great.set("tips", great["tips"].text() + "，下一级" + heroSkill(next)["power"].text() + "%");
    const Value all = passivesOfClass(hero);
    for (const Value& passive : all.rows()) {
        const bool open = passive["star"].num() <= hero["star"].num();
        const std::string star = passive["star"].text() + "星";
        Value shown = passiveFace(passive);
        if (open) {
            learned.push(shown.copy());
        } else {  // what the next stars will bring
            pages.push({{"title", star}, {"data_1", {{"title", "被动"}, {"data", shown.copy()}}}});
            shown.merge({{"status", 2}, {"title", star}});
        }
        ring.push(shown);
    }
    if (fresh) great.set("mark", 1);
    return Value::record(
        {{"skill_list", pages},
         {"card_info",
          {{"skill_status", hero["star"].num() >= 2 && level <= kMostTraining ? 1 : 0},
           {"attack_2", great},
           {"skill", ring}}},
         {"msg", level > kMostTraining ? "绝技已修炼到最高等级" : "2星后可以修炼绝技"},
         {"have_item_num", itemsOf(lord, kSkillNotes)},
         {"need_item_num", kNotesNeeded}});
}

Value trainSkill(Call& call, Value hero) {
    if (hero["star"].num() < 2) return refuse("2星后可以修炼绝技");
    if (hero["trained"].num() >= kMostTraining) return refuse("绝技已修炼到最高等级");
    if (!hasEnough(call, kSkillNotes, kNotesNeeded)) return refuseItem(kSkillNotes);
    useItems(call, kSkillNotes, kNotesNeeded);
    const Value before = heroSkill(hero)["power"];
    hero.set("trained", hero["trained"].num() + 1);
    const Value skill = heroSkill(hero);
    tell(
        call, skill["name"].text() + "升到" + std::to_string(1 + hero["trained"].integer()) + "级，威力" +
                  before.text() + "% → " + skill["power"].text() + "%");
    return reply(skillPanel(call.lord, hero, true));
}

// Aptitudes -------------------------------------------------------------------------------------------------------

// `grown`: points that each has just won. What suits the hero best is recommended while there are points to spread.
Value aptitudePanel(const Value& lord, const Value& hero, const std::vector<std::string>& grown = {}) {
    constexpr int kGrown = 1, kRecommended = 2;
    const Value kinds = practiceData("heroes")["aptitudes"];
    const HeroKind kind = heroKind(hero["cid"].integer());
    const int heroClass = kind.heroClass, inborn = aptitudeOf(kind) / static_cast<int>(kinds.size());  // of each
    Value rows = Value::list();
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        Value effect = Value::record();
        for (const std::string& value : kinds.at(i).at(2).keys())
            effect.set(value, aptitudeGives(kinds.at(i), value, heroClass));
        const double value = inborn + hero["qty"].at(i).num();
        Value row = Value{{"name", kinds.at(i).at(0)}, {"value", value}, {"step", 10}, {"base_effect", effect}};
        if (i < grown.size() && Value(grown[i]).num() > 0)
            row.set("mark", kGrown);
        else if (kinds.at(i).at(1).is(heroClass) && hero["spare"].num() > 0)
            row.set("mark", kRecommended);
        rows.push(row);
    }
    const Value card = heroCard(lord, hero);
    return Value{
        {"card_info", card},
        {"qty", card["qty"]},
        {"remain", hero["spare"].num()},
        {"have_item_num", itemsOf(lord, kAptitudePill)},
        {"need_item_num", kPillsNeeded},
        {"qty_list", rows},
        {"hero_data", card}};
}

// Points won by training are spread as the player likes: "2_0_1_0".
Value raiseAptitude(Call& call, Value hero) {
    if (call.parm["type"].sameText("2")) {
        if (!hasEnough(call, kAptitudePill, kPillsNeeded)) return refuseItem(kAptitudePill);
        useItems(call, kAptitudePill, kPillsNeeded);
        hero.set("spare", hero["spare"].num() + kPointsWon);
        return reply(aptitudePanel(call.lord, hero));
    }
    const std::vector<std::string> given = parts(call.parm["qtys"].text(), '_');
    Value points = hero["qty"].copy();
    double sum = 0;
    for (std::size_t i = 0; i < std::min(points.size(), given.size()); ++i) {
        const double more = std::floor(Value(given[i]).num());
        if (more < 0) return refuse("潜力点不足");
        points.setAt(i, points.at(i).num() + more);
        sum += more;
    }
    if (sum <= 0 || sum > hero["spare"].num()) return refuse("潜力点不足");
    hero.set("qty", points);
    hero.set("spare", hero["spare"].num() - sum);
    return reply(aptitudePanel(call.lord, hero, given));
}

}  // namespace

void training(Server& server) {
    server.atLogin([](Call& call) {
        if (call.lord["heroes"].present()) return;
        const Value first = practiceData("heroes")["start"][call.lord["userdata"]["race"].text("1")];
        for (const Value& row : first.rows()) addHero(call, row.integer());
    });
    server.afterRequest([](Call& call) {
        const Value heroes = call.lord["heroes"];
        const bool any = std::ranges::any_of(
            heroes.keys(), [&](const std::string& bid) { return awaitsCare(call.lord, heroes[bid]); });
        remind(call.lord, gameSys::kREDDOT_HEROLIST, any ? 1 : 0);
    });
    server.on(serverApi::hero_list, list);
    server.on(serverApi::up_hero_remind, reminders);
    server.on(serverApi::card_upgrade_info, ofHero([](Call& call, Value hero) {
                  return reply(levelPanel(call.lord, hero));
              }));
    server.on(serverApi::do_upgrade, ofHero(feed));
    server.on(serverApi::role_skill_train_info, ofHero([](Call& call, Value hero) {
                  return reply(skillPanel(call.lord, hero, false));
              }));
    server.on(serverApi::do_role_skill_train, ofHero(trainSkill));
    server.on(
        serverApi::card_qty_info, ofHero([](Call& call, Value hero) { return reply(aptitudePanel(call.lord, hero)); }));
    server.on(serverApi::card_add_qty, ofHero(raiseAptitude));
    // Pieces of equipment share these with heroes.
    server.onKind(serverApi::cardinfo, 1, ofHero(detail));
    server.onKind(serverApi::card_equip_info, 1, ofHero([](Call& call, Value hero) {
                      return reply({{"card_info", heroCard(call.lord, hero)}});
                  }));
    server.onKind(serverApi::card_evolve_info, 1, ofHero([](Call& call, Value hero) {
                      return reply(starPanel(call.lord, hero));
                  }));
    server.onKind(serverApi::card_evolve_choose_stuff, 1, ofHero(companions));
    server.onKind(serverApi::card_do_evolve, 1, ofHero(rise));
}

}  // namespace qv
