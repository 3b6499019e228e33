// The box that opens after a while: what is in it once it can be opened, else how long that will take.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class MysteryBox : public PopCtrl {
public:
    MysteryBox();

private:
    void load();
    void show(const Value& box);
    void addClosedBox(const Value& box);
    void addPrize(const Value& prize);
    void addButton(bool ready);

    Node *panel_ = nullptr, *content_ = nullptr;
};

}  // namespace qv
