#include "kit/face/Plates.h"

#include "engine/DigitLabel.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

std::unique_ptr<Node> frame() {
    auto plate = std::make_unique<Sprite>("home/pa_btframe_1.png");
    plate->passOpacity(true);
    return plate;
}

constexpr float kSigns = 34;  // at either end

// By its middle, `x` from the left; below 0 from the right.
template <class T>
T* put(Node& plate, std::unique_ptr<T> part, float x) {
    T* made = place(plate, std::move(part), {x < 0 ? plate.size().w + x : x, plate.size().h / 2});
    return made;
}

}  // namespace

std::unique_ptr<Node> heroPlate(const Value& hero) {
    auto plate = frame();
    const Value branch = hero["role_type"].present() ? hero["role_type"] : hero["army_type"];
    if (branch.num() > 0) put(*plate, std::make_unique<Sprite>("cardBg/arm_" + branch.text() + ".png"), 6);
    const int quality = hero["sort"].integer();
    fit(*put(*plate, qvdisplay::createNicknameLabel(quality, hero["name"], gameSys::fontSize24), plate->size().w / 2),
        plate->size().w - 2 * kSigns);
    put(*plate, gradeBadge(quality), -6);
    return plate;
}

std::unique_ptr<Node> powerPlate(const Value& power, const Value& level) {
    auto plate = frame();
    put(*plate, std::make_unique<Sprite>("home/ico_zhan.png"), 6);
    fit(*put(*plate, qvdisplay::newLabelAtals(power.text("0"), "icon/numatk_1.png", {22, 30}), plate->size().w / 2),
        plate->size().w - 2 * kSigns);
    if (level.present()) put(*plate, std::make_unique<LevelBadge>(level), -6);
    return plate;
}

LevelBadge::LevelBadge(const Value& level) : Sprite("home/pa_lv_bg.png") {
    number_ = put(*this, qvdisplay::createLvLabelAtals(level), size().w / 2);
    setLevel(level);
}

void LevelBadge::setLevel(const Value& level) {
    number_->setText(level.text());
    fit(*number_, size().w - 16);
}

std::unique_ptr<Node> gradeBadge(const Value& quality, GradePlate plate) {
    const std::string name = plate == GradePlate::Metal ? "cardBg/name_face_gl_" : "cardBg/name_face_sbg_";
    return std::make_unique<Sprite>(name + quality.text("0") + "_0.png");
}

}  // namespace qv
