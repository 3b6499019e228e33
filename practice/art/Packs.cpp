// Sheets of single pictures that are often seen together, so that they are drawn in one go.
#include <algorithm>
#include <stdexcept>

#include "Recipes.h"
#include "Sheet.h"

namespace art {

namespace {

// Each frame is named like the file that it replaces.
void pack(const Order& o, Output& out) {
    static const auto drawings = [] {
        std::map<std::string, Drawing> all;
        for (const Chapter& c : allRecipes()) all.insert(c.drawings.begin(), c.drawings.end());
        return all;
    }();
    std::vector<Frame> frames;
    std::vector<std::pair<std::string, std::string>> twins;  // equal pictures share their place
    for (const Order* one : onSheet(o.how)) {
        const auto draw = drawings.find(one->recipe);
        if (draw == drawings.end()) throw std::runtime_error("a sheet cannot hold " + one->name);
        Picture p = draw->second(*one);
        const auto same = std::ranges::find_if(frames, [&](const Frame& f) { return f.picture.px == p.px; });
        if (same != frames.end())
            twins.emplace_back(one->name + ".png", same->name);
        else
            frames.push_back({one->name + ".png", std::move(p)});
    }
    const std::string name = o.name.substr(o.name.rfind('/') + 1);
    const Sheet sheet = packed(frames, name + ".png", Margins::Whole);
    Value places = sheet.list["frames"];
    for (const auto& [twin, first] : twins) places.set(twin, places[first]);
    out.picture(o.path() + ".png", sheet.texture);
    out.file(o.path() + ".plist", sheet.list.json());
}

}  // namespace

Chapter packRecipes() {
    return {{"Packs.cpp", "Panels.cpp", "Buttons.cpp", "Signs.cpp", "Turning.cpp", "Banners.cpp", "Words.cpp",
             "Faces.cpp", "Shine.cpp", "Solids.cpp", "Mountains.cpp", "solids"},
            {},
            {},
            {{"pack", pack}}};
}

}  // namespace art
