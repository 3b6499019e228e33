// Pictures kept ready for the moments that need many of them: the shared sheet, and everything a battle will draw.
// What will be heard there is decoded meanwhile.
#pragma once

#include <string>
#include <vector>

#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"
#include "engine/Sheets.h"

namespace qv {

class Node;

class qvResourceManager : public Single<qvResourceManager> {
public:
    void preloadPlistImage();  // the sheet with the common pictures, for as long as the player is logged in

    // Files of the player's race hide those of the same name elsewhere; those of the race before no longer do.
    static void setRace(int race);

    void loadFightRes(const Value& fight);  // behind a loading view; then the battle scene opens
    void releaseFightRes();                 // once the battle is over
    bool isFighting() const;                // or will be as soon as it has loaded; watching is not fighting

private:
    SheetRef shared_;
    std::vector<TextureRef> fight_;
    Weak<Node> curtain_;  // before a battle that loads
    Scope loading_;
};

qvResourceManager& gqvResourceManager();

std::vector<std::string> picturesOfFight(const Value& fight);  // each once
std::vector<std::string> soundsOfFight(const Value& fight);

}  // namespace qv
