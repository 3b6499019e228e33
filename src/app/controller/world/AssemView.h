// How long a joint attack gathers before it sets out. Lies over the screen that sets up the army and is a part of it.
#pragma once

#include "app/navigation/PopCtrl.h"
#include "kit/Callback.h"

namespace qv {

class Sprite;

class AssemView : public PopCtrl {
public:
    AssemView(Value options, Callback<const Value&> chosen, Callback<> closed);

private:
    void addOption(Node& box, std::size_t number);
    void choose(std::size_t number);

    Value options_;
    Value selctedType_ = 1;
    std::vector<Sprite*> marks_;
};

}  // namespace qv
