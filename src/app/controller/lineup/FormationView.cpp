#include "app/controller/lineup/FormationView.h"

#include "kit/PlaneGeometry.h"

namespace qv {

namespace {

constexpr Size kBoard{1026, 450};

using Places = std::array<CellPlace, kTeamCells>;

constexpr Places kPage{
    {{{739, 390}, -9, 0.60f, {100, 120}, 0},
     {{764, 265}, -9, 0.68f, {80, 100}, 0},
     {{789, 130}, -9, 0.75f, {60, 70}, 0},
     {{487, 390}, 0, 0.60f, {100, 120}, -40},
     {{487, 265}, 0, 0.68f, {80, 100}, 0},
     {{487, 130}, 0, 0.75f, {60, 70}, 0},
     {{235, 390}, 9, 0.60f, {100, 120}, 0},
     {{210, 265}, 9, 0.68f, {80, 100}, 0},
     {{185, 130}, 9, 0.75f, {60, 70}, 0}}};

constexpr Places kPopup{
    {{{769, 390}, -9, 0.72f, {100, 100}, 0},
     {{794, 235}, -9, 0.80f, {80, 80}, 0},
     {{819, 80}, -9, 0.87f, {60, 60}, 0},
     {{487, 390}, 0, 0.72f, {100, 100}, -40},
     {{487, 235}, 0, 0.80f, {80, 80}, 0},
     {{487, 80}, 0, 0.87f, {60, 60}, 0},
     {{205, 390}, 9, 0.72f, {100, 100}, 0},
     {{180, 235}, 9, 0.80f, {80, 80}, 0},
     {{155, 80}, 9, 0.87f, {60, 60}, 0}}};

}  // namespace

FormationView::FormationView(Formation formation) {
    setSize(kBoard);
    setAnchor({0.5f, 0.5f});
    const Places& places = formation == Formation::Page ? kPage : kPopup;
    for (std::size_t i = 0; i < places.size(); ++i)
        cells_[i] = add<FormationCell>(places[i], formation == Formation::Page);
    onTouch(
        {.began = [this](const Touch& touch) { return began(touch); },
         .moved = [this](const Touch& touch) { moved(touch); },
         .ended = [this](const Touch& touch) { ended(touch, true); },
         .cancelled = [this](const Touch& touch) { ended(touch, false); }});
}

void FormationView::show(const Value& cells) {
    onExit();
    for (int number = 1; number <= kTeamCells; ++number) show(number, cells.at(number - 1));
}

// The cell under the finger goes before those that only reach as far.
int FormationView::heroAt(Vec2 screen, int from) const {
    const auto find = [&](bool (FormationCell::*holds)(Vec2) const) {
        for (int number = 1; number <= kTeamCells; ++number)
            if (number != from && cell(number).kind() == CellKind::Hero && (from == 0 || cell(number).exchanges()) &&
                (cell(number).*holds)(screen))
                return number;
        return 0;
    };
    const int number = find(&FormationCell::onSlab);
    return number != 0 ? number : find(&FormationCell::inReach);
}

bool FormationView::began(const Touch& touch) {
    if (held_ != 0 || target_ != 0 || (!tapped && !exchanged)) return false;
    held_ = heroAt(touch.at);
    if (held_ == 0) return false;
    finger_ = touch.finger;
    dragging_ = false;
    cell(held_).setZ(1);
    cell(held_).setLight(FormationCell::Light::Touched);
    return true;
}

void FormationView::moved(const Touch& touch) {
    constexpr float kBeginsAt = 30;
    if (held_ == 0 || touch.finger != finger_ || !exchanged) return;
    const auto mayGo = [this](int onto) { return !allowed || allowed(held_, onto); };
    if (!dragging_) {
        if (qvdisplay::calculateDistance(touch.start, touch.at) < kBeginsAt || !mayGo(0)) return;
        dragging_ = true;
        setOthers(FormationCell::Light::Offered);
    }
    cell(held_).lift(cell(held_).fromScreen(touch.at) - cell(held_).fromScreen(touch.start));
    const int under = heroAt(touch.at, held_);
    setTarget(under != 0 && mayGo(under) ? under : 0);
}

void FormationView::ended(const Touch& touch, bool counts) {
    if (held_ == 0 || touch.finger != finger_) return;
    const int from = held_, onto = target_;
    const bool tap = !dragging_ && cell(from).onSlab(touch.at) && touch.isNear();
    onExit();
    if (!counts) return;
    if (onto != 0)
        exchanged(from, onto);
    else if (tap && tapped)
        tapped(from);
}

void FormationView::onExit() {
    if (held_ == 0) return;
    setTarget(0);
    cell(held_).lift({});
    cell(held_).setZ(0);
    cell(held_).setLight(FormationCell::Light::Usual);
    if (dragging_) setOthers(FormationCell::Light::Usual);
    held_ = 0;
    dragging_ = false;
}

void FormationView::setOthers(FormationCell::Light light) {
    for (int number = 1; number <= kTeamCells; ++number)
        if (number != held_ && cell(number).exchanges()) cell(number).setLight(light);
}

void FormationView::setTarget(int number) {
    if (number == target_) return;
    if (target_ != 0) cell(target_).setTarget(false);
    target_ = number;
    if (target_ != 0) cell(target_).setTarget(true);
}

int FormationView::offer(Vec2 screen, int only) {
    if (held_ != 0) return 0;
    int found = 0;
    for (int number = 1; number <= kTeamCells && found == 0; ++number)
        if ((only == 0 || number == only) && cell(number).takesDrop(screen)) found = number;
    if (found != target_) {
        endOffer();
        setTarget(found);
        if (found != 0) cell(found).setLight(FormationCell::Light::Offered);
    }
    return found;
}

void FormationView::endOffer() {
    if (target_ == 0 || held_ != 0) return;
    cell(target_).setLight(FormationCell::Light::Usual);
    setTarget(0);
}

}  // namespace qv
