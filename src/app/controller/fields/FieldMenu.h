// The large button in the corner and the ways that fan out of it: to the city, the stages and the world.
#pragma once

#include <vector>

#include "engine/Node.h"

namespace qv {

class BaseCtrl;
class qvButton;

class FieldMenu : public Node {
public:
    explicit FieldMenu(BaseCtrl& page);

private:
    void press();

    struct Way {
        qvButton* button;
        Vec2 away;
    };
    BaseCtrl& page_;
    std::vector<Way> ways_;
    bool open_ = false;
};

}  // namespace qv
