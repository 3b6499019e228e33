// The wheel of the stars. The server says where it stops; one of its segments leads to the cards.
#pragma once

#include "app/controller/luck/FortunePage.h"

namespace qv {

class LuckyWheel;

class LuckyDrawCtrl : public FortunePage {
public:
    LuckyDrawCtrl();

    void askAnew() override;
    void freeMemory() override;

private:
    void createView(const Value& data);
    void spin();
    void turn(const Value& reply);
    void stopped(const Value& reply);
    void stand();  // ready for the next turn
    void openCards(const Value& game);
    void diceBought(double number) override;

    LuckyWheel* wheel_ = nullptr;
    Value prize_;               // what the turning wheel will show
    bool turning_ = false;      // from the touch until the prize is shown
    bool reloadWaits_ = false;  // until the wheel stands
    bool bought_ = false;       // dice, while the wheel turned: their number is newer than the turn's
};

}  // namespace qv
