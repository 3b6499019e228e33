// The altar, where souls wake heroes. Three places offer one each, the last belongs to the hero who comes for nothing
// but time. The server decides who comes and what he costs; every answer brings the whole altar.
#pragma once

#include <array>

#include "app/controller/altar/HeroStation.h"
#include "app/navigation/PageCtrl.h"

namespace qv {

class AltarPanel;

class RecruitHeroCtrl : public PageCtrl {
public:
    RecruitHeroCtrl();
    Node* getTaskButton(int step, const Value& task) override;
    void askAnew() override;

private:
    void addFixedParts();
    bool take(const Value& panel);  // shows it; false: that was none
    void showOffers();
    void showFreeHero();
    void showSouls();

    void recruit(const Value& offer, Recruit);
    void refresh();
    void keep(const Value& offer);
    void requestFreeHero(bool ready);
    void showAbout(const Value& hero, Node& figure);
    void bought(const Value& purchase);

    Value panel_ = Value::record();
    bool spent_ = false;      // nobody else can be called for the moment: the tutorial stops asking for it
    bool refreshed_ = false;  // kept offers and the free hero stay as they stand until somebody is woken
    StationActions actions_;
    std::array<HeroStation*, 4> stations_{};
    AltarPanel* altar_ = nullptr;
    Node* souls_ = nullptr;
};

}  // namespace qv
