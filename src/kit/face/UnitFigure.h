// One drawn hero or soldier: in lists and line-ups, on pages, on the map and in battle. Its size is the figure's box;
// it stands on the lower edge.
//     auto* hero = page->add<UnitFigure>(Unit::Hero, card);
//     hero->play("attack", false);
#pragma once

#include <functional>
#include <string>

#include "base/Value.h"
#include "engine/Frames.h"
#include "engine/Node.h"

namespace qv {

class Figure;
class Sprite;

enum class Unit : std::uint8_t { Hero, Soldier };

struct UnitOptions {
    float scale = 1;     // of the figure with its box
    bool super = false;  // an elite soldier, on a glow
    bool enemy = false;  // in the other side's colours
};

class UnitFigure : public Node {
public:
    UnitFigure(Unit, const Value& record, UnitOptions = {});

    bool empty() const { return !hero_ && !soldier_; }
    // "stand", "run", "attack", "dead". What does not loop holds its end.
    void play(std::string_view action, bool loops = true);
    void clearAni();
    void setSpeed(double);
    void onEvent(std::function<void(std::string_view event)>);  // a hero's "attack_frame", "attack_over", "dead_over"

    void setDirection(int);  // 2: as drawn, 1: mirrored; the other way round for records with `fx` 1
    void setAniColor(Colour);
    const Value& getData() const { return record_; }
    Vec2 middle() const;  // of the body, in the box

private:
    void addHero(const std::string& id);
    void addSoldier(const std::string& id, bool glow);

    Value record_;
    UnitOptions options_;
    Figure* hero_ = nullptr;
    Sprite* soldier_ = nullptr;
    std::string folder_;
    float body_ = 0, shift_ = 0;  // of the body's middle from the left; of the skeleton from the box's middle
    FrameDelay delay_;
};

std::string getHeroAniBasicPath(const Value& id);
std::string getSoldierAniBasicPath(int race, const Value& id, bool enemy);

}  // namespace qv
