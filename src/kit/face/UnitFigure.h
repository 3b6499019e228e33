// One drawn hero or soldier: in lists and line-ups, on pages, on the map and in battle. Its size is the figure's box;
// it stands on the lower edge.
//     auto* hero = page->add<UnitFigure>(Unit::Hero, card);
//     hero->play("attack", false);
#pragma once

#include <functional>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Figure;
class Sprite;

enum class Unit : std::uint8_t { Hero, Soldier };

// Which pictures a figure has. Server records say it under different names; a battle knows it already.
struct UnitLook {
    std::string ico{};    // empty: no figure
    int race = 1;         // of a soldier
    bool rides = false;   // a soldier on horseback
    bool turned = false;  // drawn facing left
};

struct UnitOptions {
    float scale = 1;      // of the figure with its box
    bool small = false;   // from the folder of small figures; where there is none, the large one as small as those
    bool super = false;   // one of the best, on a glow
    bool enemy = false;   // in the other side's colours
    bool shadow = false;  // on the ground below
    bool box = false;     // for developers: his size in red, where he stands in green
    float detail = 0;     // of a hero: drawn as for this scale, however close one looks
};

class UnitFigure : public Node {
public:
    UnitFigure(Unit, const UnitLook&, UnitOptions = {});
    UnitFigure(Unit, const Value& record, UnitOptions = {});

    bool empty() const { return !hero_ && !soldier_; }
    // "stand", "run", "attack", "dead". What does not loop holds its end. One pass of a soldier's frames takes the
    // given seconds; without them they keep their own pace.
    void play(std::string_view action, bool loops = true, double seconds = 0);
    void setPhase(double passes);  // soldiers begin what loops so far into it, so that a crowd does not move as one
    void onEvent(std::function<void(std::string_view event)>);  // a hero's "attack_frame", "attack_over", "dead_over"
    void onHit(std::function<void()>);  // the first of these; the second where his figure knows no other

    void clearAni();           // of a hero: he stands as he was drawn
    void setAniColor(Colour);  // tints a hero
    Node& getPersonAni();      // he alone, without his box and what it carries

    void setDirection(int);  // 2: as drawn, 1: mirrored; the other way round for records with `fx` 1
    const Value& getData() const { return record_; }
    Vec2 middle() const;                       // of the body, in the box
    float headHeight() const { return top_; }  // of what is to be seen of him, above his feet

private:
    void chooseSmall(Unit);
    void addHero();
    void addSoldier();
    void addGround(double middle, double halfWidth);
    float points(double length) const;  // that a length of the figures' table takes here

    Value record_;
    UnitLook look_;
    UnitOptions options_;
    Figure* hero_ = nullptr;
    Sprite* soldier_ = nullptr;
    std::string folder_;
    float drawn_ = 1;             // as large as the table says
    float body_ = 0, shift_ = 0;  // of the body's middle from the left; of the skeleton from the box's middle
    double phase_ = 0;
    float top_ = 0;
};

UnitLook lookOf(Unit, const Value& record);
std::string getHeroAniBasicPath(const Value& id, bool small = false);
std::string getSoldierAniBasicPath(int race, const Value& id, bool enemy, bool small = false);

}  // namespace qv
