/*
 * Turns what happens in a battle into short Chinese phrases for a story. Texts and markers are
 * looked up by key in two constant tables through one shared search, while phrases for a kind of
 * troops are picked by its enum value. Nothing here changes at run time, and the views returned
 * point to string literals, so callers may keep them.
 */
#include "practice/fight/Phrases.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <utility>

namespace qv {

using namespace fight;

namespace {

constexpr std::pair<std::string_view, std::string_view> kTexts[] = {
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
    {"suckblood", "吸取敌血，气色转红"},
    {"scure", "运功疗伤"},
    {"deadall", "被一股死气笼罩"},
    {"gpunish", "遭天罚波及"},
    {"butcher", "破军得胜，杀气更盛"},
    {"chains", "以锁链牵制敌军"},
    {"atk_1", "攻势高涨"},
    {"defence_1", "阵脚更稳"},
    {"attackspeed_1", "出手如风"},
    {"pblood", "体魄强健"},
    {"physique", "筋骨强健，伤口易愈"},
    {"alone", "以寡敌众，毫无惧色"},
    {"clear", "驱散一切异状"},
    {"clearpf", "毒火尽消"},
    {"cleardi", "神志清明，寒冰尽解"},
    {"clearsp", "挣脱封印"},
    {"avdizzy", "定力过人，不为所晕"},
    {"avice", "身怀暖玉，寒冰不侵"},
    {"avpoison", "百毒不侵"},
    {"avfire", "烈火不侵"},
};

// Paired markers such as Strong and Strong2 each need a row of their own, even with the same
// phrase.
constexpr std::pair<Marker, std::string_view> kMarkers[] = {
    {Marker::Poison, "身中剧毒"},
    {Marker::Fire, "烈火焚身"},
    {Marker::Paralysis, "浑身麻痹，举不起兵器"},
    {Marker::Seal, "气脉被封，使不出绝招"},
    {Marker::Ice, "双脚冻结，寸步难行"},
    {Marker::Dizzy, "头晕目眩，动弹不得"},
    {Marker::Invinshield, "金光罩体，刀枪不入"},
    {Marker::Invinshield2, "金光罩体，刀枪不入"},
    {Marker::Nodie, "立下死战之誓，一时不倒"},
    {Marker::Nodie2, "立下死战之誓，一时不倒"},
    {Marker::Strong, "力贯双臂，招招全力"},
    {Marker::Strong2, "力贯双臂，招招全力"},
    {Marker::Satk, "气势如虹，攻势大涨"},
    {Marker::Satk2, "气势如虹，攻势大涨"},
    {Marker::Puncture, "护甲被刺穿"},
};

// N is deduced from the table, so rows can be added freely. The search goes from the top, so of
// two rows with one key the first wins.
template <class Key, std::size_t N>
std::string_view find(const std::pair<Key, std::string_view> (&phrases)[N], Key key) {
    const auto found = std::ranges::find(phrases, key, [](const auto& phrase) { return phrase.first; });
    return found == std::end(phrases) ? std::string_view() : found->second;
}

}  // namespace

std::string_view kindName(Kind kind) {
    constexpr std::array<std::string_view, 5> names{"散兵", "步军", "弓军", "骑军", "法军"};
    // The names must stand in the order of Kind, whose values have to lie between 0 and 4, as the
    // index is not checked.
    return names[static_cast<std::size_t>(kind)];
}

std::string_view textPhrase(std::string_view text) { return find(kTexts, text); }

std::string_view markerPhrase(Marker marker) { return find(kMarkers, marker); }

std::string_view meetingPhrase(Kind kind) {
    constexpr std::array<std::string_view, 5> phrases{
        "扑向", "率部短兵相接，杀入", "一声令下，箭雨落向", "率骑军疾驰，撞入", "吟唱声起，法术光芒落入"};
    return phrases[static_cast<std::size_t>(kind)];
}

std::string_view deathPhrase(Kind kind, int n) {
    constexpr std::array<std::string_view, 3> riders{
        "坠下马来，再没有起来！", "连人带马轰然倒地！", "从马上跌落，气绝当场！"};
    constexpr std::array<std::string_view, 3> others{
        "踉跄数步，倒在阵前！", "长叹一声，气绝当场！", "兵刃脱手，颓然倒下！"};
    // The remainder lets n be any count: 4 gives the second phrase. The cast comes before it, so a
    // negative n also ends up between 0 and 2.
    return (kind == Kind::Cavalry ? riders : others)[static_cast<std::size_t>(n) % 3];
}

}  // namespace qv
