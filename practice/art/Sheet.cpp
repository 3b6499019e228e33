#include "Sheet.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numeric>

namespace art {

namespace {

void repeatEdges(Picture& p, Box b) {
    auto copy = [&](int fromX, int fromY, int x, int y) {
        if (x >= 0 && y >= 0 && x < p.w && y < p.h) std::copy_n(p.at(fromX, fromY), 4, p.at(x, y));
    };
    for (int x = b.x; x < b.x + b.w; x++) copy(x, b.y, x, b.y - 1), copy(x, b.y + b.h - 1, x, b.y + b.h);
    for (int y = b.y; y < b.y + b.h; y++) copy(b.x, y, b.x - 1, y), copy(b.x + b.w - 1, y, b.x + b.w, y);
}

}  // namespace

Sheet packed(const std::vector<Frame>& frames, const std::string& textureName, Margins margins) {
    constexpr int kWidest = 2048;
    const int gap = margins == Margins::Whole ? 2 : 1;
    std::vector<Box> ink;
    std::size_t area = 0;
    int broadest = 1;
    for (const Frame& f : frames) {
        ink.push_back(gap == 2 ? Box{0, 0, f.picture.w, f.picture.h} : inked(f.picture));
        area += std::size_t(ink.back().w + gap) * (ink.back().h + gap);
        broadest = std::max(broadest, ink.back().w);
    }
    // Shelves, highest frames first; about square.
    const int width = std::clamp(int(std::sqrt(double(area)) * 1.1), broadest, std::max(broadest, kWidest));
    std::vector<std::size_t> order(frames.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::greater{}, [&](std::size_t i) { return ink[i].h; });
    std::vector<std::pair<int, int>> place(frames.size());
    int x = 0, y = 0, shelf = 0, right = 0;
    for (std::size_t i : order) {
        if (x + ink[i].w > width) x = 0, y += shelf + gap, shelf = 0;
        place[i] = {x, y};
        x += ink[i].w + gap;
        shelf = std::max(shelf, ink[i].h);
        right = std::max(right, x - gap);
    }
    Sheet sheet{Picture(std::max(1, right), std::max(1, y + shelf)), Value::record({{"texture", textureName}})};
    Value list = Value::record();
    for (std::size_t i = 0; i < frames.size(); i++) {
        const Picture& p = frames[i].picture;
        const Box b = ink[i];
        const auto [px, py] = place[i];
        for (int row = 0; row < b.h; row++)
            std::copy_n(p.at(b.x, b.y + row), std::size_t(b.w) * 4, sheet.texture.at(px, py + row));
        if (gap == 2) repeatEdges(sheet.texture, {px, py, b.w, b.h});
        list.set(frames[i].name, Value::list({px, py, b.w, b.h, b.x, b.y, p.w, p.h}));
    }
    sheet.list.set("frames", list);
    return sheet;
}

void writeAnimation(Output& out, const std::string& path, const std::vector<Picture>& pictures) {
    const std::string name = path.substr(path.rfind('/') + 1);
    std::vector<Frame> frames;
    for (std::size_t i = 0; i < pictures.size(); i++) {
        char number[32];
        std::snprintf(number, sizeof number, "_%02zu.png", i);
        frames.push_back({name + number, pictures[i]});
    }
    const Sheet sheet = packed(frames, name + ".pvr.ccz");
    out.picture(path + ".pvr.ccz", sheet.texture);
    out.file(path + ".plist", sheet.list.json());
}

}  // namespace art
