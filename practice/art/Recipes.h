// How pictures are made: each file of recipes exports a chapter, which names its recipes and itself.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Order.h"
#include "Picture.h"

namespace art {

// What one order brings forth. Names are those of the order, or others that the recipe chooses.
class Output {
public:
    virtual ~Output() = default;
    virtual void file(const std::string& path, std::string data) = 0;  // below the output folder, with ending
    void picture(const std::string& path, const Picture& picture) { file(path, pngData(picture)); }
};

using Recipe = std::function<void(const Order&, Output&)>;
using Drawing = std::function<Picture(const Order&)>;
using Film = std::function<std::vector<Picture>(const Order&)>;

struct Chapter {
    std::vector<std::string> sources;  // the file and what it stands on; when one changes, its pictures are made anew
    std::map<std::string, Drawing> drawings;
    std::map<std::string, Film> films{};    // frames of an animation
    std::map<std::string, Recipe> works{};  // whatever else: several files, other kinds of files
};

// Painted landscapes behind larger pictures (Scenes.cpp); without the art package simple ones are drawn.
Picture landscape(const std::string& source, int w, int h);
// Covering the frame; what is cut off goes more from below than from above.
Picture covering(const std::string& source, int w, int h, double lift = 0.35);
void vignette(Picture&, double strength);  // dark corners
Grade soilOf(const std::string& name);     // turns green land into sand, snow, ash, red earth, stone or mire

Chapter panelRecipes();
Chapter lordPanelRecipes();
Chapter buttonRecipes();
Chapter signRecipes();
Chapter turningRecipes();
Chapter bannerRecipes();
Chapter gemRecipes();
Chapter wordRecipes();
Chapter faceRecipes();
Chapter figureRecipes();
Chapter solidRecipes();
Chapter sceneRecipes();
Chapter battlefieldRecipes();
Chapter campaignRecipes();
Chapter lifeRecipes();
Chapter shineRecipes();
Chapter keyArtRecipes();
Chapter oldMapRecipes();
Chapter worldMapRecipes();
Chapter mountainRecipes();
Chapter packRecipes();
Chapter effectRecipes();
Chapter fileRecipes();  // fonts, sounds, city plans

std::vector<Chapter> allRecipes();

}  // namespace art
