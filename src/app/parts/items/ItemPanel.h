// One thing of the bag, or of a choice, beside the grid: its face and name, what it gives, what it is worth, and what
// can be done with it.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

struct ItemLook {
    enum class Line : std::uint8_t { None, Owned, Strength, Level, MainGain, MainGainAndMost, Chosen };
    enum class Body : std::uint8_t { Tips, Description, Equipment, HerosEquipment, Gem, Product, Artifact, Hero };
    Line line = Line::None;  // below the name
    Body body = Body::Tips;
    bool price = false;
    std::string title{};   // instead of its name, which then its tip tells
    std::string chosen{};  // how many, of how many: "2/4"
};

struct ItemButton {
    std::string text{};
    std::function<void()> press{};
    bool main = true;  // what most players want
};

class ItemPanel : public Node {
public:
    static constexpr Size kSize{300, 490};

    // `share`: shows the thing to others; without it there is no such button.
    ItemPanel(const Value& item, const ItemLook&, const std::vector<ItemButton>&, std::function<void()> share);

    qvButton* mainButton() const { return main_; }

private:
    void addHead(const ItemLook&, std::function<void()> share);
    void addLine(Node& head, const ItemLook&);
    void addBody(const ItemLook&, float bottom);
    void addPrice(float y);
    void addButtons(const std::vector<ItemButton>&);

    Value item_;
    float top_ = 0;  // of what lies below the head
    qvButton* main_ = nullptr;
};

}  // namespace qv
