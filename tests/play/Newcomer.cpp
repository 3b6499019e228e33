#include "play/Newcomer.h"

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <vector>

#include "app/controller/lineup/FormationView.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "engine/Stage.h"
#include "play/OnScreen.h"

namespace qv {
namespace {

constexpr double kLooks = 1;  // seconds before he touches anything again

// Where no hand points, the place itself says what it is for.
constexpr std::pair<const char*, const char*> kWhatOneDoes[] = {
    {"btn_bz_bc", "btn_bz_bc"},      // saves a line-up
    {"需要的材料", "btn_bz_1.png"},  // for a star
    {"快速选择", "快速选择"},        // of generals
    {"全部清除", "出 征"},
    {"升级中", "btn_close"},
    {"比现有", "锻 造"},  // what the smith shows him
    {"可锻造", "card_3_"},
    {"研究等级", "研 究"},
    {"升级条件", "前往"},  // what a building still lacks
    {"材不足", "btn_close"},
    {"资源不足", "btn_close"},
    {"升级条件", "升 级"},
    {"btn_jz_11", "btn_jz_11"},  // the infirmary's door
    {"btn_jz_0", "btn_jz_0"},    // to a higher level
    {"病床都空着", "btn_close"},
    {"正在治疗", "btn_close"},
    {"00:00", "btn_y_2.png"},  // all of them
    {"立即治疗", "治 疗"},
    {"医疗所", "card_role_shadow"},  // the wounded
    {"一键上兵", "战 斗"},
    {"剩余挑战次数", "挑 战"},
    {"守军战力", "攻 击"},
    {"立即加入公会", "立即加入公会"},
    {"公会名称或简称", "btn_y_2"},  // one that takes anybody
    {"副本奖励", "领取"},           // for stars
};

std::vector<Found> look(std::string_view what, Reach reach = Reach::Visible) {
    return findOnScreen(Stage::get(), what, reach);
}

// The place in a cover that can be touched, unless a window lies over it.
const Node* pointedAt(const Node& node) {
    if (!node.visible() || node.asleep() || node.removed()) return nullptr;
    if (const auto* page = dynamic_cast<const PageCtrl*>(&node); page && page != gqvLayerManager().topLayer())
        return nullptr;
    if (const Node* cover = node.child("cover_layer_name"); cover && cover->shown())
        if (const Node* hole = cover->child("hole"); hole && hole->visible()) return hole;
    for (const auto& child : node.children())
        if (const Node* pointed = pointedAt(*child)) return pointed;
    return nullptr;
}

const Node* within(const Node& node, std::string_view picture) {
    if (!node.visible() || node.asleep() || node.removed()) return nullptr;
    if (node.content().find(picture) != std::string_view::npos) return &node;
    for (const auto& child : node.children())
        if (const Node* found = within(*child, picture)) return found;
    return nullptr;
}

bool sees(std::string_view what) { return !look(what).empty(); }
bool canTap(std::string_view what) { return !look(what, Reach::Touchable).empty(); }

// A button with a red dot, also one beside which a hand points at another.
std::optional<Vec2> dotted(std::string_view wanted) {
    for (const Found& button : look(wanted))
        for (const Found& dot : look("pa_redpoint"))
            if ((dot.middle - button.middle).length() < 120) return button.middle;
    return {};
}

Found nearest(std::string_view wanted, Vec2 place) {
    const auto distance = [&](const Found& one) { return (one.middle - place).length(); };
    return std::ranges::min(look(wanted, Reach::Touchable), {}, distance);
}

// "上排前列" and its like: the cells of a line-up.
std::pair<int, int> placesIn(std::string_view text) {
    constexpr std::string_view kRows[] = {"上排", "中排", "下排"}, kColumns[] = {"前列", "中列", "后列"};
    std::vector<std::pair<std::size_t, int>> found;
    for (int cell = 0; cell < 9; ++cell) {
        const std::string place = std::string(kRows[cell % 3]).append(kColumns[cell / 3]);
        if (const std::size_t at = text.find(place); at != std::string_view::npos) found.emplace_back(at, cell + 1);
    }
    return found.size() == 2 ? std::pair{found[0].second, found[1].second} : std::pair{0, 0};
}

const FormationView* formation(const Node& node) {
    if (const auto* view = dynamic_cast<const FormationView*>(&node)) return view;
    for (const auto& child : node.children())
        if (const FormationView* view = formation(*child)) return view;
    return nullptr;
}

}  // namespace

void followHand(Player& player, int touches) {
    for (int i = 0; i < touches; ++i) {
        player.wait(kLooks);
        const Node* pointed = pointedAt(Stage::get().root());
        if (!pointed) throw std::runtime_error("No hand points anywhere. The screen shows: " + player.screen());
        player.tap(pointed->screenBox().middle());
        player.wait(kLooks);
    }
}

std::string Newcomer::goOn() {
    if (steps_.size() > 30) steps_.pop_front();
    return steps_.emplace_back(next());
}

std::string Newcomer::lately() const {
    std::string story;
    for (const std::string& step : steps_) story += step + "; ";
    return story;
}

std::string Newcomer::next() {
    if (const std::string done = heed(); !done.empty()) return done;
    if (const std::string done = useThePlace(); !done.empty()) return done;
    return findHisWay();
}

// What the game asks of him; empty: nothing.
std::string Newcomer::heed() {
    if (sees("网络连接错误")) return hunted_ = false, tapOn("确定", "asks once more");
    if (canTap("btn_fight_jx")) return tapOn("btn_fight_jx", "goes on");
    const std::optional<Vec2> men = dotted("一键上兵");  // the tutorial may not let him
    if (!std::exchange(triedMen_, men.has_value()) && men) return tap(*men, "fills the ranks");
    if (sees("英雄考试") && canTap("btn_y_1")) return tapOn("btn_y_1", "answers the examiner");
    if (const Node* pointed = pointedAt(Stage::get().root()))
        return tap(pointed->screenBox().middle(), "follows the hand");
    if (sees("任意处继续") || sees("text_gxhd") || sees("upgrade_text") || sees("goontext") || sees("msg_guide") ||
        sees("word_tg") || (sees("btn_nextpage") && sees("btn_bag_zt")))
        return tap({568, 40}, "reads on");
    if (sees("ico_zhan_0") && canTap("toguild")) {
        const Node* plate = within(Stage::get().root(), "toguild")->parent();
        const std::string name(within(*plate, "buiding_name")->content());
        return tapOn("1" + name.substr(name.rfind('_')), "goes there");
    }
    if (sees("toguild") && drag()) return "drags";
    if (sees("拖一位英雄到")) {
        // Mostly the last of the names below is that of somebody who still waits; else it is another one.
        constexpr const char* kStep = "lines a hero up";
        std::vector<Found> names = look("");
        std::erase_if(names, [](const Found& one) { return !one.isText || one.middle.y > 40; });
        const auto tries = static_cast<std::size_t>(std::ranges::count(steps_, kStep));
        const Found& name = names.at(names.size() - 1 - tries % names.size());
        const FormationView& board = *formation(Stage::get().root());
        int place = 1;
        while (board.cell(place).kind() != CellKind::Free) ++place;
        player_.drag(name.middle + Vec2{0, 60}, board.cell(place).screenBox().middle());
        return kStep;
    }
    return {};
}

// What it is there for.
std::string Newcomer::useThePlace() {
    if (counsel_.first > 0 && canTap("一键上兵") && canTap("战 斗")) return exchange();
    if (sees("升级条件") && (sees("材不足") || sees("资源不足"))) player_.wait(60);  // for his fields
    if (justDid("taps 战 斗") && canTap("战 斗")) player_.wait(3);                   // the answer may be late
    if (justDid("taps 战 斗") && canTap("战 斗")) player_.wait(3600);                // his men are tired
    constexpr int kBoring = 6;                                                       // of the last thirty steps
    for (const auto& [place, wish] : kWhatOneDoes)
        if (const std::string step = std::string("taps ") + wish;
            sees(place) && canTap(wish) && !justDid(step) && std::ranges::count(steps_, step) < kBoring)
            return tapOn(wish, step);
    return {};
}

std::string Newcomer::findHisWay() {
    if (sees("btn_fight_jx")) return tapOn("btn_fight_jx", "goes on");  // his result has not arrived
    if (sees("btn_bag_zt") && !sees("t_win") && !sees("t_lose")) return player_.wait(7.3), "watches the battle";
    if (defeat_ == Defeat::Learns && sees("t_lose") && sees("对调")) counsel_ = placesIn(look("对调").front().content);
    const bool isOutside = sees("world/home_bbtn_0");
    if ((isOutside || sees("ico_zhan_0")) && canTap("领取")) return tapOn("领取", "takes his award");
    for (const char* game : {"zp_4", "投掷"})  // the wheel, the dice: once will do
        if (canTap(game)) return justDid("plays") ? tapOn("btn_back", "goes back") : tapOn(game, "plays");
    if (canTap("免费")) return tapOn("免费", "ends the work for nothing");
    if (sees("ico_zhan_0") && canTap("前往")) return tapOn("前往", "asks his task for the way");
    const Vec2 middle{Stage::get().view().w / 2, Stage::get().view().h / 2};
    if (isOutside && canTap("card_role_shadow") && !std::exchange(hunted_, true))
        return tap(nearest("card_role_shadow", middle).middle + Vec2{0, 20}, "finds a beast outside his walls");
    for (const char* way : {"btn_close", "btn_back"})
        if (canTap(way)) return tapOn(way, "goes back");
    return tap({568, 40}, "taps anywhere");
}

bool Newcomer::justDid(const std::string& step) const { return !steps_.empty() && steps_.back() == step; }

std::string Newcomer::tap(Vec2 at, std::string what) {
    player_.tap(at);
    player_.wait(kLooks);
    return what + " at " + std::to_string(static_cast<int>(at.x)) + "," + std::to_string(static_cast<int>(at.y));
}

std::string Newcomer::tapOn(std::string_view what, std::string how) {
    player_.tap(what);
    player_.wait(kLooks);
    return how;
}

std::string Newcomer::exchange() {
    const auto [one, other] = std::exchange(counsel_, {});
    const FormationView& board = *formation(Stage::get().root());
    player_.drag(board.cell(one).screenBox().middle(), board.cell(other).screenBox().middle());
    player_.wait(kLooks);
    return "lets two heroes change places";
}

// A hand that glides shows what to drag where.
bool Newcomer::drag() {
    constexpr Vec2 kFingertip{-38, -43};
    std::vector<Vec2> way;
    for (int i = 0; i < 80; ++i) {
        player_.wait(1.0 / 30);
        if (const std::vector<Found> hand = look("toguild"); !hand.empty()) way.push_back(hand.back().middle);
    }
    const auto length = [&](Vec2 from, Vec2 to) { return std::abs(from.x - to.x) + std::abs(from.y - to.y); };
    // It rests at both ends, and begins anew at the first one with a jump.
    Vec2 from = way.front(), to = way.front();
    for (std::size_t i = 1; i < way.size(); ++i)
        if (length(way[i - 1], way[i]) > 60) from = way[i], to = way[i - 1];
    if (length(from, to) < 60) return false;
    player_.drag(from + kFingertip, to + kFingertip);
    player_.wait(kLooks);
    return true;
}

}  // namespace qv
