// Two arrows that walk through a list of heroes while a hero's screen stays open. It knows who is shown, follows what
// happens to the heroes, and fetches the next page of the hero list where the loaded ones end.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

class HeroSwitchCtrl : public Node {
public:
    // `heroes`: `heroList`; `curIndex`, counted from 1; `extData`, how far the hero list is loaded: `selTag`, its tab,
    // `curPage` and `pageNum`. `changed`: another hero is shown.
    explicit HeroSwitchCtrl(Value heroes, std::function<void()> changed = {});

    Value getCurHeroData() const;  // absent: there is none left
    Value heroWith(const Value& bid) const;
    const Value& getHeroSwitchData() const { return heroes_; }  // for the same walk on another screen
    void updateHeroData(const Value& card, const Value& usedUp = {});
    void setArrowVisible(bool);

private:
    void next();
    void previous();
    void askForMore(int page);
    void show(std::size_t index);
    int find(const Value& bid) const;  // below 0: he is not in the list
    std::size_t index() const;
    Value list() const { return heroes_["heroList"]; }

    Value heroes_;
    std::function<void()> changed_;
    qvButton *previousBtn_, *nextBtn_;
};

}  // namespace qv
