// What the player gets for what he gives away, before he does it.
#pragma once

#include <functional>
#include <string>

#include "app/navigation/PopCtrl.h"

namespace qv {

struct Bargain {
    std::string info{};
    Value yield{};           // the things he gets
    std::string_view api{};  // carries it out
    Value parm{};
    std::function<void()> done{};
};

class SplitItemsListCtrl : public PopCtrl {
public:
    explicit SplitItemsListCtrl(Bargain);

private:
    void addYield(Node& content);

    Bargain bargain_;
};

}  // namespace qv
