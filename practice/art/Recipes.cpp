/*
 * Calls the function of every chapter declared in the header once and returns the results as one
 * list; a new chapter has to be added by hand.
 */
#include "Recipes.h"

namespace art {

std::vector<Chapter> allRecipes() {
    return {
        panelRecipes(),    buttonRecipes(),   signRecipes(),        turningRecipes(),  bannerRecipes(),
        gemRecipes(),      wordRecipes(),     faceRecipes(),        solidRecipes(),    sceneRecipes(),
        fileRecipes(),     lifeRecipes(),     shineRecipes(),       effectRecipes(),   figureRecipes(),
        packRecipes(),     oldMapRecipes(),   keyArtRecipes(),      worldMapRecipes(), lordPanelRecipes(),
        campaignRecipes(), mountainRecipes(), battlefieldRecipes(),
    };
}

}  // namespace art
