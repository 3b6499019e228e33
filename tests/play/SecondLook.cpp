#include "play/SecondLook.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <functional>
#include <iterator>
#include <map>
#include <set>
#include <stdexcept>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/serverApi/main.h"
#include "engine/Stage.h"
#include "play/OnScreen.h"
#include "play/Shots.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

// What may differ though no page lies ---------------------------------------------------------------------------------

constexpr std::array kAlive = {"HomeMapCtrl", "WorldCtrl", "FightCtrl"};  // pages on which people walk about
constexpr std::array kGrows = {"ap1",      "ap2",      "r_money5", "r_money6",
                               "r_money7", "r_money8", "r_money9", "wall_defence"};  // of a lord by itself
constexpr const char* kChosen = "bg_chose.png";                                      // the frame of a selected thing
constexpr double kLook = 4;  // seconds; what changes meanwhile runs by itself
constexpr int kOften = 3;    // an act of one kind is looked at

bool isDigit(char c) { return std::isdigit(static_cast<unsigned char>(c)); }

std::string withoutNumbers(const std::string& text) {
    std::string rest;
    for (const char c : text)
        if (!isDigit(c))
            rest += c;
        else if (!rest.ends_with('#'))
            rest += '#';
    return rest;
}

// What comes next to a number: ':' in times, 'K' where goods are counted in thousands.
bool follows(const std::string& text, char sign) {
    const std::size_t at = text.find(sign);
    return at != std::string::npos && at > 0 && isDigit(text[at - 1]);
}

// Places --------------------------------------------------------------------------------------------------------------

constexpr const char* kCity = "HomeScene/HomeMapCtrl";
constexpr const char* kCover = "/cover";  // a question, an award or a tip above all screens

bool isCovered() {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    const std::vector<const Node*>& takers = Stage::get().takers({2, 2});
    if (!top || takers.empty()) return false;
    return !takers.front()->isPartOf(*top);
}

// The scene and the screens that are open in it: "HomeScene/HomeMapCtrl/BagCtrl".
std::string place() {
    const QVScene* scene = gqvSceneManager().getCurScene();
    if (!scene) return "";
    std::map<float, std::string> screens;
    for (const auto& child : scene->children())
        if (const auto* screen = dynamic_cast<const BaseCtrl*>(child.get()))
            if (gqvLayerManager().findByName(screen->name()) == screen) screens[screen->z()] = screen->name();
    std::string path = scene->sceneName();
    for (const auto& [z, name] : screens) path += "/" + name;
    return path + (isCovered() ? kCover : "");
}

std::string sceneOf(const std::string& place) { return place.substr(0, place.find('/')); }
std::string pageOf(const std::string& place) { return place.substr(place.rfind('/') + 1); }
bool isAlive(const std::string& place) { return std::ranges::find(kAlive, pageOf(place)) != kAlive.end(); }

// Pages ---------------------------------------------------------------------------------------------------------------

using Page = std::vector<std::string>;                   // its texts and pictures, sorted
using Pages = std::map<std::string, std::vector<Page>>;  // by place, as it stood before each touch

// What can be seen now, or that part of it.
Page glance(const std::function<bool(Vec2)>& where = {}) {
    Page page;
    for (const Found& found : findOnScreen(Stage::get(), "", Reach::Touchable))
        if (!found.content.ends_with(kChosen) && !follows(found.content, 'K') && (!where || where(found.middle)))
            page.push_back(follows(found.content, ':') ? withoutNumbers(found.content) : found.content);
    std::ranges::sort(page);
    return page;
}

struct Difference {
    Page stood{}, stands{};
    std::size_t size() const { return stood.size() + stands.size(); }
};

Difference difference(const Page& before, const Page& now) {
    Difference found;
    std::ranges::set_difference(before, now, std::back_inserter(found.stood));
    std::ranges::set_difference(now, before, std::back_inserter(found.stands));
    return found;
}

std::string joined(const Page& page) {
    std::string all;
    for (const std::string& content : page) all += (all.empty() ? "" : " | ") + content;
    return all;
}

Page rowAround(Vec2 at) {
    return glance([at](Vec2 other) { return std::abs(other.y - at.y) < 50 && std::abs(other.x - at.x) < 250; });
}

bool isShown(const std::string& button) {
    return std::ranges::any_of(findButtons(Stage::get()), [&](const Found& one) { return one.content == button; });
}

// The player ----------------------------------------------------------------------------------------------------------

struct Tap {
    Vec2 at;
    std::string button;  // what is on it
    Page row;            // what stands beside it
    std::string from, to;
    std::size_t lord = 0;  // as the server knew him before
};
using Way = std::vector<Tap>;

class Doubter {
public:
    explicit Doubter(Answers answers) : answers_(answers) {}
    SecondLook seen;

    void walk(const std::string& way, const std::function<void()>& then);
    void explore(int depth);
    std::string act(const std::vector<std::string>& buttons);
    Vec2 find(const std::string& button) const;
    std::size_t pressed() const { return tried_.size() + static_cast<std::size_t>(seen.acts); }

private:
    std::size_t lord() const;
    void press(Vec2);
    Tap tryOut(Vec2);
    Page read();

    Way wayHere() const;
    Pages goBack(const Way&);
    Pages comeAgain(const Way&);
    Vec2 findAgain(const Tap&) const;

    bool findUntried(Found& button);
    std::string kindOf(const Found& button) const;
    void check(const Tap& act);

    Answers answers_;
    Player* player_ = nullptr;
    std::string asked_;  // last
    Way touches_;        // since the player began, or came again
    std::set<std::string> tried_;
    std::map<std::string, int> acts_;  // of each kind
};

void Doubter::walk(const std::string& way, const std::function<void()>& then) {
    touches_.clear();
    Player::Options options;
    options.beforeTap = [this](Player& player, Vec2 at) {
        player_ = &player;
        Tap touch{.at = at, .row = rowAround(at), .from = place(), .lord = lord()};
        for (const Found& button : findButtons(Stage::get()))
            if (std::hypot(button.middle.x - at.x, button.middle.y - at.y) < 25) touch.button = button.content;
        touches_.push_back(std::move(touch));
    };
    walkTo(
        way,
        [&](Player& player) {
            player_ = &player;
            player.server().afterRequest([this](const Call& call) { asked_ = call.path; });
            player.wait(1.5);
            then();
        },
        options);
}

std::size_t Doubter::lord() const {
    Value lord = player_->server().lastLord().copy();
    lord.erase("grown");
    for (const char* field : kGrows) lord["userdata"].erase(field);
    return std::hash<std::string>{}(lord.json() + player_->server().world().guilds().json());
}

void Doubter::press(Vec2 at) {
    player_->tap(at);
    player_->wait(1.5);
}

// Presses it, and answers the question that follows if the server has acted and nobody hears of it.
Tap Doubter::tryOut(Vec2 at) {
    const std::size_t before = lord(), touch = touches_.size();
    const std::string from = place();
    const auto acted = [this, before] { return lord() != before; };
    if (answers_ != Answers::Come) player_->net().loses = acted;
    press(at);
    player_->net().loses = {};
    if (player_->sees("网络连接错误")) {
        const bool agrees = answers_ == Answers::LostAndAgreed;
        player_->tap(agrees ? "确定" : "取消");
        player_->wait(2);
        const bool hasAskedAnew = asked_ != serverApi::main_index;
        if (answers_ == Answers::LostAndPressed && !hasAskedAnew && place() == from) {
            touches_.resize(touch);  // the second one counts
            press(at);
            touches_.at(touch).lord = before;
        }
    }
    return touches_.at(touch);
}

// What stands there for a while; nothing on pages that never rest.
Page Doubter::read() {
    if (isAlive(place())) return {};
    const Page first = glance();
    player_->wait(kLook);
    Page lasting;
    std::ranges::set_intersection(first, glance(), std::back_inserter(lasting));
    return lasting;
}

// The touches that lead from the scene's first page to this place, without those that changed the lord.
Way Doubter::wayHere() const {
    Way way;
    for (std::size_t i = 0; i < touches_.size(); ++i) {
        const bool last = i + 1 == touches_.size();
        Tap touch = touches_[i];
        touch.to = last ? place() : touches_[i + 1].from;
        if (touch.to == touch.from) {
            if (touch.lord == (last ? lord() : touches_[i + 1].lord)) way.push_back(touch);
            continue;
        }
        const auto left = std::ranges::find_if(
            way, [&touch](const Tap& before) { return before.from == touch.to && before.to != touch.to; });
        const bool anew = touch.to == kCity || sceneOf(touch.to) != sceneOf(touch.from);
        if (anew || left != way.end())
            way.erase(anew ? way.begin() : left, way.end());
        else
            way.push_back(touch);
    }
    return way;
}

// To the scene's first page, reading all on the way; and into the scene anew, but for the city.
Pages Doubter::goBack(const Way& way) {
    Pages pages;
    const std::string first = way.empty() ? place() : way.front().from;
    for (std::string from = place(); from != first; from = place()) {
        pages[from] = {read()};
        const BaseCtrl* top = gqvLayerManager().topLayer();
        const std::vector<Found> close = findOnScreen(Stage::get(), "btn_close", Reach::Touchable);
        const bool covered = from.ends_with(kCover);
        if (!covered && top && top->guildbackBtn)
            press(top->guildbackBtn->screenBox().middle());
        else
            press(covered || close.empty() ? Vec2{20, 20} : close.back().middle);
        if (place() == from) throw std::runtime_error("no way back from " + from);
    }
    pages[first] = {read()};
    const std::string scene = sceneOf(first);
    if (std::ranges::count(first, '/') == 1 && first != kCity) {
        gqvSceneManager().replaceSceneWithName(scene);
        player_->wait(3);
    }
    return pages;
}

Pages Doubter::comeAgain(const Way& way) {
    Pages pages;
    touches_.clear();
    for (auto touch = way.begin(); touch != way.end(); ++touch) {
        pages[place()].push_back(read());
        const auto opens = std::find_if(touch, way.end(), [](const Tap& next) { return next.from != next.to; });
        if (isAlive(touch->to) && opens != touch && opens != way.end() && isShown(opens->button)) continue;
        press(findAgain(*touch));
        if (place() != touch->to) throw std::runtime_error("no way leads again to " + touch->to);
    }
    pages[place()].push_back(read());
    return pages;
}

// Rows may have changed their places.
Vec2 Doubter::findAgain(const Tap& touch) const {
    Vec2 best = touch.at;
    if (touch.button.empty()) return best;
    std::size_t least = SIZE_MAX;
    for (const Found& button : findButtons(Stage::get())) {
        if (withoutNumbers(button.content) != withoutNumbers(touch.button)) continue;
        const std::size_t differs = difference(touch.row, rowAround(button.middle)).size();
        if (differs < least) least = differs, best = button.middle;
    }
    return best;
}

// A button like no other that was pressed after the touch that led here.
bool Doubter::findUntried(Found& button) {
    const std::vector<Found> all = findButtons(Stage::get());
    const auto untried = std::ranges::find_if(all, [this](const Found& one) { return !tried_.contains(kindOf(one)); });
    if (untried != all.end()) button = *untried;
    return untried != all.end();
}

std::string Doubter::kindOf(const Found& button) const {
    const std::string before = touches_.empty() ? "" : touches_.back().button;
    return withoutNumbers(before + " " + place() + " " + button.content);
}

void Doubter::explore(int depth) {
    const Way here = wayHere();
    const std::string from = place();
    for (Found button; findUntried(button);) {
        const std::string kind = kindOf(button);
        const Page page = glance();
        const std::size_t before = lord();
        tried_.insert(kind);
        const Tap act = tryOut(button.middle);
        if (lord() != before) {
            if (place().ends_with(kCover)) press({20, 20});
            const int times = ++acts_[from + withoutNumbers(button.content)];
            if (times < kOften) tried_.erase(kind);
            if (times <= kOften) check(act);
        } else if (place() == from && glance() == page) {
            touches_.pop_back();
            continue;
        } else if (depth > 1 || place().ends_with(kCover)) {
            explore(depth - 1);
        }
        goBack(wayHere());
        comeAgain(here);
    }
}

Vec2 Doubter::find(const std::string& button) const {
    const std::vector<Found> found = findOnScreen(Stage::get(), button, Reach::Touchable);
    if (!found.empty()) return found.front().middle;
    std::string all;
    for (const Found& one : findButtons(Stage::get())) all += "\n  " + one.content;
    throw std::runtime_error("nobody can press " + button + ", only:" + all);
}

std::string Doubter::act(const std::vector<std::string>& buttons) {
    for (std::size_t i = 0; i + 1 < buttons.size(); ++i) press(find(buttons[i]));
    const std::size_t before = this->lord();
    const Tap act = tryOut(find(buttons.back()));
    if (this->lord() == before) throw std::runtime_error(buttons.back() + " did nothing: " + player_->screen());
    const Value lord = player_->server().lastLord();
    Value owned = lord["bag"].copy();
    for (const std::string& field : lord["userdata"].keys())
        if (field.starts_with("v_money")) owned.set(field, lord["userdata"][field]);
    if (place().ends_with(kCover)) press({20, 20});
    check(act);
    return owned.json();
}

// A page has told the truth if it stands again like this at some time while he comes back.
void Doubter::check(const Tap& act) {
    ++seen.acts;
    const Way here = wayHere();
    const Pages before = goBack(here), now = comeAgain(here);
    Pages later;  // what differs again without any act says nothing
    for (const auto& [where, pages] : before) {
        if (!now.contains(where)) continue;
        const Page& page = pages.front();
        const std::vector<Page>& states = now.at(where);
        Difference least = difference(page, states.front());
        for (const Page& state : states)
            if (Difference other = difference(page, state); other.size() < least.size()) least = other;
        if (least.size() == 0) continue;
        if (later.empty()) goBack(here), later = comeAgain(here);
        for (std::size_t i = 0; i < states.size(); ++i) {
            const Difference idle = difference(states[i], later[where].at(i));
            for (Page* side : {&least.stood, &least.stands})
                std::erase_if(*side, [&idle](const std::string& content) {
                    return std::ranges::binary_search(idle.stood, content) ||
                           std::ranges::binary_search(idle.stands, content);
                });
        }
        const std::size_t much = page.size() / 3;  // then another thing is shown
        if (least.size() == 0 || std::min(least.stood.size(), least.stands.size()) > much) continue;
        if (where == place()) {  // a letter that is chosen counts as read, yet it has only been chosen
            press(findAgain(act));
            if (difference(page, read()).size() == 0) continue;
        }
        seen.lies.push_back({pageOf(where), act.button, joined(least.stood), joined(least.stands)});
    }
}

}  // namespace

SecondLook lookTwice(const std::string& way, int depth, Answers answers) {
    Doubter doubter(answers);
    for (std::size_t pressed = SIZE_MAX; pressed != doubter.pressed();) {
        pressed = doubter.pressed();
        try {
            doubter.walk(way, [&] { doubter.explore(depth); });
        } catch (const std::exception&) {  // an act may have closed the way: he begins anew with what is left to try
        }
    }
    return doubter.seen;
}

OneAct actOnce(const std::string& way, const std::vector<std::string>& buttons, Answers answers) {
    Doubter doubter(answers);
    std::string owned;
    doubter.walk(way, [&] { owned = doubter.act(buttons); });
    return {doubter.seen, owned};
}

}  // namespace qv
