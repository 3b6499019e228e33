// One post of the council, with the hero who holds it.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class PostCard : public Node {
public:
    static constexpr Size kSize{264, 232};

    PostCard(const Value& post, Callback<> choose);  // a hero for it

private:
    void addHead(const Value& post);
    void addHolder(const Value& post, Callback<> choose);
    void addSkills(const Value& post);
};

}  // namespace qv
