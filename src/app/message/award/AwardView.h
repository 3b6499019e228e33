// What the player has just received, over the whole screen until he taps. The music rests meanwhile.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class AwardView : public Node {
public:
    explicit AwardView(const Value& award);  // `list`: heroes and things

    void onRemoved() override;

private:
    void addRow(Node& area, const Value& awards) const;
    void addGrid(Node& area, const Value& awards) const;

    float scale_ = 1;  // of the background, which the parts keep to
};

}  // namespace qv
