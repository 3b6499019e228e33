// A hero's skills: what each star gives him at the left, all of them on a ring at the right, and how to train them.
#pragma once

#include "app/controller/hero/HeroTab.h"

namespace qv {

class qvButton;

class SkillTab : public HeroTab {
public:
    using HeroTab::HeroTab;

    void show(const Value& data) override;
    void heroChanged(const Value& hero, const Value& details) override;  // the page at the left stays

private:
    void addHero();
    void addPages(const Value& pages);
    void showPage(std::size_t page);
    void drawRing(const Value& data);
    void addSkill(const Value& skill, std::size_t place);
    void addTraining(const Value& data);

    Node* box_ = nullptr;  // the pages' room
    Value pages_;
    std::size_t shown_ = 0;
    Weak<Node> page_node_;
    qvButton *next_ = nullptr, *previous_ = nullptr;
};

}  // namespace qv
