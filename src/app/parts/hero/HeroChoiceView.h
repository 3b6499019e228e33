// The chosen hero in full, beside the list to choose from, and the button that takes him. `func` of his record says for
// what: 1 a post, 2 as material, 3 to lead an army, 4 to go on a march.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

inline constexpr int kForPost = 1, kAsMaterial = 2, kToLead = 3, kToMarch = 4;
int purposeOf(const Value& hero);

struct HeroChoiceOptions {
    std::string buttonTitle{};
    std::string marchTime{};  // empty: nobody marches
    int armyType = 1;
    std::function<void(int)> armyTypeChosen{};
    std::function<void()> confirmed{};
};

class HeroChoiceView : public Node {
public:
    HeroChoiceView(const Value& hero, HeroChoiceOptions);
    qvButton* confirmButton() const { return confirm_; }  // null: he cannot be taken

private:
    void addHead();
    void addAttributes(float bottom);
    void addSkills();
    void addArmyTypes();
    void addConfirm();
    void showArmyType();

    Value hero_;
    HeroChoiceOptions options_;
    qvButton* confirm_ = nullptr;
    Node* tick_ = nullptr;
};

}  // namespace qv
