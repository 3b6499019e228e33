#include "practice/fight/Story.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "practice/fight/Phrases.h"
#include "practice/fight/SkillNames.h"

namespace qv {

using namespace fight;

namespace {

constexpr const char* kBlue = "\033[36m";
constexpr const char* kRed = "\033[31m";
constexpr const char* kGold = "\033[33;1m";
constexpr const char* kGrey = "\033[90m";

constexpr std::size_t kFewArmies = 6;    // up to so many, even the beginning of a great attack is told
constexpr double kHeavyWound = 0.1;      // of a hero's blood: worth a line
constexpr double kBeforeSaidAgain = 10;  // seconds

std::string amount(double blood) { return std::to_string(static_cast<long long>(std::llround(std::abs(blood)))); }

std::string clockText(double seconds) {
    char text[16];
    std::snprintf(text, sizeof text, "%02d:%04.1f", static_cast<int>(seconds) / 60, std::fmod(seconds, 60));
    return text;
}

std::string joined(const std::vector<std::string>& parts, const char* by) {
    std::string all;
    for (const std::string& part : parts) all += (all.empty() ? "" : by) + part;
    return all;
}

}  // namespace

Story::Story(const BattleSetup& setup, bool colours)
    : setup_(setup), battle_(setup), colours_(colours), armies_(battle_.armies()), units_(battle_.units()) {
    deeds_.resize(armies_.size());
}

std::string Story::tell() {
    lineups();
    battle_.start();
    double nextBalance = 3;
    while (!battle_.outcome()) {
        for (const Event& event : battle_.takeEvents()) hear(event);
        if (battle_.now() >= nextBalance) {
            closeMoment();
            tellFallen();
            balance();
            nextBalance += battle_.now() < 30 ? 3 : 10;
        }
        battle_.advance(0.05);
    }
    for (const Event& event : battle_.takeEvents()) hear(event);
    closeMoment();
    tellFallen();
    ending();
    return text_;
}

void Story::lineups() {
    text_ += "\n  " + paint("【" + sideName(Side::Left) + "】", kBlue) + " 对 " +
             paint("【" + sideName(Side::Right) + "】", kRed) + "\n\n";
    for (const ArmyState& each : armies_) {
        static constexpr const char* columns[] = {"前军", "中军", "后军"};
        static constexpr const char* rows[] = {"上路", "中路", "下路"};
        const Entry& entry = *each.entry;
        text_ += "  " + paint(each.side == Side::Left ? "◆ " : "◇ ", colourOf(each.side)) +
                 columns[entry.column() - 1] + "·" + rows[entry.row() - 1] + "  " + name(each.first) + "（" +
                 std::string(kindName(entry.hero.kind)) + "）";
        if (each.count > 1) text_ += "，率" + name(each.first + 1) + std::to_string(each.count - 1) + "人";
        text_ += "\n";
    }
    if (armies_.empty()) text_ += "  原野空旷，双方都没有军队。\n";
    text_ += "\n";
}

void Story::hear(const Event& event) {
    if (event.at != at_) closeMoment();
    at_ = event.at;
    switch (event.kind) {
        case Event::Blood:
            return hearBlood(event);
        case Event::Text:
            return hearText(event);
        case Event::Died:
            return hearDeath(event);
        case Event::CastBegin:
            if (armies_.size() <= kFewArmies)
                opening_.push_back(
                    name(event.unit) +
                    pick({"凝神聚气，周身光芒大作……", "怒喝一声，蓄势待发……", "兵刃嗡鸣，绝招将出……"}));
            break;
        case Event::CastCancel:
            if (!armyFell_) end_.push_back(name(event.unit) + "的绝招终究未能使出。");
            break;
        case Event::MarkerOn:
            if (unit(event.unit).hero) say(name(event.unit), markerPhrase(event.marker));
            break;
        case Event::ArmyFell:
            armyFell_ = true;
            end_.push_back(paint(
                leader(event.id) + "一军" + pick({"全军覆没！", "溃不成军，再无一人站立！", "旗倒人亡！"}), kGold));
            break;
        default:
            break;
    }
}

void Story::hearBlood(const Event& event) {
    const UnitState& victim = unit(event.unit);
    Deed& suffered = deeds_[static_cast<std::size_t>(victim.army)];
    (event.value > 0 ? suffered.healed : suffered.taken) += std::abs(event.value);
    if (event.other < 0) return;

    const ArmyId attacker = unit(event.other).army;
    if (event.value < 0) deeds_[static_cast<std::size_t>(attacker)].dealt -= event.value;
    if (event.value < 0 && met_.insert(attacker).second)
        opening_.push_back(
            leader(attacker) + std::string(meetingPhrase(army(attacker).entry->hero.kind)) + leader(victim.army) +
            "阵中。");

    auto strike = std::ranges::find_if(
        strikes_, [&](const Strike& known) { return known.by == event.other && known.skill == event.id; });
    if (strike == strikes_.end()) strike = strikes_.insert(strikes_.end(), {.by = event.other, .skill = event.id});
    auto wound = std::ranges::find(strike->wounds, name(event.unit), &Wound::whose);
    if (wound == strike->wounds.end()) wound = strike->wounds.insert(strike->wounds.end(), {.whose = name(event.unit)});
    wound->blood += event.value;
    wound->share = victim.hero && victim.maxBlood > 0 ? -wound->blood / victim.maxBlood : 0;
    ++wound->victims;
}

void Story::hearText(const Event& event) {
    if (event.name == "crit")
        criticals_.insert(event.unit);
    else
        say(fullName(event.unit), textPhrase(event.name));
}

void Story::hearDeath(const Event& event) {
    const UnitState& dead = unit(event.unit);
    const ArmyId by = event.other < 0 ? -1 : unit(event.other).army;
    if (by >= 0) ++deeds_[static_cast<std::size_t>(by)].felled;
    if (!dead.hero) {
        ++fallen_[{by, dead.army}];
        return;
    }
    const std::string end = name(event.unit) + std::string(deathPhrase(army(dead.army).entry->hero.kind, phrases_++));
    end_.push_back(paint(
        event.other < 0 ? name(event.unit) + "伤重不支，轰然倒下。"
                        : fullName(event.other) + pick({"最后一击，", "觑得破绽，", "奋力一搏，"}) + end,
        kGold));
}

// The same thing is told once for all whom it befalls at a moment, and not again for a while.
void Story::say(const std::string& who, std::string_view phrase) {
    if (phrase.empty()) return;
    auto saying = std::ranges::find(sayings_, phrase, &Saying::phrase);
    if (saying != sayings_.end() && std::ranges::find(saying->who, who) != saying->who.end()) return;
    double& last = said_.try_emplace(who + std::string(phrase), -kBeforeSaidAgain).first->second;
    if (at_ - last < kBeforeSaidAgain) return;
    last = at_;
    if (saying == sayings_.end()) saying = sayings_.insert(sayings_.end(), {std::string(phrase), {}});
    saying->who.push_back(who);
}

void Story::closeMoment() {
    for (const std::string& text : std::exchange(opening_, {})) line(text, kGrey);
    for (const Strike& strike : std::exchange(strikes_, {})) tellStrike(strike);
    for (const Saying& saying : std::exchange(sayings_, {})) line(joined(saying.who, "、") + saying.phrase + "。");
    if (std::exchange(armyFell_, false)) tellFallen();
    for (const std::string& text : std::exchange(end_, {})) line(text);
    criticals_.clear();
}

// Plain blows are only counted; great attacks and heavy critical hits are worth a line.
void Story::tellStrike(const Strike& strike) {
    const bool critical = criticals_.contains(strike.by);
    const bool heavy = std::ranges::any_of(strike.wounds, [](const Wound& w) { return w.share >= kHeavyWound; });
    if (strike.skill == 0 && !(critical && heavy && unit(strike.by).hero)) return;
    std::vector<std::string> wounds;
    for (const Wound& wound : strike.wounds)
        wounds.push_back(
            wound.whose + (wound.victims > 1 ? std::to_string(wound.victims) + "人" : "") +
            (wound.blood < 0 ? "失血" : "回血") + amount(wound.blood));
    const std::string skill =
        strike.skill == 0 ? "" : pick({"使出", "祭出", "打出"}) + "【" + skillName(strike.skill) + "】！";
    line(
        name(strike.by) + skill + (critical ? "会心一击！" : "") + joined(wounds, "，") + "。",
        strike.skill == 0 ? "" : colourOf(army(unit(strike.by).army).side));
}

void Story::tellFallen() {
    std::map<ArmyId, std::vector<std::string>> felled;
    for (const auto& [armies, count] : std::exchange(fallen_, {}))
        felled[armies.first].push_back(
            leader(armies.second) + "的" + name(army(armies.second).first + 1) + std::to_string(count) + "人");
    for (const auto& [by, whom] : felled)
        line(
            by < 0 ? joined(whom, "、") + "伤重倒下。"
                   : leader(by) + "所部" + pick({"越战越勇，", "步步紧逼，", "杀开血路，"}) + "放倒" +
                         joined(whom, "、") + "。");
}

void Story::balance() {
    if (!std::exchange(newsSinceBalance_, false)) return;
    const auto bar = [&](Side side) {
        const int full = static_cast<int>(battle_.bloodShare(side) / 5);
        std::string text;
        for (int i = 0; i < 20; ++i) text += i < full ? "█" : "░";
        return paint(text, colourOf(side)) + " " + amount(battle_.bloodShare(side)) + "%";
    };
    text_ += "          " + bar(Side::Left) + "   " + bar(Side::Right) + "\n";
}

void Story::ending() {
    const Outcome& outcome = *battle_.outcome();
    balance();
    text_ += "\n  ";
    if (outcome.end == Outcome::TimeOut)
        text_ += paint("鸣金收兵。时限已到，未能取胜。", kRed);
    else if (outcome.end == Outcome::Won)
        text_ += paint(
            sideName(Side::Left) + "得胜！  ★" + (outcome.star >= 2 ? "★" : "☆") + (outcome.star >= 3 ? "★" : "☆"),
            kGold);
    else
        text_ += paint(sideName(Side::Right) + "得胜，" + sideName(Side::Left) + "败退。", kRed);
    text_ += "  历时 " + clockText(at_) + "\n\n";

    const std::vector<UnitState>& now = battle_.units();
    for (std::size_t i = 0; i < armies_.size(); ++i) {
        const ArmyState& each = armies_[i];
        const auto first = now.begin() + each.first;
        const auto standing = std::count_if(first, first + each.count, [](const UnitState& u) { return u.alive; });
        text_ += "  " + paint(each.side == Side::Left ? "◆ " : "◇ ", colourOf(each.side)) +
                 leader(static_cast<ArmyId>(i)) + "军  余" + std::to_string(standing) + "/" +
                 std::to_string(each.count) + "人，杀敌" + std::to_string(deeds_[i].felled) + "，伤敌" +
                 amount(deeds_[i].dealt) + "，失血" + amount(deeds_[i].taken) +
                 (deeds_[i].healed > 0 ? "，回血" + amount(deeds_[i].healed) : "") + "\n";
    }
}

void Story::line(const std::string& text, const char* colour) {
    newsSinceBalance_ = true;
    text_ += "  " + paint(clockText(at_), kGrey) + "  " + paint(text, colour) + "\n";
}

const UnitState& Story::unit(UnitId id) const { return units_[static_cast<std::size_t>(id)]; }
const ArmyState& Story::army(ArmyId id) const { return armies_[static_cast<std::size_t>(id)]; }

std::string Story::name(UnitId id) const { return unit(id).record->name.empty() ? "无名" : unit(id).record->name; }
std::string Story::fullName(UnitId id) const {
    return unit(id).hero ? name(id) : leader(unit(id).army) + "麾下" + name(id);
}
std::string Story::leader(ArmyId id) const { return name(army(id).first); }

std::string Story::sideName(Side side) const {
    const std::string& own = side == Side::Left ? setup_.record->info.name_l : setup_.record->info.name_r;
    return !own.empty() ? own : side == Side::Left ? "我方" : "敌方";
}

const char* Story::colourOf(Side side) const { return side == Side::Left ? kBlue : kRed; }

std::string Story::paint(const std::string& text, const char* colour) const {
    return colours_ && *colour ? colour + text + "\033[0m" : text;
}

std::string Story::pick(std::initializer_list<const char*> phrases) {
    return *(phrases.begin() + phrases_++ % static_cast<int>(phrases.size()));
}

}  // namespace qv
