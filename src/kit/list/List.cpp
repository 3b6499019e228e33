#include "kit/list/List.h"

#include <algorithm>

#include "base/Guard.h"
#include "kit/Backs.h"

namespace qv {

namespace {
constexpr float kSliver = 0.01f;  // less of a row than this is not in view
}  // namespace

List::List(Size view, Rows options) : ScrollView(view, options.way), options_(std::move(options)) {
    if (!options_.tapped) return;
    inner().onTouch(
        {.swallow = false,
         .began = [this](const Touch&) { return !gliding(); },  // such a touch only stops the list
         .ended = [this](const Touch& touch) { tap(touch); },
         .cancelled = [](const Touch&) {}});
}

void List::load(std::size_t rows, bool fromTop) {
    if (building_) {
        const bool waits = wanted_.has_value();
        wanted_ = Wanted{rows, fromTop || (waits && wanted_->fromTop)};
        if (!waits) run(call([this] { load(wanted_->rows, wanted_->fromTop); }));
        return;
    }
    wanted_.reset();
    if (rows != this->rows()) lastSeen_ = false;
    for (const Shown& shown : shown_) putAway(shown);
    shown_.clear();

    starts_.resize(1);
    starts_.reserve(rows + 1);
    for (std::size_t row = 0; row < rows; ++row)
        starts_.push_back(starts_.back() + (options_.heightOf ? options_.heightOf(row) : options_.height));
    const float length = starts_.back();
    setInnerSize(way() == Way::Horizontal ? Size{length, size().h} : Size{size().w, length}, fromTop);
}

void List::scrollTo(std::size_t row) {
    const float start = starts_[std::min(row, rows())];
    setOffset(way() == Way::Horizontal ? Vec2{-start, 0} : Vec2{0, size().h - starts_.back() + start});
}

void List::reveal(std::size_t row, std::size_t below) {
    const bool sideways = way() == Way::Horizontal;
    const float start = starts_[std::min(row, rows())], end = starts_[std::min(row + below + 1, rows())];
    const float from = std::min(start, std::max(scrolledBy(), end - (sideways ? size().w : size().h)));
    setOffset(sideways ? Vec2{-from, 0} : Vec2{0, size().h - starts_.back() + from});
}

Node* List::cell(std::size_t row) const {
    for (const Shown& shown : shown_)
        if (shown.row == row) return shown.cell;
    return nullptr;
}

float List::scrolledBy() const {
    return way() == Way::Horizontal ? -offset().x : offset().y + starts_.back() - size().h;
}

std::size_t List::rowAt(float fromStart) const {
    const auto next = std::upper_bound(starts_.begin(), starts_.end(), fromStart);
    return next == starts_.begin() ? 0 : static_cast<std::size_t>(next - starts_.begin()) - 1;
}

// Makes the rows that came into view and puts away those that left it.
void List::scrolled() {
    if (building_) return;
    const float from = scrolledBy(), to = from + (way() == Way::Horizontal ? size().w : size().h);
    const std::size_t first = rowAt(from + kSliver), end = std::min(rowAt(to - kSliver) + 1, rows());
    std::erase_if(shown_, [&](const Shown& shown) {
        const bool leaves = shown.row < first || shown.row >= end;
        if (leaves) putAway(shown);
        return leaves;
    });

    building_ = true;
    for (std::size_t row = first; row < end && !removed(); ++row) {
        const auto place = std::find_if(shown_.begin(), shown_.end(), [row](const Shown& s) { return s.row >= row; });
        if (place != shown_.end() && place->row == row) continue;
        const Shown made = make(row);
        shown_.insert(place, made);
        guarded("a list's row", [&] { options_.fill(*made.cell, row); });
    }
    const bool last = end > 0 && end == rows();
    if (last && !lastSeen_ && options_.lastShown && !removed()) guarded("a list's last row", options_.lastShown);
    lastSeen_ = last;
    building_ = false;
}

List::Shown List::make(std::size_t row) {
    const float start = starts_[row], length = starts_[row + 1] - start;
    const bool sideways = way() == Way::Horizontal;
    const Vec2 place = sideways ? Vec2{start, 0} : Vec2{0, starts_.back() - start - length};
    const Size size = sideways ? Size{length, this->size().h} : Size{this->size().w, length};

    Shown shown{.row = row};
    if (options_.stripes != Stripes::None && (row % 2 == 0) == (options_.stripes == Stripes::FirstRow)) {
        shown.stripe = inner().add(qvdisplay::createStripe(size));
        shown.stripe->setAnchor({0, 0});
        shown.stripe->setPosition(place);
        shown.stripe->setZ(-1);
    }
    if (!spare_.empty()) {
        shown.cell = spare_.back();
        spare_.pop_back();
    } else {
        auto cell = options_.make ? options_.make() : std::make_unique<Node>();
        shown.cell = cell.get();
        // The list hears of touches; this only says that there is something to tap, which waits until it has been seen.
        if (options_.tapped)
            shown.cell->onTouch({.swallow = false, .button = true, .began = [](const Touch&) { return false; }});
        inner().adopt(std::move(cell));
    }
    shown.cell->setPosition(place);
    shown.cell->setSize(size);
    shown.cell->setAsleep(false);
    return shown;
}

void List::putAway(const Shown& shown) {
    if (shown.stripe) shown.stripe->remove();
    if (!options_.make) return shown.cell->remove();
    shown.cell->setAsleep(true);
    spare_.push_back(shown.cell);
}

void List::tap(const Touch& touch) {
    if (dragged() || !touch.isNear()) return;
    const Vec2 at = inner().fromScreen(touch.at);
    const float fromStart = way() == Way::Horizontal ? at.x : starts_.back() - at.y;
    if (fromStart < 0 || cuts(touch.at)) return;  // beside the rows, while they spring back
    const std::size_t row = rowAt(fromStart);
    if (row >= rows()) return;
    meant();
    options_.tapped(row);
}

}  // namespace qv
