#include "app/controller/lord/ArtifactBag.h"

#include <limits>

#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/bag.h"
#include "kit/face/ItemGrid.h"

namespace qv {

namespace {

constexpr float kScale = 0.88f;
constexpr std::size_t kNone = std::numeric_limits<std::size_t>::max();

}  // namespace

ArtifactBag::ArtifactBag(Size size, Calls calls) {
    setSize(size);
    const Size room{size.w - 12, size.h - 12};
    const auto askForMore = [this] {
        if (const int next = list_.nextPage()) askFor(next);
    };
    grid_ = add<ItemGrid>(
        Size{room.w / kScale, room.h / kScale},
        ItemGridOptions{
            .height = 101,
            .counts = false,
            .tapped = [calls](std::size_t, const Value& record) { calls.tapped(record); },
            .dotted = calls.better,
            .lastShown = askForMore});
    grid_->setScale(kScale);
    grid_->setPosition({6, 6});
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
