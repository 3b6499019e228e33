#include "app/controller/lord/ArtifactPanel.h"

#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"

namespace qv {

namespace {

constexpr int kKinds = 8, kColumns = 4;
constexpr float kFace = 65, kStep = 70, kMargin = 8;
constexpr Size kFrame{kStep * kColumns + kMargin, kStep * 2 + kMargin};

}  // namespace

ArtifactPanel::ArtifactPanel(const Value& places, Calls calls) {
    setSize({kFrame.w, kFrame.h + 56});
    place(*this, qvdisplay::createScale9Back2(kFrame), {kFrame.w / 2, 0}, kByBottom);
    add<qvButton>(
        Vec2{kFrame.w - 24, kFrame.h + 28},
        ButtonOptions{.normalPath = "home/btn_sx_1.png", .clickCallback = [call = calls.changeHead] { call(); }});
    for (int i = 0; i < kKinds; ++i) {
        const auto column = static_cast<float>(i % kColumns), below = static_cast<float>(i / kColumns);
        Value record = places[std::to_string(i + 1)];
        if (record.present() && !record["equip_type"].present()) record.set("equip_type", i + 1);
        addPlace(
            record, {kMargin / 2 + (column + 0.5f) * kStep, kFrame.h - kMargin / 2 - (below + 0.5f) * kStep},
            calls.tapped);
    }
}

void ArtifactPanel::addPlace(const Value& record, Vec2 middle, const Callback<const Value&>& tapped) {
    auto face = std::make_unique<FaceButton>(
        record, FaceOptions{.callback = [tapped](FaceButton&, const Value& place) { tapped(place); }, .noTips = true});
    face->setNumVisibleMethod(false);
    face->setScale(kFace / face->size().w);
    place(*this, std::move(face), middle);
    marks_.push_back(place(*this, qvdisplay::createScale9Back6({kFace + 8, kFace + 8}), middle));
    marks_.back()->setVisible(false);
}

void ArtifactPanel::mark(const Value& kind) {
    for (std::size_t i = 0; i < marks_.size(); ++i) marks_[i]->setVisible(kind.num() == static_cast<double>(i + 1));
}

}  // namespace qv
