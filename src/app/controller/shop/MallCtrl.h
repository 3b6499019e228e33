// A shop where only one kind of money counts, which is shown below its goods: war stars in the arena's.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class MallCtrl : public PopCtrl {
public:
    explicit MallCtrl(int from);

private:
    void createDataView(const Value& data);

    int from_;
    Node* board_ = nullptr;
};

}  // namespace qv
