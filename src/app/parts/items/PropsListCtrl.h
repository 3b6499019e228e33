// The goods that help with something, inside a pop-up of another feature: speed-up items under a running queue, bags of
// wood where wood is lacking. What the player does not own he can buy and use in one step; of several he can use many.
#pragma once

#include <functional>

#include "app/parts/items/BatchFunctionCtrl.h"
#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class List;

struct PropsListOptions {
    Value list{};                         // the goods, a record each
    Value need{};                         // what they shall help with; its owner keeps it up to date
    BatchUse use = BatchUse::Time;        // how several are used at once
    std::function<void()> closeHolder{};  // after every use, where the pop-up has then done its work
};

class PropsListCtrl : public Node {
public:
    PropsListCtrl(Size, PropsListOptions);

    Node* useButton(const Value& cid) const;  // of this thing, else of another that he owns; or the list, out of view
    void bringIntoView(const Value& cid);

private:
    std::size_t placeOf(const Value& cid) const;
    void addProp(Node& cell, const Value& item);
    void useOne(const Value& item);
    void useMany(const Value& item);
    void takeItem(const Value& item);
    void merge(const Value& reply);
    static void used(const Weak<PropsListCtrl>&, const Value& reply);

    PropsListOptions options_;
    Value rows_;
    List* table_;
};

}  // namespace qv
