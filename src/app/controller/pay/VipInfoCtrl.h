// The VIP levels: what each brings, and the award that it gives once.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class VipInfoCtrl : public PopCtrl {
public:
    VipInfoCtrl();

private:
    void createView(const Value& data);
    void addHeader(const Value& pieces);
    void updateLeftTableView(const Value& data);
    std::size_t rowOf(const Value& level) const;
    void select(std::size_t row);
    void fillLevel(Node& cell, std::size_t row);
    void choose(std::size_t row);

    void createRightContent(const Value& data);
    void addPrivileges(Node& half, const Value& lines);
    void addAwards(Node& half, const Value& level);
    void claim(const Value& level);

    Value menu_ = Value::list();
    std::size_t selected_ = 0, shown_ = 0;  // the level last asked for, and the one at the right
    Node *board_ = nullptr, *right_ = nullptr, *content_ = nullptr;
    List* list_ = nullptr;
};

}  // namespace qv
