// Which beast shall come? The chosen one goes to the world map with the player, who finds a place for it there.
#pragma once

#include "app/navigation/TabPopup.h"

namespace qv {

class List;

class UnionBossCtrl : public TabPopup {
public:
    explicit UnionBossCtrl(const Value& record);  // absent: it is asked for

private:
    void onTab(int tab, bool first) override;
    void createView(const Value& record);
    void createCellNode(Node& cell, std::size_t number);
    void showAwards(const Value& boss, Node& button);
    void summon();

    Value record_;
    std::size_t chosen_ = 0;
    Node* window_;
    Node* content_ = nullptr;
    List* list_ = nullptr;
};

}  // namespace qv
