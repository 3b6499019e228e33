#include "practice/fight/Story.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>

#include "practice/fight/SkillNames.h"

namespace qv {

using namespace fight;

namespace {

constexpr const char* kBlue = "\033[36m";
constexpr const char* kRed = "\033[31m";
constexpr const char* kGold = "\033[33;1m";
constexpr const char* kGrey = "\033[90m";

std::string amount(double blood) { return std::to_string(static_cast<long long>(std::llround(std::abs(blood)))); }

const char* kindName(Kind kind) {
    static constexpr const char* names[] = {"散兵", "步军", "弓军", "骑军", "法军"};
    return names[static_cast<int>(kind)];
}

std::string clockText(double seconds) {
    char text[16];
    std::snprintf(text, sizeof text, "%02d:%04.1f", static_cast<int>(seconds) / 60, std::fmod(seconds, 60));
    return text;
}

// What a buffer text says in a story; only what a listener would want to hear.
const char* phraseOf(std::string_view text) {
    static constexpr std::pair<std::string_view, const char*> phrases[] = {
        {"trap", "虽闪过一击，仍踏中陷阱"},
        {"dfight", "背水一战，战意暴涨"},
        {"recovery", "士气大振，伤口渐愈"},
        {"crazy", "血战至狂，双目赤红"},
        {"bloodthirsty", "嗅到血气，愈战愈勇"},
        {"clife", "命悬一线，竟又站稳"},
        {"light", "在圣光中重新站起"},
        {"invinaura", "光环护体，伤害尽数弹回"},
        {"thornshield", "竖起荆棘之盾"},
        {"rlife", "得友军相助，回复元气"},
        {"suckblood", "吸取敌血"},
        {"scure", "运功疗伤"},
        {"deadall", "被一股死气笼罩"},
        {"gpunish", "遭天罚波及"},
        {"butcher", "杀气更盛"},
        {"chains", "以锁链牵制敌军"},
        {"atk_1", "攻势高涨"},
        {"defence_1", "阵脚更稳"},
        {"attackspeed_1", "出手如风"},
        {"pblood", "体魄强健"},
        {"clear", "驱散一切异状"},
        {"clearpf", "毒火尽消"},
        {"cleardi", "神志清明，寒冰尽解"},
        {"clearsp", "挣脱封印"},
        {"avdizzy", "定力过人，不为所晕"},
        {"avpoison", "百毒不侵"},
        {"avfire", "烈火不侵"},
    };
    const auto found = std::ranges::find(phrases, text, [](const auto& phrase) { return phrase.first; });
    return found == std::end(phrases) ? nullptr : found->second;
}

const char* markerPhrase(Marker marker) {
    switch (marker) {
        case Marker::Poison:
            return "身中剧毒";
        case Marker::Fire:
            return "烈火焚身";
        case Marker::Paralysis:
            return "浑身麻痹，举不起兵器";
        case Marker::Seal:
            return "气脉被封，使不出绝招";
        case Marker::Ice:
            return "双脚冻结，寸步难行";
        case Marker::Dizzy:
            return "头晕目眩，动弹不得";
        case Marker::Invinshield:
        case Marker::Invinshield2:
            return "金光罩体，刀枪不入";
        case Marker::Nodie:
        case Marker::Nodie2:
            return "立下死战之誓，一时不倒";
        case Marker::Strong:
        case Marker::Strong2:
            return "力贯双臂，招招全力";
        case Marker::Thickskin:
            return "披上厚甲";
        default:
            return nullptr;
    }
}

}  // namespace

Story::Story(const BattleSetup& setup, bool colours) : setup_(setup), battle_(setup), colours_(colours) {
    armies_ = battle_.armies();
    units_ = battle_.units();
    deeds_.resize(armies_.size());
}

std::string Story::tell() {
    lineups();
    battle_.start();
    double nextBalance = 3;
    while (!battle_.outcome()) {
        for (const Event& event : battle_.takeEvents()) hear(event);
        if (battle_.now() >= nextBalance) {
            finishStrike();
            finishFallen();
            balance();
            nextBalance += battle_.now() < 30 ? 3 : 10;
        }
        battle_.advance(0.05);
    }
    for (const Event& event : battle_.takeEvents()) hear(event);
    finishStrike();
    finishFallen();
    ending();
    return text_;
}

void Story::lineups() {
    const Info& info = setup_.record->info;
    const std::string left = info.name_l.empty() ? "我方" : info.name_l;
    const std::string right = info.name_r.empty() ? "敌方" : info.name_r;
    text_ += "\n  " + paint("【" + left + "】", kBlue) + " 对 " + paint("【" + right + "】", kRed) + "\n\n";
    for (const ArmyState& army : armies_) {
        static constexpr const char* columns[] = {"前军", "中军", "后军"};
        static constexpr const char* rows[] = {"上路", "中路", "下路"};
        const Entry& entry = *army.entry;
        std::string text = std::string(columns[entry.column() - 1]) + "·" + rows[entry.row() - 1] + "  " +
                           entry.hero.name + "（" + kindName(entry.hero.kind) + "）";
        if (army.count > 1) text += "，率" + entry.army->name + std::to_string(army.count - 1) + "人";
        text_ +=
            "  " + paint(army.side == Side::Left ? "◆ " : "◇ ", army.side == Side::Left ? kBlue : kRed) + text + "\n";
    }
    if (armies_.empty()) text_ += "  原野空旷，双方都没有军队。\n";
    text_ += "\n";
}

void Story::hear(const Event& event) {
    if (strike_.by >= 0 && event.at != strike_.at) finishStrike();
    at_ = event.at;
    switch (event.kind) {
        case Event::Blood:
            return hearBlood(event);
        case Event::Text:
            return hearText(event);
        case Event::Died:
            return hearDeath(event);
        case Event::CastBegin:
            line(name(event.unit) + pick({"凝神聚气，周身光芒大作……", "怒喝一声，蓄势待发……", "兵刃嗡鸣，绝招将出……"}),
                 kGrey);
            break;
        case Event::CastCancel:
            line(name(event.unit) + "绝招未成，已然倒下。");
            break;
        case Event::MarkerOn:
            if (const char* phrase = markerPhrase(event.marker);
                phrase && units_[static_cast<std::size_t>(event.unit)].hero) {
                finishStrike();
                line(name(event.unit) + phrase + "。");
            }
            break;
        case Event::ArmyFell:
            finishStrike();
            finishFallen();
            line(leader(event.id) + "一军" + pick({"全军覆没！", "溃不成军，再无一人站立！", "旗倒人亡！"}), kGold);
            break;
        default:
            break;
    }
}

void Story::hearBlood(const Event& event) {
    const auto army = static_cast<std::size_t>(units_[static_cast<std::size_t>(event.unit)].army);
    if (event.value > 0) {
        deeds_[army].healed += event.value;
        return;
    }
    deeds_[army].taken -= event.value;
    if (event.other < 0) return;
    deeds_[static_cast<std::size_t>(units_[static_cast<std::size_t>(event.other)].army)].dealt -= event.value;
    if (!met_[units_[static_cast<std::size_t>(event.other)].army]) {
        met_[units_[static_cast<std::size_t>(event.other)].army] = true;
        const Kind kind =
            armies_[static_cast<std::size_t>(units_[static_cast<std::size_t>(event.other)].army)].entry->hero.kind;
        const std::string foe = leader(static_cast<ArmyId>(army));
        const std::string us = leader(units_[static_cast<std::size_t>(event.other)].army);
        line(kind == Kind::Archers   ? us + "一声令下，箭雨扑向" + foe + "军中。"
             : kind == Kind::Mages   ? us + "吟唱声起，法术光芒落入" + foe + "阵中。"
             : kind == Kind::Cavalry ? us + "率骑军撞入" + foe + "阵中，马嘶人喊。"
                                     : us + "率部与" + foe + "短兵相接，杀声四起。");
    }
    if (strike_.by >= 0 && (strike_.by != event.other || strike_.skill != event.id)) finishStrike();
    strike_.at = event.at;
    strike_.by = event.other;
    strike_.skill = event.id;
    strike_.blood[name(event.unit)] -= event.value;
}

void Story::hearText(const Event& event) {
    if (event.name == "crit") {
        strike_.critical = true;
        return;
    }
    const char* phrase = phraseOf(event.name);
    if (!phrase) return;
    // The soldiers of an army say the same thing together.
    const UnitState& unit = units_[static_cast<std::size_t>(event.unit)];
    const UnitId speaker = unit.hero ? event.unit : armies_[static_cast<std::size_t>(unit.army)].first + 1;
    double& last = shown_.try_emplace({speaker, std::string(event.name)}, -10).first->second;
    if (event.at - last > 2) line(leader(unit.army) + (unit.hero ? "" : "麾下" + name(event.unit)) + phrase + "。");
    last = event.at;
}

void Story::hearDeath(const Event& event) {
    const UnitState& unit = units_[static_cast<std::size_t>(event.unit)];
    const ArmyId by = event.other < 0 ? -1 : units_[static_cast<std::size_t>(event.other)].army;
    if (by >= 0) ++deeds_[static_cast<std::size_t>(by)].felled;
    if (!unit.hero) {
        ++fallen_[{by, unit.army}];
        return;
    }
    finishStrike();
    const std::string fallen = name(event.unit);
    line(event.other < 0 ? fallen + "伤重不支，轰然倒下。"
                         : name(event.other) + pick({"最后一击，", "觑得破绽，", "奋力一搏，"}) + fallen +
                               pick({"从马上跌落，再没有起来！", "踉跄数步，倒在阵前！", "长叹一声，气绝当场！"}),
         kGold);
}

// Plain blows are only counted; great skills and critical hits are worth a sentence.
void Story::finishStrike() {
    const Strike strike = std::exchange(strike_, {});
    if (strike.by < 0 || (strike.skill == 0 && !strike.critical)) return;
    std::string victims;
    for (const auto& [victim, blood] : strike.blood)
        victims += (victims.empty() ? "" : "，") + victim + "失血" + amount(blood);
    const std::string hit = strike.critical ? "会心一击！" : "";
    if (strike.skill != 0)
        line(name(strike.by) + pick({"使出", "祭出", "打出"}) + "【" + skillName(strike.skill) + "】！" + hit +
                 victims + "。",
             sideOf(strike.by) == Side::Left ? kBlue : kRed);
    else if (units_[static_cast<std::size_t>(strike.by)].hero)
        line(name(strike.by) + hit + victims + "。");
}

void Story::finishFallen() {
    for (const auto& [armies, count] : std::exchange(fallen_, {})) {
        const std::string soldiers = armies_[static_cast<std::size_t>(armies.second)].entry->army->name;
        const std::string who = leader(armies.second) + "的" + soldiers + "倒下" + std::to_string(count) + "人";
        line(armies.first < 0
                 ? who + "。"
                 : leader(armies.first) + "所部" + pick({"越战越勇，", "步步紧逼，", "杀开血路，"}) + who + "。");
    }
}

void Story::balance() {
    const auto bar = [&](Side side) {
        const int full = static_cast<int>(battle_.bloodShare(side) / 5);
        std::string text;
        for (int i = 0; i < 20; ++i) text += i < full ? "█" : "░";
        return paint(text, side == Side::Left ? kBlue : kRed) + " " + amount(battle_.bloodShare(side)) + "%";
    };
    text_ += "          " + bar(Side::Left) + "   " + bar(Side::Right) + "\n";
}

void Story::ending() {
    const Outcome& outcome = *battle_.outcome();
    const Info& info = setup_.record->info;
    balance();
    text_ += "\n  ";
    if (outcome.end == Outcome::TimeOut)
        text_ += paint("鸣金收兵。时限已到，未能取胜。", kRed);
    else if (outcome.end == Outcome::Won)
        text_ += paint((info.name_l.empty() ? "我方" : info.name_l) + "得胜！", kGold) + "  " +
                 paint(std::string(outcome.star >= 1 ? "★" : "☆") + (outcome.star >= 2 ? "★" : "☆") +
                           (outcome.star >= 3 ? "★" : "☆"),
                       kGold);
    else
        text_ += paint((info.name_r.empty() ? "敌方" : info.name_r) + "得胜，我军败退。", kRed);
    text_ += "  历时 " + clockText(at_) + "\n\n";

    const std::vector<UnitState>& now = battle_.units();
    for (std::size_t i = 0; i < armies_.size(); ++i) {
        int standing = 0;
        for (UnitId u = armies_[i].first; u < armies_[i].first + armies_[i].count; ++u)
            standing += now[static_cast<std::size_t>(u)].alive;
        text_ += "  " +
                 paint(armies_[i].side == Side::Left ? "◆ " : "◇ ", armies_[i].side == Side::Left ? kBlue : kRed) +
                 leader(static_cast<ArmyId>(i)) + "军  余" + std::to_string(standing) + "/" +
                 std::to_string(armies_[i].count) + "人，杀敌" + std::to_string(deeds_[i].felled) + "，伤敌" +
                 amount(deeds_[i].dealt) + "，失血" + amount(deeds_[i].taken) +
                 (deeds_[i].healed > 0 ? "，回血" + amount(deeds_[i].healed) : "") + "\n";
    }
}

void Story::line(const std::string& text, const char* colour) {
    text_ += "  " + paint(clockText(at_), kGrey) + "  " + paint(text, colour) + "\n";
}

std::string Story::name(UnitId id) const {
    const std::string& own = units_[static_cast<std::size_t>(id)].record->name;
    return own.empty() ? "无名" : own;
}

std::string Story::leader(ArmyId id) const { return name(armies_[static_cast<std::size_t>(id)].first); }

Side Story::sideOf(UnitId id) const {
    return armies_[static_cast<std::size_t>(units_[static_cast<std::size_t>(id)].army)].side;
}

std::string Story::paint(const std::string& text, const char* colour) const {
    return colours_ && *colour ? colour + text + "\033[0m" : text;
}

std::string Story::pick(std::initializer_list<const char*> phrases) {
    return *(phrases.begin() + static_cast<std::ptrdiff_t>(phrases_++ % phrases.size()));
}

}  // namespace qv
