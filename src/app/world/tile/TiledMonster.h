// What can be attacked and fights back: monsters, which stroll around their place, and the bosses that guilds summon,
// which wait there until their time is over.
#pragma once

#include "app/world/tile/TiledBase.h"
#include "base/Random.h"
#include "engine/Frames.h"

namespace qv {

class Label;
class Progress;
class UnitFigure;

class TiledMonster : public TiledBase {
public:
    TiledMonster(const Value& cell, Node* badges);

    Size getTextureSize() const override;
    Rect pictureBox() const override;
    bool covers(Vec2 onMap) const override;
    void runDefaultAction() override;  // strolls
    void attack(Node& army) override;

protected:
    struct Look {
        float scale;
        Vec2 foot;
        float detail = 0;  // see UnitOptions
    };
    TiledMonster(const Value& cell, Node* badges, Look);
    void act(std::string_view action, bool loops = true);  // the figure
    void updateDirection(Vec2 goal);

    UnitFigure* figure_ = nullptr;

private:
    void walk();

    Vec2 defaultPoint_;
    Random dice_;
    bool strolls_ = false;
};

class TiledGHBoss : public TiledMonster {
public:
    TiledGHBoss(const Value& cell, Node* badges);
    void runDefaultAction() override;  // stands

private:
    void addBars();
    void update() override;

    Progress *blood_ = nullptr, *time_ = nullptr;
    Label *bloodText_ = nullptr, *timeText_ = nullptr;
    bool removing_ = false;
};

// The fiend of the tutorial, which nobody beats. He smokes, and breathes fire until an army has come, of which he makes
// an end.
class TiledGuideBoss : public TiledMonster {
public:
    TiledGuideBoss(const Value& cell, Node* badges);
    void runDefaultAction() override;
    void attack(Node& army) override;

private:
    void breathe();
    void strike();
    Node* addFire(FrameList, Vec2 at, float scale);

    bool attacked_ = false;
};

}  // namespace qv
