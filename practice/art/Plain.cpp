#include "Plain.h"

#include <algorithm>

#include "Sheet.h"

namespace art {

namespace {

// A different quiet colour for every name, so that two pictures never pass for one another.
Picture plate(const Order& o) {
    const std::size_t n = std::hash<std::string>{}(o.name);
    Picture p(o.w ? o.w : 100, o.h ? o.h : 100);
    for (std::size_t i = 0; i < p.px.size(); i += 4) {
        for (int k = 0; k < 3; k++) p.px[i + k] = std::uint8_t(70 + (n >> (8 * k) & 127));
        p.px[i + 3] = 255;
    }
    return p;
}

void picture(const Order& o, Output& out) { out.picture(o.path() + o.text("ending", ".png"), plate(o)); }
void animation(const Order& o, Output& out) { writeAnimation(out, o.path(), {plate(o), plate(o)}); }

}  // namespace

std::map<std::string, Recipe> plainRecipes(const Chapter& c) {
    std::map<std::string, Recipe> all = c.works;
    for (const auto& [name, draw] : c.drawings) all[name] = picture;
    for (const auto& [name, film] : c.films) all[name] = animation;
    return all;
}

}  // namespace art
