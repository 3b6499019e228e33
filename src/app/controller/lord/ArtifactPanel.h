// The eight artifacts that the lord wears, one of each kind, and the way to another portrait.
#pragma once

#include <vector>

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class ArtifactPanel : public Node {
public:
    struct Calls {
        Callback<const Value&> tapped{};  // the place: an artifact, or an empty record with a `status`
        Callback<> changeHead{};
    };
    ArtifactPanel(const Value& places, Calls);

    void mark(const Value& kind);  // absent: none

private:
    void addPlace(const Value& record, Vec2 middle, const Callback<const Value&>& tapped);

    std::vector<Node*> marks_;
};

}  // namespace qv
