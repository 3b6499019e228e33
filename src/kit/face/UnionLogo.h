// A guild's flag with its emblem.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Sprite;

class UnionLogo : public Node {
public:
    UnionLogo(const Value& flag, const Value& logo);

    void setFlagTexture(const Value& flag);
    void setLogoTexture(const Value& logo);

private:
    Sprite *flag_, *logo_;
};

}  // namespace qv
