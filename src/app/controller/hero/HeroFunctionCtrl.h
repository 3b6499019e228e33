// Where one hero at a time is trained: his equipment, level, stars, skills and aptitudes, a tab for each. The frame
// knows the hero, leads on to the next one, and keeps the shown tab in step with what happens to him.
#pragma once

#include <functional>
#include <string_view>

#include "app/navigation/PopCtrl.h"

namespace qv {

class EquipDetailCtrl;
class HeroSwitchCtrl;
class HeroTab;
class qvTab;

class HeroFunctionCtrl : public PopCtrl {
public:
    static constexpr Size kContent{840, 575};

    explicit HeroFunctionCtrl(Value heroes);  // as HeroSwitchCtrl takes them

    void onQVEnter() override;
    void topCallback() override;
    void showJumpPage(int tab, const Value& options = {}) override;
    Node* getTaskButton(int step, const Value& task) override;

    // For the tabs
    Value getCurHeroData() const;
    void showRedDot(const Value& remind);
    void updateHeroData(const Value& hero);  // a fresher card, without redrawing
    std::unique_ptr<Node> createStage(const Value& hero);
    // Changes the hero. `card`: where the answer has his new card, unless that stays as it is. It counts also when
    // the player has gone on, or closed the pop-up, before the answer comes. One at a time.
    void train(const Value& hero, std::string_view path, const Value& parm, std::string_view card = {});

    void showEquipment(const Value& piece);  // over the left half
    void closeEquipment();                   // calls nobody
    EquipDetailCtrl* equipment() const { return equipment_.get(); }

private:
    enum Tab { kEquip = 1, kLevel, kStars, kSkills, kAptitude };
    void addTabs();
    void selectTab(int tab);
    void showTab(const Value& data = {});
    void heroChanged(const Value& change);
    void showAptitude(const Value& data);
    std::unique_ptr<HeroTab> createTab(const Value& hero);

    Value heroes_;
    int tabTag_ = 0;
    Node *content_ = nullptr, *patterns_ = nullptr;
    HeroTab* shown_ = nullptr;
    HeroSwitchCtrl* heroSwitch_ = nullptr;
    qvTab* tabBtn_ = nullptr;
    Weak<EquipDetailCtrl> equipment_;
    Weak<Node> details_;
};

}  // namespace qv
