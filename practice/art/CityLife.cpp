// What moves in the city: people, smoke, water, birds, clouds, flags. Every list ends where it begins.
#include "CityLife.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <random>

#include "Glow.h"
#include "Kit.h"
#include "Recipes.h"

namespace art {

// Lays a soft round spot over what is there. The loops are cut to the picture, so a spot may hang
// over the border. r must be above zero, as distances are divided by it. Colour is 0xRRGGBB, and
// later spots cover earlier ones, so callers paint from back to front.
void dab(Picture& picture, float x, float y, float r, std::uint32_t colour, float alpha, float hard) {
    for (int j = std::max(0, static_cast<int>(y - r)); j <= std::min(picture.h - 1, static_cast<int>(y + r)); ++j)
        for (int i = std::max(0, static_cast<int>(x - r)); i <= std::min(picture.w - 1, static_cast<int>(x + r)); ++i) {
            const float d = std::hypot(i + 0.5f - x, j + 0.5f - y) / r;
            if (d >= 1) continue;
            // hard sets how far the full core reaches: at 0 the fade begins in the middle, at 1 it
            // begins at 0.7 of the radius. The cubic then rounds both ends of the fade. With hard
            // 1 and d = 0.85, soft is 0.15 / 0.3 = 0.5 and the cover is half of alpha.
            const float soft = std::min(1.0f, (1 - d) / (1 - hard * 0.7f)),
                        cover = alpha * soft * soft * (3 - 2 * soft);
            std::uint8_t* pixel = picture.at(i, j);
            // The pixel's colour is not multiplied by its alpha, so the mix has to be divided by
            // the new alpha. A cover of 0.5 on a pixel half filled gives 0.75, of which the new
            // colour holds two thirds. On an empty pixel the spot keeps its pure colour.
            const float under = static_cast<float>(pixel[3]) / 255, all = cover + under * (1 - cover);
            // Guards the division by all below, which would be by zero or nearly so.
            if (all < 0.002f) continue;
            for (int part = 0; part < 3; ++part)
                pixel[part] = static_cast<std::uint8_t>(
                    ((colour >> (16 - 8 * part) & 255) * cover + pixel[part] * under * (1 - cover)) / all + 0.5f);
            pixel[3] = static_cast<std::uint8_t>(all * 255 + 0.5f);
        }
}

// A fixed throw of the dice: the same i and seed give the same number, from 0 up to but not
// including 1. That is what lets a puff or bird keep its place from frame to frame. Callers use
// different seeds for different traits of one thing. The engine is set up anew at each call, so it
// suits a few dozen things and not pixels.
float jitter(int i, int seed) {
    std::mt19937 dice(static_cast<unsigned>(i * 977 + seed * 131 + 7));
    dice.discard(3);
    // Of the 32 bits 24 are kept, as many as a float holds exactly, so rounding cannot lift the
    // result to 1.
    return static_cast<float>(dice() >> 8) / (1 << 24);
}

// The order's own "frames" goes before the painter's usual count. The number must not be negative,
// as it becomes a size.
Frames empty(const Order& order, int otherwise) {
    return Frames(static_cast<std::size_t>(order.num("frames", otherwise)), Picture(order.w, order.h));
}

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

// Puffs rise from the lower middle, grow, bend in the wind and thin out.
Frames smoke(const Order& order) {
    Frames frames = empty(order, 24);
    constexpr float kWind = 0.55f;
    constexpr int kPuffs = 30, kRounds = 3;  // a puff lives for three rounds of the list
    const std::uint32_t light = order.num("dark") ? 0x5E5866 : 0xE2DED6, low = order.num("dark") ? 0x3A3442 : 0xB2ACA4;
    for (std::size_t frame = 0; frame < frames.size(); ++frame)
        for (int i = kPuffs; i-- > 0;) {
            // The puffs form ten groups of three, a third of a life apart, and the groups are
            // shifted by a tenth each. During one list a puff ages by a third and ends where the
            // next of its group began: puff 0 reaches 1/3, the start of puff 1. So the seam cannot
            // be seen although a life is longer than the list.
            const float age = part(
                (static_cast<float>(frame) / frames.size() + i) / kRounds +
                static_cast<float>(i / kRounds) * kRounds / kPuffs);
            // The three puffs of a group must share their jitter, or one would not arrive at the
            // shape and place of the next.
            const int who = i / kRounds;
            const float up = std::pow(age, 0.8f), sway = std::sin(age * 5 + jitter(who, 1) * 6) * 0.05f * age;
            const float x = order.w * (0.28f + kWind * 0.6f * age * age + sway + (jitter(who, 2) - 0.5f) * 0.05f);
            const float r = order.w * (0.07f + 0.17f * age) * (0.8f + 0.4f * jitter(who, 3));
            // At age 0 the puff sits just above the lower border. At age 1 the height cancels out
            // and y is 1.3 * r - 3, so the puff stops near the top without being cut off.
            const float y = order.h - r * 0.5f - 3 - up * (order.h - r * 1.8f);
            // Comes in over the first seventh of the life and is gone at age 1, which hides the
            // jump back to the foot.
            const float cover = 0.52f * std::min(1.0f, age * 7) * std::pow(1 - age, 1.3f);
            // The darker spot goes first, a little to the right and below, so that it shows as
            // shade along the lower side of the light one.
            dab(frames[frame], x + r * 0.16f, y + r * 0.2f, r, low, cover * 0.7f);
            dab(frames[frame], x, y, r * 0.9f, light, cover);
        }
    return frames;
}

// A cloud drifts without end: the same clouds flow twice, half a round apart, and melt into each other.
Frames cloud(const Order& order) {
    Frames frames = empty(order, 24);
    const Noise noise(static_cast<unsigned>(order.num("seed", 3)), 16);
    const bool fog = order.num("fog") != 0;
    const Colour top = order.colour("top", 0xFFF8EC), low = order.colour("low", 0xB9C4D4);
    const float cell = order.h * (fog ? 0.5f : 0.34f),
                strength = static_cast<float>(order.num("strength", fog ? 0.55 : 0.92));
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        const float t = static_cast<float>(frame) / frames.size();
        for (int y = 0; y < order.h; ++y)
            for (int x = 0; x < order.w; ++x) {
                const float u = (x + 0.5f) / order.w * 2 - 1, v = (y + 0.5f) / order.h * 2 - 1;
                // An oval that is 1 in the middle and falls to 0 outwards. Below the middle a
                // cloud uses a steeper curve, which flattens its underside: in the middle column
                // it ends at about v = 0.83, while the top reaches 0.95. Fog has the same curve
                // above and below.
                const float body =
                    1 - std::pow(std::abs(u), 2.2f) - (v > 0 && !fog ? v * v * v * v * 1.6f + v * 0.3f : v * v * 1.1f);
                if (body <= 0) continue;
                float thick = 0, shade = 0;
                for (int flow = 0; flow < 2; ++flow) {
                    // The two shares add up to 1 at any time: at t = 0.1 they are 0.2 and 0.8. A
                    // flow jumps back when its share is 0, so the jump is not seen.
                    const float when = part(t + flow * 0.5f), share = 1 - std::abs(2 * when - 1), shift = when * 0.9f;
                    // The 5 takes the second flow to another part of the noise, or the same cloud
                    // would show twice. Subtracting shift moves the pattern to the right.
                    const float px = x / cell - shift + static_cast<float>(flow) * 5, py = y / cell;
                    const float c = noise.clouded(px, py);
                    thick += share * c, shade += share * (c - noise.clouded(px + 0.16f, py + 0.3f));
                }
                // The body lowers the bar for the noise. In the middle of a cloud a thickness of
                // 0.09 is enough to show, where body is 0.5 it takes 0.43, and so the rim is
                // ragged. The last factor brings it to nothing at the border of the oval even
                // where the noise is thick.
                const float d =
                    std::clamp(
                        (thick * 0.9f + body * 0.62f - (fog ? 0.62f : 0.70f)) * (fog ? 1.6f : 3.4f), 0.0f, 1.0f) *
                    std::min(1.0f, body * 2.4f);
                if (d < 0.01f) continue;
                const Colour colour =
                    mixed(low, top, std::clamp(0.62f - v * 0.42f + shade * (fog ? 0.5f : 2.2f), 0.0f, 1.0f));
                // Written straight into the pixel without mixing, as it is visited once and the
                // frame holds nothing else.
                std::uint8_t* pixel = frames[frame].at(x, y);
                pixel[0] = static_cast<std::uint8_t>(colour.r * 255),
                pixel[1] = static_cast<std::uint8_t>(colour.g * 255),
                pixel[2] = static_cast<std::uint8_t>(colour.b * 255);
                // strength has to stay between 0 and 1, or the product no longer fits the byte.
                pixel[3] = static_cast<std::uint8_t>(d * strength * 255);
            }
    }
    return frames;
}

// Draws one bird around its own origin, wings first and the darker body over their roots. size is
// the span of one wing, beat a share of a wing beat. The save and restore around it keep the shift
// and tilt from reaching the next bird.
void bird(Canvas& canvas, double x, double y, double size, double beat, double bank, Colour body) {
    cairo_t* cairo = canvas.cairo();
    cairo_save(cairo);
    cairo_translate(cairo, x, y);
    cairo_rotate(cairo, bank * 0.3);
    // Cairo counts y downwards, so negative is up. The wing tips follow this value from 0.67 of
    // the size above at beat 0.25 to 0.43 below at 0.75; the upstroke reaches further.
    const double up = -size * 0.55 * std::sin(beat * 2 * kPi) - size * 0.12;
    for (double side : {-1.0, 1.0}) {
        cairo_move_to(cairo, 0, -size * 0.05);
        cairo_curve_to(
            cairo, side * size * 0.4, up * 1.2 - size * 0.12, side * size * 0.7, up - size * 0.05, side * size,
            up * 0.55);
        cairo_curve_to(
            cairo, side * size * 0.6, up * 0.7 + size * 0.08, side * size * 0.3, up * 0.5 + size * 0.2, 0, size * 0.14);
        canvas.flat(body);
    }
    canvas.oval(0, size * 0.03, size * 0.12, size * 0.2);
    canvas.flat(mixed(body, 0x000000, 0.15));
    cairo_restore(cairo);
}

// A flock circles; each bird keeps its place in it.
Frames birds(const Order& order) {
    Frames frames = empty(order, 60);
    const int count = static_cast<int>(order.num("count", 5));
    // A beat takes about nine frames, rounded to whole beats in the list so that the wings meet at
    // the seam: 60 frames give 6.67, thus 7.
    const double size = order.num("bird", 9), flaps = std::round(static_cast<double>(frames.size()) / 9);
    const Colour colour = order.colour("colour", 0xF4F1EA);
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        Canvas canvas(order.w, order.h);
        for (int i = 0; i < count; ++i) {
            // Birds follow each other 0.27 radians apart, with a small fixed delay of their own,
            // and go round once in the list.
            const double t = static_cast<double>(frame) / frames.size(),
                         turn = t * 2 * kPi - i * 0.27 - jitter(i, 5) * 0.2;
            // The lower half of the circle counts as near. far runs from 0.56 at the top to 1 at
            // the bottom and both shrinks the bird and greys it, by up to 0.4.
            const double rx = order.w * 0.5 - size * 2.4, ry = order.h * 0.5 - size * 2,
                         far = 0.78 + 0.22 * std::sin(turn);
            const double x = order.w * 0.5 + rx * std::cos(turn) * (0.9 + 0.1 * jitter(i, 1)),
                         y = order.h * 0.5 + ry * std::sin(turn) * (0.7 + 0.3 * jitter(i, 2));
            // Gliding squeezes the beat into its first 0.12, so the wings stay raised and hardly
            // move. The choice depends on twice the turn, so it comes out the same after a full
            // round.
            const double glide =
                std::sin(turn * 2 + jitter(i, 4)) > 0.2 ? 0.12 : 1;  // they rest on their wings now and then
            bird(
                canvas, x, y, size * far * (0.85 + 0.3 * jitter(i, 3)),
                part(static_cast<float>(t * flaps) + jitter(i, 6)) * glide, -std::sin(turn),
                mixed(colour, 0x3A4656, (1 - far) * 0.9));
        }
        frames[frame] = canvas.picture();
    }
    return frames;
}

Frames butterflies(const Order& order) {
    Frames frames = empty(order, 48);
    const std::uint32_t wings[] = {0xFFC83C, 0x7FC8F4, 0xF58AB0, 0xFFF2D0};
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        Canvas canvas(order.w, order.h);
        cairo_t* cairo = canvas.cairo();
        for (int i = 0; i < static_cast<int>(order.num("count", 4)); ++i) {
            const float t = static_cast<float>(frame) / frames.size() * 2 * kPi;
            // The factors on t are whole numbers, 1 or 2, so the paths close at the end of the
            // list. The offsets by i send the butterflies along different loops.
            const double x = order.w * (0.5 + 0.38 * std::sin(t * (1 + i % 2) + i * 1.9)),
                         y = order.h * (0.5 + 0.34 * std::sin(t * 2 + i * 2.4) * std::cos(t + i));
            // At 48 frames the sine moves a quarter round a frame, so the first butterfly flips
            // between 0.25 and 1 from one frame to the next. The 0.25 keeps a sliver of wing in
            // sight when closed.
            const double open = 0.25 + 0.75 * std::abs(std::sin(t * 12 + i));
            for (double side : {-1.0, 1.0}) {
                canvas.oval(x + side * 2.6 * open, y - 1.6, 2.8 * open, 3.2);
                canvas.flat(wings[i % 4]);
                canvas.oval(x + side * 2.0 * open, y + 2.0, 2.0 * open, 2.2);
                canvas.flat(mixed(wings[i % 4], 0x6A3A10, 0.25));
            }
            cairo_rectangle(cairo, x - 0.5, y - 3, 1, 6);
            canvas.flat(0x3A2A1C);
        }
        frames[frame] = canvas.picture();
    }
    return frames;
}

// Golden dust in the light, leaves that fall, souls that rise.
Frames motes(const Order& order) {
    Frames frames = empty(order, 40);
    // strtoul would stop at a '#' and give 0, so the pointer is moved on by one if the text begins
    // with it. The pointer is used up within this expression, while the text it points into still
    // lives.
    const std::uint32_t colour = static_cast<std::uint32_t>(
        std::strtoul(order.text("colour", "FFE9A0").c_str() + (order.text("colour")[0] == '#'), nullptr, 16));
    const bool fall = order.num("fall") != 0;
    const int count = static_cast<int>(order.num("count", 22));
    for (std::size_t frame = 0; frame < frames.size(); ++frame)
        for (int i = 0; i < count; ++i) {
            // A mote lives for exactly one list, starting at its own moment. Leaves go down with
            // age, the others up.
            const float age = part(static_cast<float>(frame) / frames.size() + jitter(i, 1)),
                        way = fall ? age : 1 - age;
            const float x = order.w * (0.12f + 0.76f * jitter(i, 2)) + std::sin(age * 2 * kPi + i) * 9,
                        y = order.h * (0.06f + 0.88f * way);
            // The first sine is 0 at birth and at the end, which hides the leap between top and
            // bottom. The second twinkles three whole times in a life.
            const float light = std::sin(age * kPi) * (0.5f + 0.5f * std::sin(age * 2 * kPi * 3 + i)),
                        r = 1.2f + 1.9f * jitter(i, 3);
            // Leaves take one of three fixed tones and ignore the order's colour. They are hard
            // spots without a halo, hence the continue.
            if (fall) {
                const std::uint32_t leaf[] = {0xE0A030, 0xC8682A, 0xA8B040};
                dab(frames[frame], x, y, r * 1.5f, leaf[i % 3], std::sin(age * kPi) * 0.95f, 1);
                continue;
            }
            // The wide coloured halo goes first so that the small white core stays bright on top.
            dab(frames[frame], x, y, r * 3.4f, colour, light * 0.35f);
            dab(frames[frame], x, y, r, 0xFFFFFF, light * 0.9f, 0.6f);
        }
    return frames;
}

Frames waterfall(const Order& order) {
    Frames frames = empty(order, 16);
    const Noise noise(static_cast<unsigned>(order.num("seed", 5)), 12);
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        const float t = static_cast<float>(frame) / frames.size();
        for (int y = 0; y < order.h; ++y)
            for (int x = 0; x < order.w; ++x) {
                const float fallen = static_cast<float>(y) / order.h, u = (x + 0.5f) / order.w * 2 - 1;
                // wide is half the breadth and grows towards the foot, with a slight wave. The
                // noise is stretched almost sixfold along y, which turns its blots into falling
                // streaks. They slide by 12 units in the list, the number also given to Noise
                // above; the seam closes only if the noise repeats after that distance.
                const float wide = 0.28f + 0.3f * fallen + 0.08f * std::sin(fallen * 9),
                            thick = noise.clouded(x * 0.32f, y * 0.055f - t * 12);
                // Fades out at the sides, over the first fourteenth and over the last sixth of the
                // height. Thick streaks may bring it above 1, so it is cut to 1 before it becomes
                // a byte.
                const float cover = std::clamp((1 - std::abs(u) / wide) * 2.2f, 0.0f, 1.0f) * (0.42f + 0.85f * thick) *
                                    std::min(1.0f, fallen * 14) * std::min(1.0f, (1 - fallen) * 6);
                if (cover < 0.02f) continue;
                const Colour tone = mixed(0x9FC4DC, 0xFFFFFF, std::clamp(thick * 1.7 - 0.3, 0.0, 1.0));
                std::uint8_t* pixel = frames[frame].at(x, y);
                pixel[0] = static_cast<std::uint8_t>(tone.r * 255), pixel[1] = static_cast<std::uint8_t>(tone.g * 255),
                pixel[2] = static_cast<std::uint8_t>(tone.b * 255);
                pixel[3] = static_cast<std::uint8_t>(std::min(1.0f, cover) * 225);
            }
        for (int i = 0; i < 14; ++i) {  // spray at its foot
            const float age = part(t + jitter(i, 1));
            dab(frames[frame], order.w * (0.5f + (jitter(i, 2) - 0.5f) * 0.7f), order.h * (0.94f - 0.1f * age),
                4 + 8 * age, 0xF4FAFF, 0.3f * (1 - age));
        }
    }
    return frames;
}

// A pennant on its pole; waves run from the pole to the tip.
Frames flag(const Order& order) {
    Frames frames = empty(order, 16);
    const Run& tones = tone::enamel(order.text("tone", "red"));
    const double w = order.w, h = order.h;
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        Canvas canvas(order.w, order.h);
        cairo_t* cairo = canvas.cairo();
        const double time = static_cast<double>(frame) / frames.size() * 2 * kPi, x0 = w * 0.08, high = h * 0.40;
        constexpr int kStrips = 26;
        for (int i = 0; i < kStrips; ++i) {
            // The wave is multiplied by u, so the cloth is still at the pole and swings widest at
            // the tip. Taking time off the angle sends the wave outwards, one whole wave in a
            // list.
            auto place = [&](int at) {
                const double u = static_cast<double>(at) / kStrips;
                return std::pair{x0 + u * w * 0.88, h * 0.08 + std::sin(u * 7 - time) * h * 0.075 * u + u * h * 0.05};
            };
            const auto [xa, ya] = place(i);
            const auto [xb, yb] = place(i + 1);
            // The cloth keeps its full height up to 0.62 of its length and then narrows to about
            // two thirds at the tip. slope has the sign of the wave's slant and chooses the
            // lighter or the darker tone of a fold.
            const double u = static_cast<double>(i) / kStrips, tip = u < 0.62 ? 1 : 1 - (u - 0.62) * 0.9,
                         slope = std::cos(u * 7 - time);
            const double a0 = high * (1 - tip) / 2, a1 = high * (1 + tip) / 2;
            // Both edges of a strip come from place, so neighbours fit together. The extra 0.6
            // lets them overlap, or cairo's soft edges would leave fine lines between them.
            canvas.polygon({{xa, ya + a0}, {xb + 0.6, yb + a0}, {xb + 0.6, yb + a1}, {xa, ya + a1}});
            const Colour cloth =
                slope > 0 ? mixed(tones[1], tones[0], slope * 0.7) : mixed(tones[1], tones[2], -slope * 0.8);
            canvas.flat(cloth);
            canvas.polygon(
                {{xa, ya + high * 0.40},
                 {xb + 0.6, yb + high * 0.40},
                 {xb + 0.6, yb + high * 0.60},
                 {xa, ya + high * 0.60}});
            canvas.flat(mixed(0xF2CB6C, cloth, 0.25));
        }
        // The pole comes after the cloth so that it covers the seam between them.
        cairo_rectangle(cairo, x0 - w * 0.025, h * 0.04, std::max(2.0, w * 0.03), h * 0.94);
        canvas.down(0, h, {0xD8B078, 0x7E5A34});
        canvas.disc(x0 - w * 0.01, h * 0.04, std::max(2.0, w * 0.04));
        canvas.flat(0xF2CB6C);
        frames[frame] = canvas.picture();
    }
    return frames;
}

// A fire that stands still and flickers, with its light around it and sparks above.
Frames fire(const Order& order) {
    Frames frames = empty(order, 12);
    const std::string colour = order.text("colour", "fire");
    // Names other than "fire" and "ghost" get the violet glow, while flame below receives the name
    // itself. A new colour therefore needs a glow here too.
    const std::uint32_t glow = colour == "fire" ? 0xFFA040 : colour == "ghost" ? 0x50F0B0 : 0xB070FF;
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        const float t = static_cast<float>(frame) / frames.size();
        dab(frames[frame], static_cast<float>(order.w) / 2, order.h * 0.74f, order.w * 0.48f, glow,
            0.26f + 0.05f * std::sin(t * 2 * kPi));
        over(
            frames[frame],
            flame(
                {.w = order.w,
                 .h = order.h,
                 .t = t,
                 .seed = static_cast<unsigned>(order.num("seed", 4)),
                 .footY = 0.1f,
                 .colour = colour}),
            0, 0);
        // Sparks climb from 0.7 to 0.08 of the height and fade to nothing by then, so their return
        // to the fire is not seen.
        for (int i = 0; i < 8; ++i) {
            const float age = part(t + jitter(i, 1));
            dab(frames[frame], order.w * (0.5f + (jitter(i, 2) - 0.5f) * 0.5f + 0.06f * std::sin(age * 8 + i)),
                order.h * (0.7f - 0.62f * age), 1.6f, 0xFFE8A0, (1 - age) * 0.9f, 1);
        }
    }
    return frames;
}

// Sparks leap around a ball of crystal.
Frames arcs(const Order& order) {
    Frames frames = empty(order, 8);
    const Tones& t = tones(order.text("colour", "storm"));
    const double middleX = order.w / 2.0, middleY = order.h / 2.0, reach = std::min(middleX, middleY) - 6;
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        Canvas canvas(order.w, order.h);
        cairo_t* cairo = canvas.cairo();
        cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
        // The bolts are new in each frame; what ties the list together is this fading, from 1 down
        // to 0.475 in the last of eight frames.
        const double fade = 1 - static_cast<double>(frame) / frames.size() * 0.6;
        for (int i = 0; i < 5; ++i) {
            // Seven a frame leaves room for the five bolts, so no two bolts in the list share a
            // seed.
            const int seed = static_cast<int>(frame) * 7 + i;
            const double a = jitter(seed, 1) * 2 * kPi, turn = (jitter(seed, 2) - 0.5) * 2.6;
            // canvas.line uses up the path, so it is built again for each of the three strokes.
            // The jitter is fixed by the seed, so they lie exactly on each other: a broad faint
            // one, a middle one and a thin bright core.
            auto path = [&] {
                cairo_new_path(cairo);
                for (int k = 0; k <= 7; ++k) {
                    const double u = k / 7.0, r = reach * (0.35 + 0.6 * u) + (jitter(seed, 10 + k) - 0.5) * reach * 0.3;
                    cairo_line_to(cairo, middleX + r * std::cos(a + turn * u), middleY + r * std::sin(a + turn * u));
                }
            };
            path();
            canvas.line(Colour(t.middle, 0.28 * fade), 7);
            path();
            canvas.line(Colour(t.light, 0.6 * fade), 3);
            path();
            canvas.line(Colour(t.white, 0.95 * fade), 1.2);
        }
        frames[frame] = canvas.picture();
    }
    return frames;
}

// Chooses the painter by the order's "what"; a name that is not listed makes at() throw
// std::out_of_range. A new painter has to be entered here to be reached.
Frames life(const Order& order) {
    static const std::map<std::string, Frames (*)(const Order&)> all = {
        {"stroll", stroll},
        {"stay", stay},
        {"drive", drive},
        {"smoke", smoke},
        {"cloud", cloud},
        {"birds", birds},
        {"butterflies", butterflies},
        {"motes", motes},
        {"fountain", fountainFrames},
        {"waterfall", waterfall},
        {"flag", flag},
        {"mill", mill},
        {"fire", fire},
        {"hover", hover},
        {"arcs", arcs}};
    return all.at(order.text("what"))(order);
}

}  // namespace

// "life" hands back frames, while "carriage" writes its own files through Output, so they stand in
// different lists.
Chapter lifeRecipes() {
    return {
        {"CityLife.cpp", "CityFolk.cpp", "Glow.cpp", "Noise.cpp", "solids"},
        {},
        {{"life", life}},
        {{"carriage", carriage}}};
}

}  // namespace art
