// A pack that can be bought once while its time runs: what is in it, and its price.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class GiftPack : public Node {
public:
    static constexpr Size kSize{825, 560};

    // `since`: when the pack's `time` was right, on the steady clock.
    GiftPack(const Value& pack, double since, std::function<void()> bought, std::function<void()> close);
    Node* closeButton() const { return close_; }

private:
    void addFrame(std::function<void()> close);
    void addClock();
    void addContents();
    int timeLeft() const;

    Value pack_;
    double since_;
    Node* close_ = nullptr;
};

}  // namespace qv
