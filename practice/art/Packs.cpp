// Sheets of single pictures that are often seen together, so that they are drawn in one go.
#include <algorithm>
#include <stdexcept>

#include "Recipes.h"
#include "Sheet.h"

namespace art {

namespace {

// Each frame is named like the file that it replaces.
void pack(const Order& order, Output& out) {
    static const auto drawings = [] {
        std::map<std::string, Drawing> all;
        for (const Chapter& chapter : allRecipes()) all.insert(chapter.drawings.begin(), chapter.drawings.end());
        return all;
    }();
    std::vector<Frame> frames;
    std::vector<std::pair<std::string, std::string>> twins;  // equal pictures share their place
    for (const Order* one : onSheet(order.how)) {
        const auto draw = drawings.find(one->recipe);
        if (draw == drawings.end()) throw std::runtime_error("a sheet cannot hold " + one->name);
        Picture picture = draw->second(*one);
        const auto same =
            std::ranges::find_if(frames, [&](const Frame& frame) { return frame.picture.px == picture.px; });
        if (same != frames.end())
            twins.emplace_back(one->name + ".png", same->name);
        else
            frames.push_back({one->name + ".png", std::move(picture)});
    }
    const std::string name = order.name.substr(order.name.rfind('/') + 1);
    const Sheet sheet = packed(frames, name + ".png", Margins::Whole);
    Value places = sheet.list["frames"];
    for (const auto& [twin, first] : twins) places.set(twin, places[first]);
    out.picture(order.path() + ".png", sheet.texture);
    out.file(order.path() + ".plist", sheet.list.json());
}

}  // namespace

Chapter packRecipes() {
    return {
        {"Packs.cpp", "Panels.cpp", "Buttons.cpp", "Signs.cpp", "Turning.cpp", "Banners.cpp", "Words.cpp", "Faces.cpp",
         "Shine.cpp", "Solids.cpp", "Mountains.cpp", "solids"},
        {},
        {},
        {{"pack", pack}}};
}

}  // namespace art
