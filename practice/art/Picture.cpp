/*
 * Edits pictures in memory: cutting, resizing, turning, layering, blurring and toning. Functions
 * that need the untouched source while they work build and return a new picture; the others change
 * the one they are given. Where neighbouring points are averaged, colours are weighted by alpha
 * first and divided by the resulting alpha afterwards, so clear points do not tint the result.
 * Layering runs through over into blend, and blurred and shadowOf both rest on blurPlane.
 */
#include "Picture.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace art {

namespace {

// Adding a half before truncation rounds to nearest, and the clamp catches overshoot, such as that
// from negative lanczos weights.
std::uint8_t byte(double v) { return static_cast<std::uint8_t>(std::clamp(v + 0.5, 0.0, 255.0)); }

// One source-over step for a single point; alpha 0 to 255.
void blend(std::uint8_t* pixel, const std::uint8_t* top, int alpha) {
    if (alpha <= 0) return;
    if (alpha >= 255) {
        pixel[0] = top[0], pixel[1] = top[1], pixel[2] = top[2], pixel[3] = 255;
        return;
    }
    // rest is how much of the lower point still shows. With alpha 128 over an opaque point it is
    // 127 and sum is 255; adding sum / 2 below rounds the quotient.
    const int rest = pixel[3] * (255 - alpha) / 255, sum = alpha + rest;
    for (int i = 0; i < 3; ++i)
        pixel[i] = static_cast<std::uint8_t>((top[i] * alpha + pixel[i] * rest + sum / 2) / sum);
    pixel[3] = static_cast<std::uint8_t>(sum);
}

// The weights with which source points enter one target point along one axis.
struct Taps {
    int first = 0;
    std::vector<float> weights;
};

// Builds the taps for each target point. When shrinking, the kernel widens with the ratio so that
// source points in between still count: from 400 to 100, reach is 12, and target 0 has its middle
// at 2 and takes sources 0 to 13.
std::vector<Taps> lanczos(int from, int to) {
    const double ratio = static_cast<double>(from) / to, stretch = std::max(1.0, ratio), reach = 3 * stretch;
    std::vector<Taps> all(to);
    for (int i = 0; i < to; ++i) {
        const double middle = (i + 0.5) * ratio;
        const int first = std::max(0, static_cast<int>(std::floor(middle - reach))),
                  end = std::min(from, static_cast<int>(std::ceil(middle + reach)));
        Taps& taps = all[i];
        taps.first = first;
        double sum = 0;
        for (int tap = first; tap < end; ++tap) {
            const double x = std::abs((tap + 0.5 - middle) / stretch) * std::numbers::pi;
            const double w = x < 1e-6 ? 1 : x < 3 * std::numbers::pi ? 3 * std::sin(x) * std::sin(x / 3) / (x * x) : 0;
            taps.weights.push_back(static_cast<float>(w));
            sum += w;
        }
        // A sum of 1 keeps the brightness at the borders, where part of the kernel is cut off.
        for (float& w : taps.weights) w = static_cast<float>(w / sum);
    }
    return all;
}

// Three passes of a running mean come close to a Gaussian.
void blurPlane(std::vector<float>& plane, int w, int h, double radius) {
    // Radius 10 gives r = 9, a window of 19 points. Even radius 0 blurs a little, as r is at least
    // 1.
    const int r = std::max(1, static_cast<int>(std::lround(radius * 0.94)));
    std::vector<float> line(std::max(w, h));
    // Averages one row (step 1) or column (step w), adding the point that enters the window and
    // subtracting the one that leaves. Clamped indexes repeat the border point. Means wait in line
    // because the sum still needs the old values of p.
    auto pass = [&](float* p, int count, std::size_t step) {
        double sum = 0;
        for (int i = -r; i <= r; ++i) sum += p[std::clamp(i, 0, count - 1) * step];
        for (int i = 0; i < count; ++i) {
            line[i] = static_cast<float>(sum / (2 * r + 1));
            sum += p[std::min(count - 1, i + r + 1) * step] - p[std::max(0, i - r) * step];
        }
        for (int i = 0; i < count; ++i) p[i * step] = line[i];
    };
    for (int round = 0; round < 3; ++round) {
        for (int y = 0; y < h; ++y) pass(&plane[static_cast<std::size_t>(y) * w], w, 1);
        for (int x = 0; x < w; ++x) pass(&plane[x], h, w);
    }
}

}  // namespace

// The box may stick out on any side. With x = -5 and width 20 on a picture 10 wide, x0 is 5 and x1
// is 15, so ten points land in columns 5 to 14.
Picture crop(const Picture& picture, Box box) {
    Picture out(box.w, box.h);
    const int x0 = std::max(0, -box.x), x1 = std::min(box.w, picture.w - box.x);
    for (int y = std::max(0, -box.y); y < std::min(box.h, picture.h - box.y); ++y)
        if (x1 > x0)
            std::copy_n(picture.at(box.x + x0, box.y + y), static_cast<std::size_t>(x1 - x0) * 4, out.at(x0, y));
    return out;
}

Box inked(const Picture& picture, int moreThan) {
    int x0 = picture.w, y0 = picture.h, x1 = -1, y1 = -1;
    for (int y = 0; y < picture.h; ++y)
        for (int x = 0; x < picture.w; ++x)
            if (picture.at(x, y)[3] > moreThan) {
                x0 = std::min(x0, x), x1 = std::max(x1, x);
                y0 = std::min(y0, y), y1 = y;
            }
    // No point passed the test: a box of one point is returned, or of none if the picture is
    // empty.
    if (x1 < 0) return {0, 0, std::min(1, picture.w), std::min(1, picture.h)};
    return {x0, y0, x1 - x0 + 1, y1 - y0 + 1};
}

// Resamples rows first, then columns, which takes far fewer products than a two-dimensional
// kernel. rows holds the halfway stage, already w wide but still picture.h high. Target sides are
// rounded and at least 1.
Picture fit(const Picture& picture, double width, double height) {
    const int w = std::max(1, static_cast<int>(std::lround(width))),
              h = std::max(1, static_cast<int>(std::lround(height)));
    if (!picture) return Picture(w, h);
    if (w == picture.w && h == picture.h) return picture;
    const auto across = lanczos(picture.w, w), down = lanczos(picture.h, h);
    std::vector<float> rows(static_cast<std::size_t>(picture.h) * w * 4);
    std::vector<float> line(static_cast<std::size_t>(picture.w) * 4);
    for (int y = 0; y < picture.h; ++y) {
        const std::uint8_t* pixel = picture.at(0, y);
        for (int x = 0; x < picture.w; ++x) {
            const float alpha = pixel[x * 4 + 3];
            for (int i = 0; i < 3; ++i) line[x * 4 + i] = pixel[x * 4 + i] * alpha / 255;
            line[x * 4 + 3] = alpha;
        }
        float* target = &rows[static_cast<std::size_t>(y) * w * 4];
        for (int x = 0; x < w; ++x) {
            const Taps& taps = across[x];
            std::array<float, 4> sum{};
            const float* in = &line[static_cast<std::size_t>(taps.first) * 4];
            for (float tap : taps.weights) {
                for (int i = 0; i < 4; ++i) sum[i] += in[i] * tap;
                in += 4;
            }
            std::copy_n(sum.data(), 4, target + x * 4);
        }
    }
    Picture out(w, h);
    std::vector<float> sums(static_cast<std::size_t>(w) * 4);
    for (int y = 0; y < h; ++y) {
        std::fill(sums.begin(), sums.end(), 0.0f);
        const Taps& taps = down[y];
        for (std::size_t tap = 0; tap < taps.weights.size(); ++tap) {
            const float* in = &rows[(taps.first + tap) * w * 4];
            for (int x = 0; x < w * 4; ++x) sums[x] += in[x] * taps.weights[tap];
        }
        std::uint8_t* target = out.at(0, y);
        for (int x = 0; x < w; ++x) {
            const float alpha = sums[x * 4 + 3];
            if (alpha < 0.5f) continue;
            // Undoes the weighting by alpha: 50 at alpha 128 becomes 50 * 255 / 128, rounded to
            // 100. The floor of 1 limits the gain for alphas between 0.5 and 1.
            for (int i = 0; i < 3; ++i) target[x * 4 + i] = byte(sums[x * 4 + i] * 255 / std::max(1.0f, alpha));
            target[x * 4 + 3] = byte(alpha);
        }
    }
    return out;
}

Picture scaled(const Picture& picture, double factor) {
    return factor == 1 ? picture : fit(picture, picture.w * factor, picture.h * factor);
}

Picture mirrored(const Picture& picture) {
    Picture out(picture.w, picture.h);
    for (int y = 0; y < picture.h; ++y)
        for (int x = 0; x < picture.w; ++x) std::copy_n(picture.at(x, y), 4, out.at(picture.w - 1 - x, y));
    return out;
}

// Walks the target and looks up where each point came from, so rounding leaves no holes. At 90
// degrees v follows -dx, so what lay above the centre ends up to its right. What turns past the
// border is cut.
Picture turned(const Picture& picture, double clockwise, double cx, double cy) {
    Picture out(picture.w, picture.h);
    const double turn = clockwise * std::numbers::pi / 180, cosine = std::cos(turn), sine = std::sin(turn);
    for (int y = 0; y < picture.h; ++y)
        for (int x = 0; x < picture.w; ++x) {
            const double dx = x + 0.5 - cx, dy = y + 0.5 - cy;
            const double u = cosine * dx + sine * dy + cx - 0.5, v = -sine * dx + cosine * dy + cy - 0.5;
            const int xi = static_cast<int>(std::floor(u)), yi = static_cast<int>(std::floor(v));
            // An index of -1 may pass because its neighbour at 0 still counts; mixing with the
            // clear outside softens the edge.
            if (xi < -1 || yi < -1 || xi >= picture.w || yi >= picture.h) continue;
            std::array<double, 4> sum{};
            for (int corner = 0; corner < 4; ++corner) {
                const int nearX = xi + (corner & 1), nearY = yi + (corner >> 1);
                if (nearX < 0 || nearY < 0 || nearX >= picture.w || nearY >= picture.h) continue;
                // Bit 0 of corner picks the right column, bit 1 the lower row. For u = 2.25,
                // columns 2 and 3 weigh 0.75 and 0.25.
                const double w = (corner & 1 ? u - xi : 1 - u + xi) * (corner >> 1 ? v - yi : 1 - v + yi);
                const std::uint8_t* pixel = picture.at(nearX, nearY);
                for (int i = 0; i < 3; ++i) sum[i] += pixel[i] * w * pixel[3];
                sum[3] += w * pixel[3];
            }
            if (sum[3] < 0.5) continue;
            std::uint8_t* target = out.at(x, y);
            for (int i = 0; i < 3; ++i) target[i] = byte(sum[i] / sum[3]);
            target[3] = byte(sum[3]);
        }
    return out;
}

Picture turned(const Picture& picture, double clockwise) {
    return turned(picture, clockwise, picture.w / 2.0, picture.h / 2.0);
}

void over(Picture& under, const Picture& top, double left, double upper, double alpha) {
    const int ox = static_cast<int>(std::lround(left)), oy = static_cast<int>(std::lround(upper)),
              strength = static_cast<int>(alpha * 256);
    for (int y = std::max(0, -oy); y < std::min(top.h, under.h - oy); ++y)
        for (int x = std::max(0, -ox); x < std::min(top.w, under.w - ox); ++x) {
            const std::uint8_t* pixel = top.at(x, y);
            if (pixel[3]) blend(under.at(ox + x, oy + y), pixel, pixel[3] * strength >> 8);
        }
}

void put(Picture& under, const Picture& top, double cx, double cy, double alpha) {
    over(under, top, cx - top.w / 2.0, cy - top.h / 2.0, alpha);
}

void fade(Picture& picture, double alpha) {
    for (std::size_t i = 3; i < picture.px.size(); i += 4) picture.px[i] = byte(picture.px[i] * alpha);
}

Picture blurred(const Picture& picture, double radius) {
    std::array<std::vector<float>, 4> planes;
    for (auto& plane : planes) plane.resize(static_cast<std::size_t>(picture.w) * picture.h);
    for (std::size_t k = 0; k < planes[0].size(); ++k) {
        const float alpha = picture.px[k * 4 + 3];
        for (int i = 0; i < 3; ++i) planes[i][k] = picture.px[k * 4 + i] * alpha / 255;
        planes[3][k] = alpha;
    }
    for (auto& plane : planes) blurPlane(plane, picture.w, picture.h, radius);
    Picture out(picture.w, picture.h);
    for (std::size_t k = 0; k < planes[0].size(); ++k) {
        const float alpha = planes[3][k];
        if (alpha < 0.5f) continue;
        for (int i = 0; i < 3; ++i) out.px[k * 4 + i] = byte(planes[i][k] * 255 / alpha);
        out.px[k * 4 + 3] = byte(alpha);
    }
    return out;
}

// Pushes each colour away from its blurred surroundings: 120 where soft has 100 becomes 130 at
// strength 0.5. Points less than half opaque keep their colour.
void sharpen(Picture& picture, double radius, double strength) {
    const Picture soft = blurred(picture, radius);
    for (std::size_t k = 0; k < picture.px.size(); k += 4) {
        if (picture.px[k + 3] < 128) continue;
        for (int i = 0; i < 3; ++i)
            picture.px[k + i] = byte(picture.px[k + i] + (picture.px[k + i] - soft.px[k + i]) * strength);
    }
}

// Returns the shadow alone, without the picture. Only alpha is blurred, since the colour is one
// dark tone throughout. The result has the size of the source, so a shadow that reaches past the
// border is cut unless the source has a clear margin.
Picture shadowOf(const Picture& picture, double dx, double dy, double radius, double alpha) {
    std::vector<float> plane(static_cast<std::size_t>(picture.w) * picture.h);
    for (std::size_t k = 0; k < plane.size(); ++k) plane[k] = picture.px[k * 4 + 3];
    blurPlane(plane, picture.w, picture.h, radius);
    Picture soft(picture.w, picture.h), out(picture.w, picture.h);
    for (std::size_t k = 0; k < plane.size(); ++k) {
        soft.px[k * 4] = 8, soft.px[k * 4 + 1] = 6, soft.px[k * 4 + 2] = 4;
        soft.px[k * 4 + 3] = byte(plane[k] * alpha);
    }
    over(out, soft, dx, dy);
    return out;
}

// Points are paired by index, so rows line up only if both widths agree. An alpha of 200 under a
// mask of 128 becomes 100.
void keepInside(Picture& picture, const Picture& mask) {
    for (std::size_t i = 3; i < std::min(picture.px.size(), mask.px.size()); i += 4)
        picture.px[i] = static_cast<std::uint8_t>(picture.px[i] * mask.px[i] / 255);
}

void grade(Picture& picture, Grade wanted) {
    // At warm = 1 red rises by 6 percent and green by 1, while blue falls by 7.
    const double tone[3] = {
        wanted.light * (1 + 0.06 * wanted.warm), wanted.light * (1 + 0.01 * wanted.warm),
        wanted.light * (1 - 0.07 * wanted.warm)};
    for (std::size_t k = 0; k < picture.px.size(); k += 4) {
        const double grey = (picture.px[k] + picture.px[k + 1] + picture.px[k + 2]) / 3.0;
        // colour scales the distance from grey: with grey at 120, a value of 200 becomes 160 at
        // 0.5, before tone is applied.
        for (int i = 0; i < 3; ++i)
            picture.px[k + i] = byte((grey + (picture.px[k + i] - grey) * wanted.colour) * tone[i]);
    }
}

// The colour is packed as 0xRRGGBB, hence shifts of 16, 8 and 0. Red 100 at strength 0.25 towards
// 0xC4 (196) becomes 75 + 49 = 124.
void haze(Picture& picture, double strength, std::uint32_t colour) {
    for (std::size_t k = 0; k < picture.px.size(); k += 4)
        for (int i = 0; i < 3; ++i)
            picture.px[k + i] = byte(picture.px[k + i] * (1 - strength) + (colour >> (16 - 8 * i) & 255) * strength);
}

}  // namespace art
