#include "app/controller/lord/ChronicleView.h"

#include "app/controller/lord/Heading.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kRow = 45, kColumn = 190;  // titles end, and contents begin, this far from the edges

struct Line {
    Value record;
    bool head = false, striped = false;
};

std::vector<Line> linesOf(const Value& chapters) {
    std::vector<Line> lines;
    for (const Value& row : chapters.rows()) {
        lines.push_back({.record = row, .head = true});
        const Value deeds = row["content"];
        for (std::size_t k = 0; k < deeds.size(); ++k) lines.push_back({.record = deeds.at(k), .striped = k % 2 == 0});
    }
    return lines;
}

void fill(Node& row, const Line& line) {
    const Size size = row.size();
    const Vec2 middle{size.w / 2, size.h / 2};
    const auto text = [&](const char* field, Vec2 at, Vec2 point) {
        place(row, qvdisplay::newLabel2(line.record[field], gameSys::fontSize20, gameSys::darkColor), at, point);
    };
    if (line.head) {
        place(row, heading(size, line.record["title"]), middle);
        return;
    }
    if (line.striped) place(row, qvdisplay::createStripe(size), middle);
    text("title", {kColumn, middle.y}, kByRight);
    text("content", {size.w - kColumn, middle.y}, kByLeft);
}

}  // namespace

std::unique_ptr<Node> chronicleView(Size size, const Value& chapters) {
    auto view = std::make_unique<Node>();
    view->setSize(size);
    const std::vector<Line> lines = linesOf(chapters);
    auto* list = view->add<List>(
        Size{size.w - 10, size.h - 10},
        Rows{.height = kRow, .fill = [lines](Node& row, std::size_t i) { fill(row, lines[i]); }});
    list->setPosition({5, 5});
    list->show(lines.size());
    return view;
}

}  // namespace qv
