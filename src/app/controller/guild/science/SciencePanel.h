// One of the guild's sciences: what it gives, how far it is, and the two ways to donate for it.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

struct ScienceActions {
    std::function<void()> mark{};
    std::function<void(bool special)> donate{};
};

class SciencePanel : public Node {
public:
    // `counts`: `normal` and `spacial`, how often he may donate.
    SciencePanel(Size, const Value& science, const Value& counts, const ScienceActions&);

private:
    void addHead(const Value& science);
    void addStatus(const Value& science);
    void addProgress(const Value& science);
    void addDonation(const Value& offer, const Value& count, bool special, const ScienceActions&);
};

void lockScience(Node& face);  // dark, with a lock

}  // namespace qv
