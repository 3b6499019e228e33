#include <algorithm>
#include <filesystem>

#include "Canvas.h"
#include "Workshop.h"

namespace art {

namespace {

constexpr int kLargest = 240;  // larger pictures are shown smaller

Picture labelled(const Picture& whole, const std::string& name) {
    const double k = std::min({1.0, double(kLargest) / whole.w, double(kLargest) / whole.h});
    const Picture p = scaled(whole, k);
    const int w = std::max(p.w + 8, std::min(150, int(Canvas::lettersWidth(name, 9)) + 6)), h = p.h + 20;
    Canvas label(w, h);
    label.letters(name, w / 2.0, h - 8, {.size = 9, .colour = 0x9FB4C6, .edgeWidth = 0});
    Picture out = label.picture();
    over(out, p, (w - p.w) / 2, 4);
    return out;
}

}  // namespace

Picture contactSheet(const std::vector<Order>& orders, const Task& task, int width) {
    std::vector<Picture> cells;
    for (const Order& o : orders) {
        if (!task.only.empty() && std::ranges::find(task.only, o.family) == task.only.end()) continue;
        for (const char* ending : {".png", ".pvr.ccz", "/skeleton.png", "/stand.pvr.ccz", "/attack.pvr.ccz"}) {
            if (const auto p = readPicture(task.out + "/" + o.path() + ending); p && *p) {
                cells.push_back(labelled(*p, o.name.substr(o.name.rfind('/') + 1)));
                if (cells.back().w > width) cells.pop_back();
            }
        }
    }
    std::vector<std::pair<int, int>> places;
    int x = 4, y = 4, row = 0;
    for (const Picture& c : cells) {
        if (x + c.w > width) x = 4, y += row + 4, row = 0;
        places.emplace_back(x, y);
        x += c.w + 4;
        row = std::max(row, c.h);
    }
    Picture sheet(width, y + row + 4);
    for (std::size_t i = 0; i < sheet.px.size(); i += 4)
        sheet.px[i] = 44, sheet.px[i + 1] = 58, sheet.px[i + 2] = 66, sheet.px[i + 3] = 255;
    for (std::size_t i = 0; i < cells.size(); i++) over(sheet, cells[i], places[i].first, places[i].second);
    return sheet;
}

}  // namespace art
