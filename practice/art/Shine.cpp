// Lights that move over the interface: halos around faces, rays behind rewards, pointers, sweeps over buttons.
#include <cmath>
#include <map>
#include <numbers>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

constexpr double kPi = std::numbers::pi;

// Light runs around a frame: round or with the corners of a face.
Picture halo(const Order& order, double t) {
    // The outline runs this far inside the picture, which leaves room for the glow: at 9 the
    // widest stroke below is 15.5, so it reaches 7.75 outwards.
    const double w = order.w, h = order.h, edge = order.num("edge", 9), middleX = w / 2, middleY = h / 2;
    const bool disc = order.text("shape") == "disc";
    const Colour colour = order.colour("colour", 0xFFD870);
    Canvas canvas(order.w, order.h);
    auto outline = [&](double grow) {
        if (disc)
            canvas.oval(middleX, middleY, middleX - edge + grow, middleY - edge + grow);
        else
            canvas.roundRect(edge - grow, edge - grow, w - 2 * edge + 2 * grow, h - 2 * edge + 2 * grow, 8 + grow);
    };
    // One full wave for t from 0 to 1, between 0.44 and 1, so the last frame leads back into the
    // first.
    const double pulse = 0.72 + 0.28 * std::sin(t * 2 * kPi);
    // Six faint strokes from wide to narrow lie over each other, so the light is strongest on the
    // line itself and fades to both sides.
    for (int i = 5; i >= 0; --i) {
        outline(0);
        canvas.line(colour.faint(0.13 * pulse), 2.0 + i * edge * 0.3);
    }
    outline(0);
    canvas.line(mixed(colour, 0xFFFFFF, 0.45).faint(0.85), 1.8);
    for (int comet = 0; comet < 2; ++comet)
        for (int i = 0; i < 16; ++i) {
            // Two comets run half a turn apart. Each is a row of 16 dots, every dot 0.012 of a
            // turn behind the one before, which makes a tail of 0.18 turns.
            const double turn = (t + comet * 0.5 - i * 0.012) * 2 * kPi;
            double x = std::cos(turn), y = std::sin(turn);
            // Dividing by the larger part pushes a point of the circle out to the square: at 30
            // degrees 0.87, 0.5 becomes 1, 0.58, and at 45 degrees it lands in the corner.
            if (!disc) {  // onto the square
                const double far = std::max(std::abs(x), std::abs(y));
                x = std::clamp(x / far, -1.0, 1.0), y = std::clamp(y / far, -1.0, 1.0);
            }
            // Divided by 18, not 16, so that even the last dot keeps a sixth of the radius.
            const double r = edge * 0.62 * (1 - i / 18.0);
            const double px = middleX + x * (middleX - edge), py = middleY + y * (middleY - edge);
            canvas.disc(px, py, r * 1.5);
            canvas.glow(
                px, py, 0, r * 1.5,
                {Colour(0xFFFFFF, 0.5 * (1 - i / 16.0)), colour.faint(0.22 * (1 - i / 16.0)), colour.faint(0)});
        }
    return canvas.picture();
}

// Sun rays that turn; the wheel looks the same after one ray. `bold` ones are seen on a bright meadow, too.
Picture turningRays(const Order& order, double t) {
    const double middleX = order.w / 2.0, middleY = order.h / 2.0, reach = std::min(middleX, middleY);
    const Colour colour = order.colour("colour", 0xFFD870);
    const bool bold = order.num("bold") != 0;
    const double near = bold ? 1 : 0.5, far = bold ? 0.85 : 0.2;
    Canvas canvas(order.w, order.h);
    // The dark ground has to be drawn before the rays, or it would cover them.
    if (bold) {
        canvas.disc(middleX, middleY, reach);
        canvas.glow(middleX, middleY, 0, reach, {Colour(0x5A2600, 0.75), Colour(0x5A2600, 0.5), Colour(0x5A2600, 0)});
    }
    constexpr int kRays = 10;
    for (int i = 0; i < kRays; ++i)
        for (int kind : {0, 1}) {
            // Broad rays turn one way and narrow ones the other, each by one ray's distance, 36
            // degrees, while t goes from 0 to 1. Every ray then stands where its neighbour began,
            // so the loop closes without a jump.
            const double turn = (i + (kind ? 0.5 + t : -t)) * 2 * kPi / kRays, d = kPi / kRays * (kind ? 0.34 : 0.6),
                         length = reach * (kind ? 0.96 : 0.84);
            canvas.polygon(
                {{middleX, middleY},
                 {middleX + length * std::cos(turn - d), middleY + length * std::sin(turn - d)},
                 {middleX + length * std::cos(turn + d), middleY + length * std::sin(turn + d)}});
            // The light is gone at 0.96 of the length, before the straight outer side of the
            // triangle, which comes as near as 0.98 for the broad rays; so that side does not
            // show.
            canvas.glow(
                middleX, middleY, reach * 0.05, length * 0.96,
                {colour.faint(near), colour.faint(far), colour.faint(0)});
        }
    canvas.disc(middleX, middleY, reach * 0.6);
    canvas.glow(middleX, middleY, 0, reach * 0.6, {Colour(0xFFF8DC, 0.55), colour.faint(0.22), colour.faint(0)});
    return canvas.picture();
}

// Rings that open like on water: here, tap here.
Picture openingRings(const Order& order, double t) {
    // The 4 points left free hold half the width of the line. With "flat" the rings are ovals in
    // the proportions of the picture: at 200 by 80 the largest is 96 wide and 38.4 high, from its
    // middle.
    const double middleX = order.w / 2.0, middleY = order.h / 2.0, reach = std::min(middleX, middleY) - 4,
                 flat = order.num("flat") ? static_cast<double>(order.h) / order.w : 1;
    const Colour colour = order.colour("colour", 0xFFD24A);
    Canvas canvas(order.w, order.h);
    for (int i = 0; i < 3; ++i) {
        // The rings are a third of the loop apart, and each grows from a quarter of its full
        // radius to the whole. Its strength is zero at both ends, so the leap back to the small
        // ring is not seen.
        const double age = std::fmod(t + i / 3.0, 1.0),
                     r = (order.num("flat") ? middleX - 4 : reach) * (0.25 + 0.75 * age),
                     strength = std::sin(age * kPi);
        canvas.oval(middleX, middleY, r, r * flat);
        canvas.line(colour.faint(0.35 * strength), 7 * (1 - age * 0.5));
        canvas.oval(middleX, middleY, r, r * flat);
        canvas.line(mixed(colour, 0xFFFFFF, 0.5).faint(0.95 * strength), 2.4 * (1 - age * 0.4));
    }
    return canvas.picture();
}

// A band of light crosses a button or a word; a breath of darkness before it returns.
Picture sweep(const Order& order, double t) {
    // The band starts at -h and is at w + h when t is 2/3; the last third of the loop is the
    // pause. Its widest strip reaches 0.92 h to each side, slant included, so it is wholly outside
    // at both points.
    const double w = order.w, h = order.h, x = -h + (w + 2 * h) * t * 1.5, inset = order.num("edge", 6);
    const Colour colour = order.colour("colour", 0xFFFFFF);
    Canvas canvas(order.w, order.h), mask(order.w, order.h);
    // Seven strips, each wider than the last, share one middle: there their faint light adds up to
    // about 0.59, and it falls off in steps towards the sides.
    for (int i = 0; i < 7; ++i) {
        const double wide = h * (0.08 + 0.09 * i);
        canvas.polygon(
            {{x - wide + h * 0.3, 0}, {x + wide + h * 0.3, 0}, {x + wide - h * 0.3, h}, {x - wide - h * 0.3, h}});
        canvas.flat(colour.faint(0.12));
    }
    canvas.roundRect(inset - 2, inset - 2, w - 2 * inset + 4, h - 2 * inset + 4, 11);
    canvas.line(mixed(colour, 0xFFD24A, 0.6).faint(0.35 + 0.35 * std::sin(t * 2 * kPi)), 3);
    // Two points wider than the outline above, so that the cut takes away the band outside the
    // button but leaves the line of width 3 whole.
    mask.roundRect(inset - 4, inset - 4, w - 2 * inset + 8, h - 2 * inset + 8, 12);
    mask.flat(0xFFFFFF);
    Picture out = canvas.picture();
    keepInside(out, mask.picture());
    return out;
}

// A medal over which light passes.
Picture seal(const Order& order, double t) {
    Picture out = medal(
        {.icon = order.text("icon"), .tone = order.text("tone", "violet"), .caption = order.text("caption")}, order.w);
    // The middle of the band goes from -0.6 to 1.6 of the size. It has left the medal at about t =
    // 0.8, so a short rest follows before the loop begins again.
    const double size = order.w, x = size * (2.2 * t - 0.6);
    Canvas light(order.w, order.w), mask(order.w, order.w);
    for (int i = 0; i < 5; ++i) {
        const double wide = size * (0.03 + 0.03 * i);
        light.polygon({{x - wide + size * 0.2, 0}, {x + wide + size * 0.2, 0}, {x + wide, size}, {x - wide, size}});
        light.flat(Colour(0xFFFFFF, 0.1));
    }
    // The band is cut to this disc before it is laid on the medal, since it would otherwise light
    // up the corners of the square as well.
    mask.disc(size / 2, size / 2, size * 0.45);
    mask.flat(0xFFFFFF);
    Picture band = light.picture();
    keepInside(band, mask.picture());
    put(out, band, size / 2, size / 2);
    return out;
}

// Four-pointed stars that flash here and there.
Picture sparkles(const Order& order, double t) {
    const Colour colour = order.colour("colour", 0xFFF2B8);
    Canvas canvas(order.w, order.h);
    const int count = static_cast<int>(order.num("count", 7));
    for (int i = 0; i < count; ++i) {
        // Steps of 0.618 shift each star's flash against the others. The strength is zero at both
        // ends of its age, so the wrap is not seen.
        const double age = std::fmod(t + i * 0.618, 1.0), strength = std::pow(std::sin(age * kPi), 2);
        // The place depends on i alone, so a star stays put through all frames. The remainders
        // scatter the stars and keep their middles between 14 and 86 percent across and 16 and 84
        // percent down.
        const double x = order.w * (0.14 + 0.72 * std::fmod(i * 0.618 + 0.1, 1.0)),
                     y = order.h * (0.16 + 0.68 * std::fmod(i * 0.377 + 0.3, 1.0));
        // The 0.1 keeps the radius above zero while a star is dark.
        const double r = std::min(order.w, order.h) * (0.09 + 0.07 * (i % 3)) * strength + 0.1;
        // Two thin diamonds at right angles make the four points; each is 0.12 times as broad as
        // it is long.
        for (double turn : {0.0, kPi / 2}) {
            const double cosine = std::cos(turn), sine = std::sin(turn);
            canvas.polygon(
                {{x + cosine * r, y + sine * r},
                 {x - sine * r * 0.12, y + cosine * r * 0.12},
                 {x - cosine * r, y - sine * r},
                 {x + sine * r * 0.12, y - cosine * r * 0.12}});
            canvas.flat(Colour(0xFFFFFF, 0.95 * strength));
        }
        canvas.disc(x, y, r * 0.8);
        canvas.glow(x, y, 0, r * 0.8, {colour.faint(0.8 * strength), colour.faint(0.25 * strength), colour.faint(0)});
    }
    return canvas.picture();
}

// Clouds close over the screen and open again when a scene changes. They are drawn small and seen large, so all is
// soft.
Picture curtain(const Order& order, double t) {
    const double shut = order.num("opens") ? 1 - t : t, w = order.w, h = order.h;
    constexpr int kPuffs = 620;
    // A number from 0 up to 1 that depends only on i and k. Every frame thus gets the same puffs,
    // merely moved; real dice would make the clouds flicker.
    auto chance = [](int i, int k) {
        const double v = std::sin(i * 12.9898 + k * 78.233) * 43758.5453;
        return v - std::floor(v);
    };
    // From 0.02 to 0.64 of the width: the two sides meet at about 0.77 of the way and overlap from
    // there on.
    const double reach = w * (0.62 * shut + 0.02);  // how far the clouds have come from each side
    Canvas canvas(order.w, order.h);
    const double solid = std::max(0.0, reach - h * 0.22);  // behind the puffs
    for (double x : {0.0, w - solid}) {
        cairo_rectangle(canvas.cairo(), x, 0, solid, h);
        canvas.flat(0xDDE1EA);
    }
    for (int i = 0; i < kPuffs; ++i) {  // from the edges inwards, so that the front lies on top
        const double behind = (1 - static_cast<double>(i) / kPuffs) * w * 0.62,
                     r = h * (0.05 + 0.10 * chance(i, 1) * chance(i, 4));
        const double x = reach - behind + (chance(i, 2) - 0.5) * h * 0.3, y = h * chance(i, 3);
        // Tested before mirroring, so the one test on the left serves both sides.
        if (x + r < 0) continue;
        // Odd puffs are mirrored to the right, so the two fronts share the puffs without being
        // alike.
        const double px = i % 2 ? w - x : x;
        canvas.disc(px, y, r);
        canvas.glow(
            px - r * 0.2, y - r * 0.45, r * 0.1, r * 1.3,
            {0xFFFEF8, 0xF6EEE2, Colour(0xD6DCE8, 0.95), Colour(0xB4C0D4, 0.5)});
    }
    Picture out = blurred(canvas.picture(), 0.8);
    // Gaps between puffs may still be clear, so the closed curtain is made fully opaque and
    // nothing of the scene shows through. With 12 frames this concerns just one: the last when
    // closing, the first when opening.
    if (shut > 0.98)
        for (std::size_t k = 0; k < out.px.size(); k += 4) out.px[k + 3] = 255;
    return out;
}

// Makes the frames of one effect, picked by "what"; a name that is not in the table makes at()
// throw.
std::vector<Picture> shine(const Order& order) {
    static const std::map<std::string, Picture (*)(const Order&, double)> all = {
        {"halo", halo},         {"rays", turningRays}, {"rings", openingRings}, {"sweep", sweep},
        {"sparkles", sparkles}, {"curtain", curtain},  {"seal", seal}};
    const auto draw = all.at(order.text("what"));
    const int count = static_cast<int>(order.num("frames", 12));
    std::vector<Picture> frames;
    // Loops stop one step short of t = 1, because frame 0 follows and looks the same: 12 frames
    // end at 11/12. The curtain does not loop and has to reach 1, or it would never be quite shut.
    for (int i = 0; i < count; ++i)
        frames.push_back(draw(order, static_cast<double>(i) / (order.text("what") == "curtain" ? count - 1 : count)));
    return frames;
}

}  // namespace

// One step of the light that runs around a chosen face: "…_00" to "…_12".
Picture glowFrame(const Order& order) { return halo(order, order.number(0) / 13.0); }

// Laid behind a bar that fills, so that it seems to burn.
Picture glowBar(const Order& order) {
    Canvas canvas(order.w, order.h);
    // Each layer lies 1.6 points further inside, so the light grows from 0.09 at the rim to about
    // 0.53 where all eight overlap.
    for (int i = 0; i < 8; ++i) {
        canvas.roundRect(i * 1.6, i * 1.6, order.w - i * 3.2, order.h - i * 3.2, order.h / 2.0);
        canvas.flat(Colour(0xFFC04A, 0.09));
    }
    return canvas.picture();
}

// The first two return a single picture and stand among the drawings; "shine" returns a list of
// frames and so belongs to the films.
Chapter shineRecipes() {
    return {{"Shine.cpp"}, {{"glow_frame", glowFrame}, {"glow_bar", glowBar}}, {{"shine", shine}}};
}

}  // namespace art
