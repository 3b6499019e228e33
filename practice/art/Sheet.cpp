#include "Sheet.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numeric>

namespace art {

Sheet packed(const std::vector<Frame>& frames, const std::string& textureName, int widest) {
    std::vector<Box> ink;
    std::size_t area = 0;
    int broadest = 1;
    for (const Frame& f : frames) {
        ink.push_back(inked(f.picture));
        area += std::size_t(ink.back().w + 1) * (ink.back().h + 1);
        broadest = std::max(broadest, ink.back().w);
    }
    // Shelves, highest frames first; about square.
    const int width = std::clamp(int(std::sqrt(double(area)) * 1.1), broadest, std::max(broadest, widest));
    std::vector<std::size_t> order(frames.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::greater{}, [&](std::size_t i) { return ink[i].h; });
    std::vector<std::pair<int, int>> place(frames.size());
    int x = 0, y = 0, shelf = 0, right = 0;
    for (std::size_t i : order) {
        if (x + ink[i].w > width) x = 0, y += shelf + 1, shelf = 0;
        place[i] = {x, y};
        x += ink[i].w + 1;
        shelf = std::max(shelf, ink[i].h);
        right = std::max(right, x - 1);
    }
    Sheet sheet{Picture(std::max(1, right), std::max(1, y + shelf)), Value::record({{"texture", textureName}})};
    Value list = Value::record();
    for (std::size_t i = 0; i < frames.size(); i++) {
        const Picture& p = frames[i].picture;
        const Box b = ink[i];
        const auto [px, py] = place[i];
        for (int row = 0; row < b.h; row++)
            std::copy_n(p.at(b.x, b.y + row), std::size_t(b.w) * 4, sheet.texture.at(px, py + row));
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
