#include "kit/face/Plates.h"

#include "engine/Sprite.h"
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
    if (level.present()) put(*plate, levelBadge(level), -6);
    return plate;
}

std::unique_ptr<Node> levelBadge(const Value& level) {
    auto badge = std::make_unique<Sprite>("home/pa_lv_bg.png");
    const float width = badge->size().w;
    fit(*put(*badge, qvdisplay::createLvLabelAtals(level), width / 2), width - 16);
    return badge;
}

std::unique_ptr<Node> gradeBadge(const Value& quality) {
    return std::make_unique<Sprite>("cardBg/name_face_gl_" + quality.text("0") + "_0.png");
}

}  // namespace qv
