// What the storehouse holds: stock, production, protected amount and room of the five goods, second by second.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class Label;
class Progress;

class BuidingResListCtrl : public PopCtrl {
public:
    BuidingResListCtrl();

private:
    void createView(const Value& panel);
    void addStock(std::size_t position);
    void addCell(const Value& shown, const Value& kept, std::size_t position);
    void refresh();

    struct Store {
        Value id;
        Label *stock = nullptr, *production = nullptr, *room = nullptr;
        Progress* bar = nullptr;
    };

    Node *board_, *content_ = nullptr;
    std::vector<Store> stores_;
};

}  // namespace qv
