#include "kit/face/ItemGrid.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "kit/Backs.h"
#include "kit/Place.h"

namespace qv {

namespace {

constexpr float kPlace = 90;

}  // namespace

ItemGrid::ItemGrid(Size size, ItemGridOptions options) : options_(std::move(options)) {
    setSize(size);
    list_ = add<List>(
        size, Rows{
                  .height = options_.height,
                  .fill = [this](Node& cell, std::size_t row) { fill(cell, row); },
                  .lastShown = options_.lastShown});
    if (!options_.face.boxNode) options_.face.boxNode = list_;
}

std::size_t ItemGrid::rows() const {
    const auto columns = static_cast<std::size_t>(options_.columns);
    const auto inView = static_cast<std::size_t>(std::ceil(size().h / options_.height));
    return std::max((records_.size() + columns - 1) / columns, inView);
}

void ItemGrid::show(Value records) {
    records_ = std::move(records);
    chosen_ = 0;
    list_->show(rows());
}

// The records are often the same list, grown since: how many there were before cannot be told.
void ItemGrid::refresh(Value records) {
    list_->tellLastAgain();
    records_ = std::move(records);
    list_->refresh(rows());
}

// Rows that all fit into the view cannot be pulled, so a tap counts as well.
void ItemGrid::missedPage() {
    missed_ = true;
    list_->tellLastAgain();
}

// The rows stay as they are: a finger may lie on one of them.
void ItemGrid::choose(std::size_t number) {
    if (frame_) frame_.get()->remove();
    chosen_ = number;
    if (const FaceButton* chosen = face(number)) addFrame(*chosen);
}

void ItemGrid::addFrame(const FaceButton& face) {
    constexpr float kAround = 4;
    constexpr Size kFrame{kPlace + 2 * kAround, kPlace + 2 * kAround};
    Node* frame = face.parent()->add(qvdisplay::createScale9Back6(kFrame));
    frame->setPosition(face.position());
    frame->setZ(1);
    frame_ = Weak(frame);
}

FaceButton* ItemGrid::face(std::size_t number) const {
    const auto columns = static_cast<std::size_t>(options_.columns);
    const Node* cell = list_->cell(number / columns);
    return cell ? dynamic_cast<FaceButton*>(cell->child(std::to_string(number))) : nullptr;
}

void ItemGrid::reveal(std::size_t number) {
    if (!face(number)) list_->scrollTo(number / static_cast<std::size_t>(options_.columns));
}

void ItemGrid::fill(Node& cell, std::size_t row) {
    const auto columns = static_cast<std::size_t>(options_.columns);
    const float width = cell.size().w / static_cast<float>(columns);
    for (std::size_t column = 0; column < columns; ++column) {
        const std::size_t number = row * columns + column;
        const Vec2 middle{(static_cast<float>(column) + 0.5f) * width, cell.size().h / 2};
        if (number >= records_.size() || !records_.at(number)["type"].present()) {
            cell.add(qvdisplay::createScale9Back1({kPlace, kPlace}))->setPosition(middle);
            continue;
        }
        addItem(cell, number, middle);
    }
}

void ItemGrid::addItem(Node& cell, std::size_t number, Vec2 middle) {
    const Value record = records_.at(number);
    FaceOptions look = options_.face;
    look.callback = [this, number](FaceButton&, const Value& record) {
        choose(number);
        const Weak<ItemGrid> grid(this);
        options_.tapped(number, record);
        if (grid && std::exchange(missed_, false)) options_.lastShown();
    };
    auto* face = cell.add<FaceButton>(record, std::move(look));
    face->setName(std::to_string(number));
    if (!options_.counts) face->setNumVisibleMethod(false);
    face->setScale(kPlace / face->size().w);
    face->setAnchor({0.5f, 0.5f});
    face->setPosition(middle);
    if (options_.dotted && options_.dotted(record)) face->showRedDotMethod(1, {.offset = {-8, -10}, .scale = 0.75f});
    if (options_.checked && options_.checked(record)) {
        Node* mark = place<Sprite>(cell, middle, kByMiddle, "home/checked.png");
        mark->setZ(2);
    }
    if (number == chosen_) addFrame(*face);
}

}  // namespace qv
