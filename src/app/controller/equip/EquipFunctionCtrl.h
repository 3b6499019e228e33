// The workshop for what a hero wears: his six pieces beside him, and for the chosen one a tab each to strengthen it, to
// raise its stars, and to set gems. What happens there is announced as a change of the hero.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class EquipView;
class HeroSwitchCtrl;
class qvTab;

class EquipFunctionCtrl : public PopCtrl {
public:
    enum Tab { kStrengthen = 1, kStars, kGems };

    // `heroes`: see HeroSwitchCtrl; `tab`; `equip_type`: the place of the first piece, 1 to 6.
    explicit EquipFunctionCtrl(const Value& arguments);

    void onQVEnter() override;
    Node* getTaskButton(int step, const Value& task) override;

    // For the views. Changes the piece; the view is drawn anew from the answer if it is still wanted.
    void change(std::string_view path, const Value& parm);
    int starHints() const { return starHints_; }

private:
    void addTabs(Node& half);
    void showHero(int slot);
    void choose(int slot);
    void showPiece();
    void drawTab(const Value& data);
    void heroChanged(const Value& change);
    Value piece() const;
    bool shows(int tab, const Value& bid) const { return tab == tab_ && bid.sameText(piece()["bid"]); }

    Value arguments_;
    int tab_, slot_ = 0;  // 0: nothing is chosen
    int starHints_ = 0;
    HeroSwitchCtrl* heroes_ = nullptr;
    Node *content_ = nullptr, *right_ = nullptr, *left_ = nullptr;
    Weak<Node> mark_;
    Weak<EquipView> view_;
    qvTab* tabs_ = nullptr;
    Value strengthened_;  // the number of the piece that shines when it is shown next
};

}  // namespace qv
