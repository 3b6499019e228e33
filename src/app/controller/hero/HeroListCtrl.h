// The player's heroes, by class. A touch opens the pop-up in which one of them is trained.
#pragma once

#include "app/navigation/TabPopup.h"
#include "kit/list/PagedList.h"

namespace qv {

class List;

class HeroListCtrl : public TabPopup {
public:
    HeroListCtrl();

    void askAnew() override { onTab(tab(), false); }  // what became of a hero on his own page
    void topCallback() override;
    void unTopCallback() override;
    Node* getTaskButton(int step, const Value& task) override;

private:
    void onTab(int tab, bool first) override;
    void requestData(int page);
    void addRow(Node& cell, std::size_t row);
    void openHero(const Value& hero);
    void updateHeroes(const Value& change);
    void updateReminders();
    void refresh();

    Window window_;
    List* list_;
    PagedList heroes_{"hero_list", "bid"};
    bool changed_ = false;  // reminders may be out of date
};

}  // namespace qv
