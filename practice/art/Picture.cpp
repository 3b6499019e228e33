#include "Picture.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace art {

namespace {

std::uint8_t byte(double v) { return std::uint8_t(std::clamp(v + 0.5, 0.0, 255.0)); }

// One source-over step for a single point; alpha 0 to 255.
void blend(std::uint8_t* d, const std::uint8_t* s, int alpha) {
    if (alpha <= 0) return;
    if (alpha >= 255) {
        d[0] = s[0], d[1] = s[1], d[2] = s[2], d[3] = 255;
        return;
    }
    const int rest = d[3] * (255 - alpha) / 255, sum = alpha + rest;
    for (int i = 0; i < 3; i++) d[i] = std::uint8_t((s[i] * alpha + d[i] * rest + sum / 2) / sum);
    d[3] = std::uint8_t(sum);
}

// The weights with which source points enter one target point along one axis.
struct Taps {
    int first = 0;
    std::vector<float> weights;
};

std::vector<Taps> lanczos(int from, int to) {
    const double ratio = double(from) / to, stretch = std::max(1.0, ratio), reach = 3 * stretch;
    std::vector<Taps> all(to);
    for (int i = 0; i < to; i++) {
        const double middle = (i + 0.5) * ratio;
        const int a = std::max(0, int(std::floor(middle - reach))), b = std::min(from, int(std::ceil(middle + reach)));
        Taps& t = all[i];
        t.first = a;
        double sum = 0;
        for (int k = a; k < b; k++) {
            const double x = std::abs((k + 0.5 - middle) / stretch) * std::numbers::pi;
            const double w = x < 1e-6 ? 1 : x < 3 * std::numbers::pi ? 3 * std::sin(x) * std::sin(x / 3) / (x * x) : 0;
            t.weights.push_back(float(w));
            sum += w;
        }
        for (float& w : t.weights) w = float(w / sum);
    }
    return all;
}

// Three passes of a running mean come close to a Gaussian.
void blurPlane(std::vector<float>& plane, int w, int h, double radius) {
    const int r = std::max(1, int(std::lround(radius * 0.94)));
    std::vector<float> line(std::max(w, h));
    auto pass = [&](float* p, int n, std::size_t step) {
        double sum = 0;
        for (int i = -r; i <= r; i++) sum += p[std::clamp(i, 0, n - 1) * step];
        for (int i = 0; i < n; i++) {
            line[i] = float(sum / (2 * r + 1));
            sum += p[std::min(n - 1, i + r + 1) * step] - p[std::max(0, i - r) * step];
        }
        for (int i = 0; i < n; i++) p[i * step] = line[i];
    };
    for (int k = 0; k < 3; k++) {
        for (int y = 0; y < h; y++) pass(&plane[std::size_t(y) * w], w, 1);
        for (int x = 0; x < w; x++) pass(&plane[x], h, w);
    }
}

}  // namespace

Picture crop(const Picture& p, Box b) {
    Picture out(b.w, b.h);
    const int x0 = std::max(0, -b.x), x1 = std::min(b.w, p.w - b.x);
    for (int y = std::max(0, -b.y); y < std::min(b.h, p.h - b.y); y++)
        if (x1 > x0) std::copy_n(p.at(b.x + x0, b.y + y), std::size_t(x1 - x0) * 4, out.at(x0, y));
    return out;
}

Box inked(const Picture& p, int moreThan) {
    int x0 = p.w, y0 = p.h, x1 = -1, y1 = -1;
    for (int y = 0; y < p.h; y++)
        for (int x = 0; x < p.w; x++)
            if (p.at(x, y)[3] > moreThan) {
                x0 = std::min(x0, x), x1 = std::max(x1, x);
                y0 = std::min(y0, y), y1 = y;
            }
    if (x1 < 0) return {0, 0, std::min(1, p.w), std::min(1, p.h)};
    return {x0, y0, x1 - x0 + 1, y1 - y0 + 1};
}

Picture fit(const Picture& p, double width, double height) {
    const int w = std::max(1, int(std::lround(width))), h = std::max(1, int(std::lround(height)));
    if (!p) return Picture(w, h);
    if (w == p.w && h == p.h) return p;
    const auto across = lanczos(p.w, w), down = lanczos(p.h, h);
    std::vector<float> rows(std::size_t(p.h) * w * 4);
    std::vector<float> line(std::size_t(p.w) * 4);
    for (int y = 0; y < p.h; y++) {
        const std::uint8_t* s = p.at(0, y);
        for (int x = 0; x < p.w; x++) {
            const float a = s[x * 4 + 3];
            for (int i = 0; i < 3; i++) line[x * 4 + i] = s[x * 4 + i] * a / 255;
            line[x * 4 + 3] = a;
        }
        float* o = &rows[std::size_t(y) * w * 4];
        for (int x = 0; x < w; x++) {
            const Taps& t = across[x];
            std::array<float, 4> sum{};
            const float* in = &line[std::size_t(t.first) * 4];
            for (float k : t.weights) {
                for (int i = 0; i < 4; i++) sum[i] += in[i] * k;
                in += 4;
            }
            std::copy_n(sum.data(), 4, o + x * 4);
        }
    }
    Picture out(w, h);
    std::vector<float> sums(std::size_t(w) * 4);
    for (int y = 0; y < h; y++) {
        std::fill(sums.begin(), sums.end(), 0.f);
        const Taps& t = down[y];
        for (std::size_t k = 0; k < t.weights.size(); k++) {
            const float* in = &rows[(t.first + k) * w * 4];
            for (int x = 0; x < w * 4; x++) sums[x] += in[x] * t.weights[k];
        }
        std::uint8_t* o = out.at(0, y);
        for (int x = 0; x < w; x++) {
            const float a = sums[x * 4 + 3];
            if (a < 0.5f) continue;
            for (int i = 0; i < 3; i++) o[x * 4 + i] = byte(sums[x * 4 + i] * 255 / std::max(1.f, a));
            o[x * 4 + 3] = byte(a);
        }
    }
    return out;
}

Picture scaled(const Picture& p, double factor) { return factor == 1 ? p : fit(p, p.w * factor, p.h * factor); }

Picture mirrored(const Picture& p) {
    Picture out(p.w, p.h);
    for (int y = 0; y < p.h; y++)
        for (int x = 0; x < p.w; x++) std::copy_n(p.at(x, y), 4, out.at(p.w - 1 - x, y));
    return out;
}

Picture turned(const Picture& p, double clockwise, double cx, double cy) {
    Picture out(p.w, p.h);
    const double a = clockwise * std::numbers::pi / 180, cs = std::cos(a), sn = std::sin(a);
    for (int y = 0; y < p.h; y++)
        for (int x = 0; x < p.w; x++) {
            const double dx = x + 0.5 - cx, dy = y + 0.5 - cy;
            const double u = cs * dx + sn * dy + cx - 0.5, v = -sn * dx + cs * dy + cy - 0.5;
            const int xi = int(std::floor(u)), yi = int(std::floor(v));
            if (xi < -1 || yi < -1 || xi >= p.w || yi >= p.h) continue;
            std::array<double, 4> sum{};
            for (int k = 0; k < 4; k++) {
                const int X = xi + (k & 1), Y = yi + (k >> 1);
                if (X < 0 || Y < 0 || X >= p.w || Y >= p.h) continue;
                const double w = (k & 1 ? u - xi : 1 - u + xi) * (k >> 1 ? v - yi : 1 - v + yi);
                const std::uint8_t* s = p.at(X, Y);
                for (int i = 0; i < 3; i++) sum[i] += s[i] * w * s[3];
                sum[3] += w * s[3];
            }
            if (sum[3] < 0.5) continue;
            std::uint8_t* o = out.at(x, y);
            for (int i = 0; i < 3; i++) o[i] = byte(sum[i] / sum[3]);
            o[3] = byte(sum[3]);
        }
    return out;
}

Picture turned(const Picture& p, double clockwise) { return turned(p, clockwise, p.w / 2.0, p.h / 2.0); }

void over(Picture& under, const Picture& top, double left, double upper, double alpha) {
    const int ox = int(std::lround(left)), oy = int(std::lround(upper)), strength = int(alpha * 256);
    for (int y = std::max(0, -oy); y < std::min(top.h, under.h - oy); y++)
        for (int x = std::max(0, -ox); x < std::min(top.w, under.w - ox); x++) {
            const std::uint8_t* s = top.at(x, y);
            if (s[3]) blend(under.at(ox + x, oy + y), s, s[3] * strength >> 8);
        }
}

void put(Picture& under, const Picture& top, double cx, double cy, double alpha) {
    over(under, top, cx - top.w / 2.0, cy - top.h / 2.0, alpha);
}

void addLight(Picture& under, const Picture& top, double cx, double cy, double strength) {
    const int ox = int(std::lround(cx - top.w / 2.0)), oy = int(std::lround(cy - top.h / 2.0));
    for (int y = std::max(0, -oy); y < std::min(top.h, under.h - oy); y++)
        for (int x = std::max(0, -ox); x < std::min(top.w, under.w - ox); x++) {
            const std::uint8_t* s = top.at(x, y);
            std::uint8_t* d = under.at(ox + x, oy + y);
            const double a = s[3] / 255.0 * strength;
            if (a <= 0) continue;
            for (int i = 0; i < 3; i++) d[i] = byte(d[i] * (d[3] ? 1.0 : 0.0) + s[i] * a);
            d[3] = std::max(d[3], byte(a * 255));
        }
}

void fade(Picture& p, double alpha) {
    for (std::size_t i = 3; i < p.px.size(); i += 4) p.px[i] = byte(p.px[i] * alpha);
}

Picture blurred(const Picture& p, double radius) {
    std::array<std::vector<float>, 4> planes;
    for (auto& plane : planes) plane.resize(std::size_t(p.w) * p.h);
    for (std::size_t k = 0; k < planes[0].size(); k++) {
        const float a = p.px[k * 4 + 3];
        for (int i = 0; i < 3; i++) planes[i][k] = p.px[k * 4 + i] * a / 255;
        planes[3][k] = a;
    }
    for (auto& plane : planes) blurPlane(plane, p.w, p.h, radius);
    Picture out(p.w, p.h);
    for (std::size_t k = 0; k < planes[0].size(); k++) {
        const float a = planes[3][k];
        if (a < 0.5f) continue;
        for (int i = 0; i < 3; i++) out.px[k * 4 + i] = byte(planes[i][k] * 255 / a);
        out.px[k * 4 + 3] = byte(a);
    }
    return out;
}

void sharpen(Picture& p, double radius, double strength) {
    const Picture soft = blurred(p, radius);
    for (std::size_t k = 0; k < p.px.size(); k += 4) {
        if (p.px[k + 3] < 128) continue;
        for (int i = 0; i < 3; i++) p.px[k + i] = byte(p.px[k + i] + (p.px[k + i] - soft.px[k + i]) * strength);
    }
}

Picture shadowOf(const Picture& p, double dx, double dy, double radius, double alpha) {
    std::vector<float> plane(std::size_t(p.w) * p.h);
    for (std::size_t k = 0; k < plane.size(); k++) plane[k] = p.px[k * 4 + 3];
    blurPlane(plane, p.w, p.h, radius);
    Picture soft(p.w, p.h), out(p.w, p.h);
    for (std::size_t k = 0; k < plane.size(); k++) {
        soft.px[k * 4] = 8, soft.px[k * 4 + 1] = 6, soft.px[k * 4 + 2] = 4;
        soft.px[k * 4 + 3] = byte(plane[k] * alpha);
    }
    over(out, soft, dx, dy);
    return out;
}

void keepInside(Picture& p, const Picture& mask) {
    for (std::size_t i = 3; i < std::min(p.px.size(), mask.px.size()); i += 4)
        p.px[i] = std::uint8_t(p.px[i] * mask.px[i] / 255);
}

void grade(Picture& p, Grade g) {
    const double tone[3] = {g.light * (1 + 0.06 * g.warm), g.light * (1 + 0.01 * g.warm),
                            g.light * (1 - 0.07 * g.warm)};
    for (std::size_t k = 0; k < p.px.size(); k += 4) {
        const double grey = (p.px[k] + p.px[k + 1] + p.px[k + 2]) / 3.0;
        for (int i = 0; i < 3; i++) p.px[k + i] = byte((grey + (p.px[k + i] - grey) * g.colour) * tone[i]);
    }
}

void haze(Picture& p, double strength, std::uint32_t colour) {
    for (std::size_t k = 0; k < p.px.size(); k += 4)
        for (int i = 0; i < 3; i++)
            p.px[k + i] = byte(p.px[k + i] * (1 - strength) + (colour >> (16 - 8 * i) & 255) * strength);
}

}  // namespace art
