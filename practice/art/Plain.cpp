/*
 * Replaces a chapter's drawings and films with recipes that fill the ordered size with one colour,
 * and passes its works on unchanged; a film shrinks to two equal frames, which still go through
 * the real packing.
 */
#include "Plain.h"

#include <algorithm>

#include "Sheet.h"

namespace art {

namespace {

// A different quiet colour for every name, so that two pictures never pass for one another.
Picture plate(const Order& order) {
    // Three bytes of the hash give the three colour parts, each cut to 0..127 and raised by 70, so
    // a part stays within 70..197.
    const std::size_t tone = std::hash<std::string>{}(order.name);
    Picture picture(order.w ? order.w : 100, order.h ? order.h : 100);
    for (std::size_t i = 0; i < picture.px.size(); i += 4) {
        for (int part = 0; part < 3; ++part)
            picture.px[i + part] = static_cast<std::uint8_t>(70 + (tone >> (8 * part) & 127));
        picture.px[i + 3] = 255;
    }
    return picture;
}

void picture(const Order& order, Output& out) {
    out.picture(order.path() + order.text("ending", ".png"), plate(order));
}
void animation(const Order& order, Output& out) { writeAnimation(out, order.path(), {plate(order), plate(order)}); }

}  // namespace

std::map<std::string, Recipe> plainRecipes(const Chapter& chapter) {
    std::map<std::string, Recipe> all = chapter.works;
    // A work of the same name gives way to the drawing, and a drawing to the film below.
    for (const auto& [name, draw] : chapter.drawings) all[name] = picture;
    for (const auto& [name, film] : chapter.films) all[name] = animation;
    return all;
}

}  // namespace art
