// One rally: what it goes against, how long it still gathers, who has come, and the places that are free.
#pragma once

#include "app/navigation/PopCtrl.h"
#include "app/parts/army/UseTimes.h"

namespace qv {

class TroopList;

class UnionWarDetail : public PopCtrl {
public:
    // `ended` hears when the player has ended the rally. `announced`: the server knows already that he watches wars.
    UnionWarDetail(const Value& rally, std::function<void(const Value& rally)> ended, bool announced);

    void topCallback() override { load(); }
    void load();
    void freeMemory() override;

private:
    void createView(const Value& data);
    void addHead(const Value& data);
    void addPlaces(const Value& data);
    void press(const Value& action);       // of the head
    void pressPlace(const Value& action);  // of a place
    void openArmySetup(const Value& data, bool help);

    Value rally_;
    UseTimes arrivals_;
    std::function<void(const Value&)> ended_;
    bool announced_;
    Window window_;
    Node* content_ = nullptr;
    TroopList* list_ = nullptr;
};

}  // namespace qv
