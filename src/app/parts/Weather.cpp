#include "app/parts/Weather.h"

#include <cmath>
#include <numbers>
#include <random>

#include "app/player/qvDataManager.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/text/Colours.h"

namespace qv {

namespace {

constexpr float kMargin = 40;   // specks change sides out of sight
constexpr double kRound = 600;  // seconds until all begins anew
constexpr float kCircle = 2 * std::numbers::pi_v<float>;

float number(const Value& value, double otherwise = 0) { return static_cast<float>(value.num(otherwise)); }

Value airOf(const Value& map) { return qvDataManager::readJsonFromFile("config/stageWeather.json")[map.text("1")]; }

float wrapped(float x, float length) { return x - std::floor(x / length) * length; }

}  // namespace

Specks::Specks(Size size, const Value& kind)
    : picture_(Textures::get().load("stage/speck_" + kind["picture"].text("dot") + ".png")),
      drift_{number(kind["drift"].at(0)), number(kind["drift"].at(1))},
      sway_(number(kind["sway"])),
      turn_(number(kind["turn"])),
      long_(number(kind["long"], 1)),
      glows_(kind["glows"].is(1)),
      pulses_(kind["pulses"].is(1)) {
    setSize(size);
    setColour(qvdisplay::hexToRGB(kind["colour"], kWhite));
    setOpacity(kind["opacity"].integer(255));
    std::mt19937 dice(static_cast<unsigned>(kind["count"].integer()) * 31 + 7);
    const auto between = [&](float least, float most) {
        return least + (most - least) * static_cast<float>(dice() % 10000) / 10000;
    };
    const float least = number(kind["size"].at(0), 3), most = number(kind["size"].at(1), 6);
    for (int i = 0; i < kind["count"].integer(); ++i) {
        const float share = between(0, 1);  // what is larger is nearer, and faster
        specks_.push_back(
            {{between(0, size.w + 2 * kMargin), between(0, size.h + 2 * kMargin)},
             least + (most - least) * share,
             0.7f + 0.6f * share,
             between(0, kCircle)});
    }
    run(forever(tween(kRound, [this](Node&, float progress) { time_ = progress * static_cast<float>(kRound); })));
}

void Specks::draw(Painter& painter) {
    if (!picture_) return;
    const Size room{size().w + 2 * kMargin, size().h + 2 * kMargin};
    const float lean = long_ > 1 ? std::atan2(-drift_.x, drift_.y) : 0;  // streaks lie along their way
    Colour colour = shownColour();
    const auto full = static_cast<float>(colour.a);
    for (const Speck& speck : specks_) {
        const float wave = std::sin(time_ * speck.speed * 1.3f + speck.phase);
        const Vec2 at{
            wrapped(speck.start.x + drift_.x * speck.speed * time_, room.w) - kMargin + sway_ * wave,
            wrapped(speck.start.y + drift_.y * speck.speed * time_, room.h) - kMargin};
        const float angle = lean + speck.phase * (turn_ != 0 ? 1.f : 0.f) + turn_ * kCircle * time_ * speck.speed;
        const float cosine = std::cos(angle), sine = std::sin(angle);
        if (pulses_) colour.a = static_cast<std::uint8_t>(full * (0.55f + 0.45f * wave));
        const Transform own{cosine, sine, -sine, cosine, at.x, at.y};
        const float high = speck.size * long_;
        painter.box(
            *picture_, own.then(world()), {-speck.size / 2, -high / 2, speck.size, high}, {0, 0, 1, 1}, colour,
            program(), glows_ ? Blend::Add : Blend::Over);
    }
}

void addWeather(Node& painting, const Value& map) {
    for (const Value& kind : airOf(map)["specks"].rows()) {
        auto* specks = painting.add<Specks>(painting.size(), kind);
        specks->setZ(painting.size().h + 1);  // before all that stands there
    }
}

void addFieldWeather(Node& land, int background) {
    const Value map = qvDataManager::readJsonFromFile("config/fieldWeather.json")[std::to_string(background)];
    if (map.present()) addWeather(land, map);
}

}  // namespace qv
