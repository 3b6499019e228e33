// A new lord: first his race, then one of four portraits and a name.
#pragma once

#include "app/navigation/PageCtrl.h"
#include "base/Random.h"

namespace qv {

class RegisterCtrl : public PageCtrl {
public:
    explicit RegisterCtrl(const Value& login);  // the answer to the login, which offers the portraits

private:
    void createChoseRaceView();
    void choseRace(int race);
    void addRace(int race);
    void createChoseRoleView();

    Value portraits_;  // lists of picture ids by race
    Random random_;
    int selRaceId_ = 0;
    Node *stage_ = nullptr, *sides_ = nullptr;
};

}  // namespace qv
