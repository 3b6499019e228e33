// How fast the player looks at his battles: a press goes on to the next speed, up to this battle's limit, and from
// there back to the first. The device keeps it.
#pragma once

#include "engine/Node.h"

namespace qv {

class BattleField;
class qvButton;
class Sprite;

class SpeedButton : public Node {
public:
    enum class Hint { None, Arrow };  // an arrow bobs beside it while it can go faster
    SpeedButton(BattleField&, int limit, Hint);

private:
    void choose(int speed);

    BattleField& field_;
    int limit_, speed_ = 1;
    qvButton* button_ = nullptr;
    Sprite* hint_ = nullptr;
};

}  // namespace qv
