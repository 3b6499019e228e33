// Gems of one level become a gem of the next: their kinds on the left, the levels of the chosen one on the right.
#pragma once

#include <functional>

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class ComposeStoneCtrl : public PopCtrl {
public:
    explicit ComposeStoneCtrl(std::function<void()> composed = {});  // called on closing, if any gem was made

    void onQVEnter() override;
    void popCallback() override;

private:
    void accept(const Value& data);
    void addKind(Node& cell, std::size_t row);
    void addGems(Node& cell, std::size_t row);
    void addGem(Node& cell, const Value& gem, float x);
    void compose(const Value& gem);
    void refresh();
    Value gems() const { return kinds_.at(chosen_)["right"]; }
    Value owned(const Value& gem) const { return owned_[gem["cid"].text()]; }

    std::function<void()> composed_;
    bool hasComposed_ = false;
    Value kinds_, owned_;
    std::size_t chosen_ = 0;
    List *kindList_ = nullptr, *gemList_ = nullptr;
    Node* info_ = nullptr;
};

}  // namespace qv
