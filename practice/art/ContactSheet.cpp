/*
 * Builds one sheet from the finished pictures of many orders, each with its name below. The files
 * are read back from the output folder, made into labelled cells and then laid out in rows, and a
 * picture that is not there is left out.
 */
#include <algorithm>
#include <filesystem>

#include "Canvas.h"
#include "Workshop.h"

namespace art {

namespace {

constexpr int kLargest = 240;  // larger pictures are shown smaller

Picture labelled(const Picture& whole, const std::string& name) {
    // The 1.0 keeps small pictures from being enlarged: 480 by 120 gives 0.5 and so 240 by 60,
    // while 100 by 50 stays as it is.
    const double size =
        std::min({1.0, static_cast<double>(kLargest) / whole.w, static_cast<double>(kLargest) / whole.h});
    const Picture picture = scaled(whole, size);
    const int w = std::max(picture.w + 8, std::min(150, static_cast<int>(Canvas::lettersWidth(name, 9)) + 6)),
              h = picture.h + 20;
    Canvas label(w, h);
    label.letters(name, w / 2.0, h - 8, {.size = 9, .colour = 0x9FB4C6, .edgeWidth = 0});
    Picture out = label.picture();
    over(out, picture, (w - picture.w) / 2, 4);
    return out;
}

}  // namespace

Picture contactSheet(const std::vector<Order>& orders, const Task& task, int width) {
    std::vector<Picture> cells;
    for (const Order& order : orders) {
        if (!task.only.empty() && std::ranges::find(task.only, order.family) == task.only.end()) continue;
        for (const char* ending : {".png", ".pvr.ccz", "/skeleton.png", "/stand.pvr.ccz", "/attack.pvr.ccz"}) {
            if (const auto picture = readPicture(task.out + "/" + order.path() + ending); picture && *picture) {
                cells.push_back(labelled(*picture, order.name.substr(order.name.rfind('/') + 1)));
                // A cell wider than the sheet would fit in no row, so it is dropped.
                if (cells.back().w > width) cells.pop_back();
            }
        }
    }
    // Places are worked out before drawing because the height of the sheet is known only after the
    // last row.
    std::vector<std::pair<int, int>> places;
    int x = 4, y = 4, row = 0;
    for (const Picture& cell : cells) {
        if (x + cell.w > width) x = 4, y += row + 4, row = 0;
        places.emplace_back(x, y);
        x += cell.w + 4;
        row = std::max(row, cell.h);
    }
    Picture sheet(width, y + row + 4);
    for (std::size_t i = 0; i < sheet.px.size(); i += 4)
        sheet.px[i] = 44, sheet.px[i + 1] = 58, sheet.px[i + 2] = 66, sheet.px[i + 3] = 255;
    for (std::size_t i = 0; i < cells.size(); ++i) over(sheet, cells[i], places[i].first, places[i].second);
    return sheet;
}

}  // namespace art
