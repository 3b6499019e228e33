// Everything the server has to tell about one hero, over the left half of his training pop-up.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class HeroDetailCtrl : public Node {
public:
    explicit HeroDetailCtrl(const Value& hero, std::function<void()> closed = {});

private:
    void createHeroDataView(const Value& card);

    Node* window_;
};

}  // namespace qv
