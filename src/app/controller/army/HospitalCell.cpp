#include "app/controller/army/HospitalCell.h"

#include <algorithm>

#include "constant/gameSys.h"
#include "kit/CountPicker.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kFace = 64, kTexts = 126, kEdge = 24;

}  // namespace

HospitalCell::HospitalCell(Size size, const Value& troop, HospitalCellOptions options) : options_(std::move(options)) {
    setSize(size);
    const float middle = size.h / 2, upper = size.h - 28;
    auto* face =
        place<FaceButton>(*this, {kFace, middle}, kByMiddle, troop, FaceOptions{.noTips = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    face->setScale(std::min(1.0f, (size.h - 10) / face->size().h));
    place(
        *this, qvdisplay::createNicknameLabel(troop["sort"].integer(), troop["name"], gameSys::fontSize20),
        {kTexts, upper}, kByLeft);
    const float low = (size.h - 40) / 2;
    count_ = place(*this, qvdisplay::newLabel2("", gameSys::fontSize20), {size.w - kEdge, low}, kByRight);
    const Node* picker = place<CountPicker>(
        *this, {kTexts, low}, kByLeft,
        CountPickerOptions{
            .maxNum = options_.most,
            .minNum = 0,
            .defaultNum = options_.chosen,
            .changed = [this](int count) { show(count); },
            .boxNode = options_.boxNode});
    room_ = size.w - kEdge - picker->box().x - picker->size().w - 8;
    show(options_.chosen);
    if (options_.sack)
        add<qvButton>(
            Vec2{kFace - 40, middle + 38},
            ButtonOptions{
                .normalPath = "home/btn_min.png", .boxNode = options_.boxNode, .clickCallback = options_.sack});
}

void HospitalCell::show(int count) {
    count_->setText(std::to_string(count) + "/" + std::to_string(options_.most));
    if (room_ > 0) fit(*count_, room_);
    if (std::exchange(options_.chosen, count) != count) options_.changed(count);
}

}  // namespace qv
