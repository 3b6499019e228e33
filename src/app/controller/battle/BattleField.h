// A battle as one sees it: the field, everybody on it, and what happens to them. It shows what the rules tell and
// decides nothing. Its size is 1400 × 936; the layers count in points of the field (battle/Field.h).
//     BattleField& field = BattleField::showIn(*this, {.record = record});
//     field.onEvent([this](const fight::Event& event) { … });
//     field.start();
// Its speed is how fast one looks: rules, figures and effects count seconds of the battle, which pass once, twice or
// three times as fast as real ones. What is read or heard keeps to real seconds: numbers, words, sounds.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "app/controller/battle/FieldEffects.h"
#include "app/controller/battle/FieldSigns.h"
#include "app/controller/battle/FieldUnit.h"
#include "battle/BattleSim.h"
#include "engine/Node.h"

namespace qv {

class BattleField : public Node {
public:
    explicit BattleField(const fight::BattleSetup&);  // without art: that of this login
    ~BattleField() override;
    // In a view as large as the page, at the player's speed. It can be dragged, and looked at closely.
    static BattleField& showIn(Node& page, const fight::BattleSetup&);

    void start();  // from here on it fights by itself while it is shown
    void onEvent(std::function<void(const fight::Event&)> call) { onEvent_ = std::move(call); }
    void setSpeed(int speed);  // 1 to 3
    fight::BattleSim& battle() { return battle_; }
    const fight::BattleSim& battle() const { return battle_; }
    const std::shared_ptr<const fight::BattleArt>& art() const { return art_; }  // of what is drawn

    // Where effects belong. What stands among the armies has setZ(fight::getZOrder(y of its foot)).
    Node& ground() { return *ground_; }
    Node& armies() { return *armies_; }
    // A figure carries what moves with it: its foot is the middle of its lower edge, its size the figure's box, and its
    // scale the depth. It stays until the battle ends; the fallen are invisible.
    UnitFigure& figure(fight::UnitId id) { return units_[static_cast<std::size_t>(id)]->figure(); }

    void darken(bool);         // the land behind the armies
    void shake(int sideways);  // a jolt of the whole field: 1 begins to the right, −1 to the left, 0 downwards

private:
    void addLand(int background);
    void advance(double seconds);
    void tell(const fight::Event&);

    std::shared_ptr<const fight::BattleArt> art_;
    fight::BattleSim battle_;
    int speed_ = 1;
    Node* moving_ = nullptr;  // everything, when it shakes
    Node *ground_ = nullptr, *armies_ = nullptr, *night_ = nullptr;
    FieldSigns* signs_ = nullptr;
    std::vector<std::unique_ptr<FieldUnit>> units_;
    std::unique_ptr<FieldEffects> effects_;
    std::function<void(const fight::Event&)> onEvent_;
};

}  // namespace qv
