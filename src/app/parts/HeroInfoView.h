// The lord at the upper left of the main screens: portrait, name, level, experience and power. A touch opens his page.
// In the city the list of what is being built hangs below; on the world map action points stand in place of the power.
#pragma once

#include "engine/Node.h"

namespace qv {

class Label;
class LevelBadge;
class Progress;
class Sprite;
class qvButton;

class HeroInfoView : public Node {
public:
    enum class Where { City, World };
    explicit HeroInfoView(Where = Where::City);

private:
    void addParts();
    void refresh();

    Where where_;
    qvButton* panel_;
    Node* portrait_ = nullptr;
    Label *name_ = nullptr, *experience_ = nullptr, *value_ = nullptr;
    LevelBadge* level_ = nullptr;
    Progress* bar_ = nullptr;
    Sprite *vip_ = nullptr, *redDot_ = nullptr;
};

}  // namespace qv
