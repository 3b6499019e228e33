// Who is best: by arena score, by power and by enemies slain; below the list how the player himself stands.
#pragma once

#include "app/navigation/TabPopup.h"

namespace qv {

class Label;
class List;
class Sprite;

class ArenaRankListCtrl : public TabPopup {
public:
    ArenaRankListCtrl();

private:
    void onTab(int tab, bool first) override;
    void addList(Node& board);
    void addOwn(Node& board);
    void show(const Value& data);
    void fill(Node& cell, const Value& player);
    void showRules();

    Value players_ = Value::list(), rules_;
    int shown_ = 1;  // the ranking that the list is of
    List* list_ = nullptr;
    Label *column_ = nullptr, *rank_ = nullptr, *caption_ = nullptr, *value_ = nullptr;
    Sprite* icon_ = nullptr;
    Node* window_ = nullptr;
};

}  // namespace qv
