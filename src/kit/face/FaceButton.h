// The picture of any one thing of the game: hero, soldier, equipment, item, skill, flag … framed in the colour of its
// quality, with its badges. A tap shows the thing's tip card and calls the owner. What is shown comes from the record
// that the server sends for it; see FacePictures.h for the kinds.
//     add<FaceButton>(award, FaceOptions{.callback = [this] { choose(); }});
#pragma once

#include "base/Single.h"
#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"
#include "kit/qvButton.h"

namespace qv {

class FaceBadges;
class FaceButton;

// Shows the card with a thing's details. Without such a service taps show none.
class TipCards : public Single<TipCards> {
public:
    virtual ~TipCards() = default;
    virtual void showTips(Node& face, const Value& record) = 0;
};

enum class SmallPlus : std::uint8_t { None, UpperRight, UpperLeft, Corner };  // Corner: the right one, closer to it

struct FaceOptions {
    Callback<FaceButton&, const Value&> callback{};
    int kind = 0;  // shown as this kind, whatever the record's own type
    bool noTips = false;
    bool noBox = false;  // no frame
    bool isbox = false;  // a frame for kinds that have none by themselves
    bool circle = false;
    bool noLevel = false;

    bool touchStatus = true, silent = false, longpress = false, swallow = false;  // see ButtonOptions
    Node* boxNode = nullptr;

    // Empty and locked slots: records with a `status`
    bool noDefault = false;  // an equipment slot without its picture
    int defaultIndex = 7;    // which picture
    bool defaultSmall = false;
    bool noPlus = false;
    bool plusSplash = false;                // the plus blinks
    SmallPlus smallPlus = SmallPlus::None;  // in a corner
    bool noTitle = false;                   // of the slot, which says what fits or what opens it
};

class FaceButton : public Node {
public:
    explicit FaceButton(Value record, FaceOptions = {});

    const Value& record() const { return record_; }
    qvButton* touchBtn = nullptr;             // flags have none
    Node *boxBack = nullptr, *box = nullptr;  // the frame behind and before the picture, when there is one
    qvButton* getPlus() const { return plus_; }

    void showRedDotMethod(int count, RedDotOptions = {});
    void setNumMethod(double count);                                 // "x3", nothing for 0
    void setCustomNumMethod(const Value& text, float fontSize = 0);  // as it is
    void setNumVisibleMethod(bool);
    void setLevelMethod(const Value& level);  // nothing changes unless it is above 0; the same with VIP ranks
    void setLevelVisibleMethod(bool);
    void setVipMethod(const Value& vip);
    void setVipVisibleMethod(bool);
    void setStarVisibleMethod(bool);
    void setNameVisibleMethod(bool);  // of a skill

private:
    void addStandard();
    void addThing();
    void addMissing(Node& group);
    void addGems(Node& picture, float width);
    void addMarks(Node& group);
    void addSkill();
    void addBook();
    void addPlain();
    void addUnionLogo();
    void addCornerMark();
    void addTouch();
    void tapped();
    Node& addGroup();

    Value record_;
    FaceOptions options_;
    int kind_;
    qvButton* plus_ = nullptr;
    FaceBadges* badges_ = nullptr;
    Label *num_ = nullptr, *name_ = nullptr;  // num: without other badges
};

// A face with the thing's name below, in the colour of its quality.
std::unique_ptr<FaceButton> createFaceButtonWithName(Value record, FaceOptions = {});

}  // namespace qv
