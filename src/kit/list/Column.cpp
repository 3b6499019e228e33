#include "kit/list/Column.h"

#include <algorithm>

namespace qv {

Column::Column(float width) : node_(std::make_unique<Node>()), parts_(node_->add<Node>()), width_(width) {
    node_->passOpacity(true);
    parts_->passOpacity(true);
}

void Column::place(std::unique_ptr<Node> part, AlignX align) {
    const float share = align == AlignX::Left ? 0 : align == AlignX::Middle ? 0.5f : 1;
    part->setAnchor({share, 1});
    part->setPosition({width_ * share, -height_});
    last_ = part->size().h * part->scaleY();
    height_ += last_;
    parts_->adopt(std::move(part));
}

std::unique_ptr<Node> Column::finish(float leastHeight) {
    const float height = std::max(height_, leastHeight);
    node_->setSize({width_, height});
    parts_->setPosition({0, height});
    return std::move(node_);
}

}  // namespace qv
