#include "Plain.h"

#include <algorithm>

#include "Sheet.h"

namespace art {

namespace {

// A different quiet colour for every name, so that two pictures never pass for one another.
Picture plate(const Order& o, int w, int h) {
    const std::size_t n = std::hash<std::string>{}(o.name);
    Picture p(std::max(1, w), std::max(1, h));
    for (std::size_t i = 0; i < p.px.size(); i += 4) {
        p.px[i] = std::uint8_t(70 + (n & 127)), p.px[i + 1] = std::uint8_t(70 + (n >> 8 & 127)),
        p.px[i + 2] = std::uint8_t(70 + (n >> 16 & 127));
        p.px[i + 3] = 255;
    }
    return p;
}

}  // namespace

void plainWork(const Order& o, const Chapter& files, Output& out) {
    if (const auto exact = files.works.find(o.recipe); exact != files.works.end()) return exact->second(o, out);
    const int w = o.w ? o.w : 100, h = o.h ? o.h : 100;
    const std::string kind = o.text("kind");
    if (kind == "animation") return writeAnimation(out, o.path(), {plate(o, w, h), plate(o, w, h)});
    out.picture(o.path() + o.text("ending", ".png"), plate(o, w, h));
}

}  // namespace art
