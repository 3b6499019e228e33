// The great beast that a guild calls: how far its members have come, and what each can add.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class UnionBossPopCtrl : public PopCtrl {
public:
    explicit UnionBossPopCtrl(const Value& info);

private:
    void show(const Value& info);
    void addProgress(const Value& progress);
    void addOffering(const Value& reward, const Value& button);
    void press(const Value& button);

    Node* window_;
    Node* content_ = nullptr;
};

}  // namespace qv
