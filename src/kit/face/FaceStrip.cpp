#include "kit/face/FaceStrip.h"

#include <algorithm>

#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

FaceStrip::FaceStrip(Size size, Value records, FaceStripOptions options) : options_(std::move(options)) {
    setSize(size);
    list_ = add<List>(
        size, Rows{
                  .height = options_.width,
                  .fill = [this](Node& cell, std::size_t i) { fill(cell, records_.at(i)); },
                  .way = Way::Horizontal});
    if (!options_.face.boxNode) options_.face.boxNode = list_;
    list_->setSwallows(options_.swallows);
    show(std::move(records));
}

void FaceStrip::show(Value records) {
    records_ = std::move(records);
    const float needed = static_cast<float>(records_.size()) * options_.width, free = std::max(0.0f, size().w - needed);
    list_->setViewSize({size().w - free, size().h});
    list_->setPosition({options_.middle ? free / 2 : 0, 0});
    list_->show(records_.size());
}

void FaceStrip::fill(Node& cell, const Value& record) const {
    auto* face = cell.add<FaceButton>(record, options_.face);
    const std::string caption = options_.caption ? options_.caption(record) : record["name"].text();
    const bool named = !caption.empty();
    const float high = face->size().h * options_.scale;
    face->setScale(options_.scale);
    face->setAnchor({0.5f, 1});
    face->setPosition({cell.size().w / 2, named ? cell.size().h : (cell.size().h + high) / 2});
    if (!named) return;
    auto name = qvdisplay::createNicknameLabel(record["sort"].integer(), caption, gameSys::fontSize18);
    fit(*place(cell, std::move(name), {cell.size().w / 2, cell.size().h - high - 4}, kByTop), cell.size().w);
}

}  // namespace qv
