// Another guild: who leads it, how strong it is, and the way into it.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

enum GuildStanding { kMayApply = 1, kApplied = 2, kMayJoin = 3 };  // `btn` of a guild's record

class UnionDetailPop : public PopCtrl {
public:
    // `changed` gets the answer after he has applied or joined; who has joined leaves it.
    UnionDetailPop(const Value& guild, std::function<void(const Value& reply)> changed);

private:
    void addFacts(Node& content);
    void addStanding();
    void apply();
    void join();
    void showMembers();

    Value guild_;
    std::function<void(const Value&)> changed_;
    Node* standing_ = nullptr;
};

}  // namespace qv
