// A hero at a glance, as the hero list shows him: portrait, power, attributes and what he wears.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class HeroPanel : public Node {
public:
    static constexpr Size kSize{370, 176};

    HeroPanel(const Value& hero, Callback<> tapped, Node* boxNode);

private:
    void addPortrait(const Value& hero);
    void addNames(const Value& hero);
    void addAttributes(const Value& lines);
    void addEquipment(const Value& hero);
};

}  // namespace qv
