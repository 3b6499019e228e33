// The stars of a chapter along a bar, with the chests that they open.
#pragma once

#include "app/navigation/BaseCtrl.h"

namespace qv {

class StarAwardCtrl : public BaseCtrl {
public:
    explicit StarAwardCtrl(const Value& data);  // of the chapter's stages

private:
    void createView(const Value& chests);
    void addChest(const Value& chest, int place, float x);
    void open(const Value& chest);

    Value stage_;
    Node* strip_ = nullptr;
};

}  // namespace qv
