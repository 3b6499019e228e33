// Takes new players by the hand: covers with one hole over the button to press, stories told line by line, and covers
// that hold back every touch while a guided screen waits. One of them stands at a time, above all screens. Which
// guides are on, and their texts, is the server's decision (GUIDE_DATA).
//     guide.createCoverByRect({.button = button, .callback = [this] { nextStep(); }});
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class QVScene;

enum GuideKind {
    kGUIDE_ID_PUBLIC = 0,  // none of these: what is shown at any time
    kGUIDE_ID_NEWBIE = 9000,
    kGUIDE_ID_HERO_LEVELUP = 9001,
    kGUIDE_ID_RECRUIT_ARMY = 9002,
    kGUIDE_ID_TEAM_ARMY = 9003,
    kGUIDE_ID_BUILD_HOME = 9004,
    kGUIDE_ID_BUILD_OUTSIDE = 9005,
    kGUIDE_ID_RESEARCH_SCIENCE = 9006,
    kGUIDE_ID_RECRUIT_HERO = 9007,
    kGUIDE_ID_TEAM_HERO = 9008,
    kGUIDE_ID_STAGE_COPY = 9017,
    kGUIDE_ID_EQUIP_COMBINE = 9018,
    kGUIDE_ID_EQUIP_FORGE = 9019,
    kGUIDE_ID_EQUIP_COORN = 9020,
    kGUIDE_ID_EQUIP_UPGRADE = 9021,
    kGUIDE_ID_WORLD = 9051,
};

inline constexpr int kFromBelow = 3;  // a pointer for corners; all others come from above, if there is room

struct GuideCover {
    Weak<const Node> button{};      // is pointed at as soon as it rests, with the text beside it; or
    Rect rect{};                    // the hole, in screen points: for places on the map
    bool force = true;              // only the hole can be touched, the award that waits, and a window's way out; else
                                    // the first touch anywhere ends the cover
    bool noTouchZone = false;       // neither hand nor hole: a button is framed
    bool touchzoneSwallow = false;  // the button below the hole gets nothing
    bool noClear = false;           // a forced cover stays after the touch on its hole
    int iconType = 0;               // of the pointer, such as kFromBelow
    std::vector<Weak<Node>> elsewhere{};  // buttons that can be touched instead; they end the cover
    Callback<> callback{};                // after a touch on the hole, before the button below handles it
    Callback<> coverCallback{};           // after a touch beside it
    std::string text{};                   // in a box beside the hole
    Size textSize{};
    Vec2 textOffPoint{};  // from the hole's lower left corner
    Vec2 textAnchorPoint{};
};

struct GuideStory {
    Vec2 position{};
    Callback<> callback{};  // after the last line
};

class qvGuideManager : public Single<qvGuideManager> {
public:
    void setCurScene(QVScene&);  // each scene has a guide layer of its own

    static Value getGuide(GuideKind);  // the server's record of it
    // The first stages' lesson also by what it names: 1 a chapter and 2 a stage, until its award waits; 3 a line-up.
    static bool checkGuide(GuideKind, int names = 0);
    static bool hasForceGuide(bool withAwards = false);  // also guides whose award only waits to be taken

    Node* createCoverByRect(GuideCover);
    Node* createCover();  // holds back every touch; see GuideHold
    Node* createStoryView(const Value& face, const Value& lines, GuideStory);

    void clear();
    Node* getContentLayer() const;  // what stands now
    bool holdsPlayer() const;       // he must follow its hand: maps lie still
    void setGuideIconVisible(bool);

    static std::unique_ptr<Node> createRichNode(const std::string& text, Size area = {}, float fontSize = 18);
    static Rect getRect(const Node*);  // of a button, for its hole

    Weak<Node> claimBtn;  // of an award that waits: can be touched whatever else is pointed at
    bool kGUIDE_RECRUIT_ARMY_ALERT_STATUS = false;  // the next dialog is a step of the guide

private:
    Weak<Node> guideLayer_;
};

qvGuideManager& gqvGuideManager();

// A cover laid while a guided screen waits: for a reply, an animation, or something that only a part of it can do. It
// goes with its owner, so that nothing that fails or is closed meanwhile can leave the player locked out.
class GuideHold {
public:
    GuideHold() = default;
    GuideHold(const GuideHold&) = delete;
    GuideHold& operator=(const GuideHold&) = delete;
    ~GuideHold() { release(); }

    void lay() { cover_ = gqvGuideManager().createCover(); }
    void release() {
        if (cover_) cover_.get()->remove();
    }

private:
    Weak<Node> cover_;
};

}  // namespace qv
