// What a hero wears in his six places. A worn piece opens over his picture, an empty place offers what would fit.
#pragma once

#include <array>

#include "app/controller/hero/HeroTab.h"
#include "app/parts/hero/HeroParts.h"

namespace qv {

class FaceButton;
class qvButton;

class EquipTab : public HeroTab {
public:
    using HeroTab::HeroTab;

    void show(const Value& data) override;
    void heroChanged(const Value& hero, const Value& details) override;
    Node* getTaskButton(int step, const Value& task) override;
    void detailClosed() override;

private:
    void startAnew();
    void drawTab(const Value& hero);
    void addSlot(const Value& hero, int slot);
    void addButtons(const Value& hero);
    void tapSlot(int slot);
    void mark(int slot);  // 0: none
    int slotOf(const Value& piece) const;
    void enableButtons(bool);
    void playStrengthening(const Value& results);

    struct Slot {
        FaceButton* face = nullptr;
        Node* frame = nullptr;  // around the chosen one
    };
    std::array<Slot, kEquipSlots> slots_;
    qvButton *offBtn_ = nullptr, *onBtn_ = nullptr, *strengthenBtn_ = nullptr;
};

}  // namespace qv
