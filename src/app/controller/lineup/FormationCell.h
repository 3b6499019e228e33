// One cell of a formation: its stone slab with the hero and his soldiers, or what is needed to open it.
#pragma once

#include "app/controller/lineup/TeamModel.h"
#include "engine/Node.h"

namespace qv {

class ArmyBlock;

// Where a cell lies on its board, and how far around it a finger still means its hero.
struct CellPlace {
    Vec2 middle{};
    float skew = 0, scale = 1;
    Size reach{};  // beyond the slab
    float shift = 0;
};

class FormationCell : public Node {
public:
    FormationCell(const CellPlace&, bool onPage);  // where teams are arranged: it asks for soldiers

    void show(const Value& record);
    const Value& record() const { return record_; }
    CellKind kind() const { return cellKind(record_); }
    Node* hero() const;  // his figure; null: nobody stands here

    bool onSlab(Vec2 screen) const { return slab_->screenBox().contains(screen); }
    bool inReach(Vec2 screen) const;
    bool takesDrop(Vec2 screen) const;  // of a hero who comes from elsewhere
    bool exchanges() const;             // with a hero from another cell

    enum class Light { Usual, Touched, Offered };  // usual: heroes without soldiers stand on a lit slab
    void setLight(Light);
    void setTarget(bool);  // grows a little
    void lift(Vec2 way);   // the army follows the finger, larger on the page; {} puts it back
    void sendSoldiersOff();

private:
    void addHero();
    void addSigns();
    void addLock();
    void addFreePlace();

    CellPlace place_;
    bool onPage_;
    Value record_;
    Node *green_, *yellow_, *slab_, *content_ = nullptr;
    ArmyBlock* army_ = nullptr;
    Vec2 armyPlace_;
    float armyScale_ = 1;
};

}  // namespace qv
