// What the lord is: name, level, power, points to spend, people and guild.
#pragma once

#include <functional>

#include "engine/Node.h"

namespace qv {

class LordView : public Node {
public:
    LordView(Size, std::function<void()> rename);

private:
    void addName(std::function<void()> rename);
    void addLevel();
    void addRows();
};

}  // namespace qv
