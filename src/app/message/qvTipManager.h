// Tips: a small framed box beside the thing that was touched, closed by the next touch anywhere. Its kind decides who
// builds it; features add their own kinds together with their screens.
#pragma once

#include <functional>
#include <memory>

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/face/FaceButton.h"

namespace qv {

// A tip whose parts change sides when it stands left of what it explains.
class TwoSidedTip {
public:
    virtual ~TwoSidedTip() = default;
    virtual void swapPos() = 0;
};

using TipBuilder = std::function<std::unique_ptr<Node>(const Value& data)>;
void addTip(int kind, TipBuilder);

class qvTipManager : public TipCards {
public:
    static constexpr int COMMANDTIPSTYPE = 1, SOLDDIERTIPSTYPE = 3;
    static constexpr int kNextLevelTips = 5, kWallTips = 6, kUnionBossTips = 7, kQualityTips = 8, kHeroSkillTips = 9,
                         kRecruitLevelTips = 10, kArenaTips = 11, kHeroEquipTips = 12, kTurfTips = 13,
                         kArmyTypeTips = 14;

    void showTips(Node& node, const Value& data) override { showTips(node, data, COMMANDTIPSTYPE); }
    // Nothing for a kind that nobody builds. With `swallows` off the touch that closes it counts below as well.
    void showTips(const Node& node, const Value& data, int kind, bool swallows = true);
    void showTipWithRequest(const Value& parm, Node& node);                                 // the server knows what
    void showBox(const Node& node, std::unique_ptr<Node> box, bool swallows = true) const;  // one's own contents
};

qvTipManager& gqvTipManager();

// Covers the scene until the next touch, or the next tap where a drag scrolls. One is open at a time, whoever made it;
// null without a scene.
Node* openTipLayer(int z, bool dragCloses = true, bool swallows = true);
void closeTip();  // if one is open

}  // namespace qv
