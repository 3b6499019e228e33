// Plays a great attack as its plan says (battle/EffectPlan.h): one sprite for everything that is to be seen, on the
// field or on whoever carries it. It decides nothing, and it removes itself and its sprites when all is over.
//     field->add<FxPlayer>(planEffect(*cast, scene), FxPlaces{field, hero, {army}})->onSignal(…);
#pragma once

#include <functional>
#include <vector>

#include "battle/EffectPlan.h"
#include "engine/Frames.h"
#include "engine/Node.h"

namespace qv {

class Sprite;

// Whose own area is the box of which the plan speaks.
struct FxPlaces {
    Node* field = nullptr;  // its children are ordered by the plan's z
    Node* caster = nullptr;
    std::vector<Node*> targets;
};

enum class FxPart : std::uint8_t { Whole, Cast, Launched };  // in a battle the launched half has a plan of its own

class FxPlayer : public Node {
public:
    FxPlayer(fight::FxPlan, const FxPlaces&, FxPart = FxPart::Whole);

    void onSignal(std::function<void(const fight::FxSignal&)> call) { onSignal_ = std::move(call); }
    void showAt(double seconds);    // this moment of the plan
    void cancel() { clear(true); }  // with everything that it shows
    double length() const { return length_; }

private:
    struct Drawn {
        Weak<Node> node;
        Sprite* sprite = nullptr;  // the same node, when it shows a picture
        FrameList frames;
        bool over = false;
    };

    void clear(bool all);  // else what shall stay until the battle ends is left
    bool plays(fight::FxGroup) const;
    Node* bearer(const fight::FxShown&);
    Node* holder();
    void make(std::size_t);
    void pose(const Drawn&, const fight::FxShown&, double now) const;

    fight::FxPlan plan_;
    FxPart part_;
    Weak<Node> field_, caster_, holder_;
    std::vector<Weak<Node>> targets_;
    std::vector<Drawn> drawn_;  // side by side with the plan's sprites
    std::size_t told_ = 0;      // signals
    double length_ = 0;
    std::function<void(const fight::FxSignal&)> onSignal_;
};

// A monster on the world map shows its skill, or that of 3040 when it has none of its own, on its view. Null when there
// is nothing to be seen.
FxPlayer* previewSkill(Node& view, int skill, double speed = 1);

}  // namespace qv
