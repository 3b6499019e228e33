/*
 * Packs frames into one texture on shelves, and describes in a list where each one lies and where
 * it sat in its own picture. Frames are first measured, then placed from the highest to the
 * lowest, then copied. Measures, places and frames share the same index throughout, so only the
 * order of placing is sorted. The animation writer names the frames, packs them and hands over
 * texture and list under one path.
 */
#include "Sheet.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numeric>

namespace art {

namespace {

// Copies each side of the box one point outwards, leaving the corners out. Whole frames lie two
// points apart, so neighbours each fill their own column: a frame on 0..9 writes column 10, the
// next, starting at 12, writes 11.
void repeatEdges(Picture& picture, Box box) {
    auto copy = [&](int fromX, int fromY, int x, int y) {
        if (x >= 0 && y >= 0 && x < picture.w && y < picture.h)
            std::copy_n(picture.at(fromX, fromY), 4, picture.at(x, y));
    };
    for (int x = box.x; x < box.x + box.w; ++x)
        copy(x, box.y, x, box.y - 1), copy(x, box.y + box.h - 1, x, box.y + box.h);
    for (int y = box.y; y < box.y + box.h; ++y)
        copy(box.x, y, box.x - 1, y), copy(box.x + box.w - 1, y, box.x + box.w, y);
}

}  // namespace

Sheet packed(const std::vector<Frame>& frames, const std::string& textureName, Margins margins) {
    constexpr int kWidest = 2048;
    const int gap = margins == Margins::Whole ? 2 : 1;
    std::vector<Box> ink;
    std::size_t area = 0;
    int broadest = 1;
    for (const Frame& frame : frames) {
        ink.push_back(gap == 2 ? Box{0, 0, frame.picture.w, frame.picture.h} : inked(frame.picture));
        area += static_cast<std::size_t>(ink.back().w + gap) * (ink.back().h + gap);
        broadest = std::max(broadest, ink.back().w);
    }
    // Shelves, highest frames first; about square.
    const int width =
        std::clamp(static_cast<int>(std::sqrt(static_cast<double>(area)) * 1.1), broadest, std::max(broadest, kWidest));
    std::vector<std::size_t> order(frames.size());
    std::iota(order.begin(), order.end(), 0);
    // Stable, so frames of equal height keep their given order.
    std::ranges::stable_sort(order, std::greater{}, [&](std::size_t i) { return ink[i].h; });
    std::vector<std::pair<int, int>> place(frames.size());
    int x = 0, y = 0, shelf = 0, right = 0;
    for (std::size_t i : order) {
        // The first frame on a shelf always fits, since the width is at least that of the
        // broadest.
        if (x + ink[i].w > width) x = 0, y += shelf + gap, shelf = 0;
        place[i] = {x, y};
        x += ink[i].w + gap;
        shelf = std::max(shelf, ink[i].h);
        right = std::max(right, x - gap);
    }
    // Without frames the texture is still one point by one.
    Sheet sheet{Picture(std::max(1, right), std::max(1, y + shelf)), Value::record({{"texture", textureName}})};
    Value list = Value::record();
    for (std::size_t i = 0; i < frames.size(); ++i) {
        const Picture& picture = frames[i].picture;
        const Box box = ink[i];
        const auto [px, py] = place[i];
        for (int row = 0; row < box.h; ++row)
            std::copy_n(
                picture.at(box.x, box.y + row), static_cast<std::size_t>(box.w) * 4, sheet.texture.at(px, py + row));
        if (gap == 2) repeatEdges(sheet.texture, {px, py, box.w, box.h});
        // Place and size in the texture, then offset and full size of the picture: ink of 30 by 20
        // at 5, 8 in a picture of 50 by 40, placed at 0, 0, gives 0, 0, 30, 20, 5, 8, 50, 40.
        list.set(frames[i].name, Value::list({px, py, box.w, box.h, box.x, box.y, picture.w, picture.h}));
    }
    sheet.list.set("frames", list);
    return sheet;
}

void writeAnimation(Output& out, const std::string& path, const std::vector<Picture>& pictures) {
    // Without a slash rfind gives npos, and adding 1 wraps to 0: the whole path is the name.
    const std::string name = path.substr(path.rfind('/') + 1);
    std::vector<Frame> frames;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        char number[32];
        std::snprintf(number, sizeof number, "_%02zu.png", i);
        frames.push_back({name + number, pictures[i]});
    }
    const Sheet sheet = packed(frames, name + ".pvr.ccz");
    out.picture(path + ".pvr.ccz", sheet.texture);
    out.file(path + ".plist", sheet.list.json());
}

}  // namespace art
