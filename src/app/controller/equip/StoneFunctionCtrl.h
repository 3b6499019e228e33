// What can be done with a gem that is set: take it out, put another in its place, or the best that the bag holds. It
// stands beside the gem and points at it.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class StoneFunctionCtrl : public PopCtrl {
public:
    // `stone`, the gem; `parm`, `wear` and `details` as for chooseFromBag(); `better`: how many better ones there are;
    // `x`, `top`, `bottom`: where it lies on the screen; `share`: of the window that stands left of its middle.
    explicit StoneFunctionCtrl(const Value& gem);

private:
    void placeBeside(Node& window);
    void addGem(Node& content);
    void change(std::string_view path, const Value& parm);

    Value gem_;
};

}  // namespace qv
