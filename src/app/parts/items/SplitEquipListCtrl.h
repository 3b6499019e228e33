// Lets the player choose among things or heroes that the server offers: one, or several up to a limit. Beside the grid
// stands what he touched last, with all that it has to give.
//     gqvLayerManager().push(std::make_unique<SplitEquipListCtrl>(ThingChoice{
//         .title = I18N("选择装备"), .candidates = reply["data"], .most = 2, .several = true,
//         .callback = scope().wrap([this](const Value& chosen) { use(chosen); })}));
#pragma once

#include <functional>
#include <string>

#include "app/navigation/PopCtrl.h"

namespace qv {

class ItemGrid;

struct ThingChoice {
    std::string title{};
    Value candidates{};  // `list`, or `info`, which says why there are none
    int most = 1;
    bool several = false;
    std::string full{};                                   // said when he wants more than that
    Value chosen{};                                       // before; none: the first ones
    bool forGood = true;                                  // given away: only what is plain is chosen beforehand
    std::function<void(const Value& chosen)> callback{};  // when he confirms
};

class SplitEquipListCtrl : public PopCtrl {
public:
    explicit SplitEquipListCtrl(ThingChoice);

private:
    void chooseFirst();
    void addGrid(Node& content);
    void touch(std::size_t number, const Value& thing);
    bool take(const Value& thing);  // false: there are enough
    void showDetail(const Value& thing);

    ThingChoice choice_;
    Value chosen_ = Value::list();
    ItemGrid* grid_ = nullptr;
    Node* detail_ = nullptr;
    std::size_t looked_ = 0;
};

}  // namespace qv
