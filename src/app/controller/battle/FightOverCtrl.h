// Ends every battle: reports its result, then shows what came of it and leads back to where the player came from.
// A stage that was swept shows its spoils here too: pushScreen("FightOverCtrl", reply["data"]).
#pragma once

#include <optional>

#include "app/controller/battle/FightReport.h"
#include "app/navigation/PopCtrl.h"

namespace qv {

class FightOverCtrl : public PopCtrl {
public:
    explicit FightOverCtrl(FightReport);          // of the battle on the page below
    explicit FightOverCtrl(const Value& spoils);  // of a sweep: nothing is reported

    void onQVEnter() override;
    void freeMemory() override;

private:
    void answered(const Value& data);
    void showResult();
    void addWayOn();
    void leave();

    std::optional<FightReport> report_;
    Value data_;
    Node* backImg_ = nullptr;  // darkens the field once more, but not behind a story
    bool rises_ = false;       // the bar of experience is on its way to a new level
};

}  // namespace qv
