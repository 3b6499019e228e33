// The guild's box fills with time; when it is full everybody gets his part, and the next one begins.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class UnionBoxCtrl : public PopCtrl {
public:
    UnionBoxCtrl();

private:
    void requestData(bool finished);
    void createView(const Value& panel);
    void createLeftView(const Value& panel);
    void createRightView(const Value& panel);
    void addTime(Node& board, const Value& panel);
    void speedUp();

    Node* window_;
    Node* content_ = nullptr;
};

}  // namespace qv
