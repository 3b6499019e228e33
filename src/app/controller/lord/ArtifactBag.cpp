#include "app/controller/lord/ArtifactBag.h"

#include <limits>

#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/bag.h"
#include "kit/face/ItemGrid.h"

namespace qv {

namespace {

constexpr float kScale = 83 / 90.f, kRow = 96.5f, kRows = 5;  // a place is 83 wide, a row 89 high
constexpr std::size_t kNone = std::numeric_limits<std::size_t>::max();

}  // namespace

ArtifactBag::ArtifactBag(Size size, Calls calls) {
    setSize(size);
    const auto askForMore = [this] {
        if (const int next = list_.nextPage()) askFor(next);
    };
    grid_ = add<ItemGrid>(
        Size{(size.w - 12) / kScale, kRows * kRow},
        ItemGridOptions{
            .height = kRow,
            .counts = false,
            .tapped = [calls](std::size_t, const Value& record) { calls.tapped(record); },
            .dotted = calls.better,
            .lastShown = askForMore});
    grid_->setScale(kScale);
    grid_->setPosition({6, size.h - 6 - kRows * kRow * kScale});
    list_.restart();
    askFor(1);
}

void ArtifactBag::askFor(int page) {
    const int ticket = list_.ticket();
    ask(
        *this, serverApi::bag_list, {{"type", kArtifactBag}, {"page", page}},
        [this, ticket](const Value& data) {
            if (list_.accept(ticket, data)) refresh();
        },
        [this, ticket] {
            list_.failed(ticket);
            grid_->missedPage();
        });
}

void ArtifactBag::merge(const Value& changed) {
    list_.merge(changed);
    refresh();
}

void ArtifactBag::remove(const Value& bid) {
    list_.remove(bid);
    refresh();
}

void ArtifactBag::refresh() {
    grid_->refresh(list_.items());
    unmark();
}

void ArtifactBag::unmark() { grid_->choose(kNone); }

}  // namespace qv
