// Whom the altar can call now, and whom it could call one level higher.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class qvButton;

class RecruitHeroPreviewCtrl : public PopCtrl {
public:
    RecruitHeroPreviewCtrl();

private:
    enum class Level { Now, Next };

    void addHead();
    qvButton* addSwitch(Level);
    void show(Level);
    void addHeroes(const char* title, const Value& heroes);

    Value data_;
    Node *board_, *heroes_ = nullptr;
    qvButton *now_ = nullptr, *next_ = nullptr;
};

}  // namespace qv
