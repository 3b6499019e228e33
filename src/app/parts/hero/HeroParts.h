// What the pages about one hero have in common: who he is, his attributes with what they would gain, what things cost.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class FaceButton;
class Label;
class ScrollView;

inline constexpr int kEquipSlots = 6;
Value equipmentAt(const Value& hero, int slot);  // an empty place's record where he wears nothing

// What the bag offers for a place, what putting it there takes, and what announceHero() shall say besides.
void chooseFromBag(const std::string& title, const Value& wanted, const Value& wear, const Value& details = {});
void chooseEquipment(const std::string& title, const Value& hero, const Value& place);

inline constexpr Size kHeroHalf{335, 575}, kFunctionHalf{500, 575};  // the two halves of the training pop-up
std::unique_ptr<Node> createHalf(Size);                              // an ornate back for one of them

// A hero as he stands there, under his name, over his power. `details`: a button tells all about him; null: none does.
class HeroStage : public Node {
public:
    HeroStage(const Value& hero, std::function<void()> details);
};

// Lines of `attr_key`, `title`, `content`, and `content2` where it is known what comes next.
class AttributeBox : public Node {
public:
    explicit AttributeBox(const Value& lines = {});
    void show(const Value& lines);                           // in place of the old ones
    void showGain(std::string_view attribute, double gain);  // beside its value; nothing for 0

private:
    struct Line {
        std::string attribute{};
        Label* gain = nullptr;
    };
    std::vector<Line> lines_;
    ScrollView* scroll_ = nullptr;
};

// What goes into the next star: `props`, some of which the player has to choose, and `info`, which names them.
std::unique_ptr<Node> createMaterialBox(const Value& stuff, std::function<void(FaceButton&)> choose);

// What the player owns, and what he is to pay.
class CostLine : public Node {
public:
    CostLine(std::string_view picture, const Value& owned, const Value& cost);
    void setOwned(const Value&);
    void setCost(const Value&);
    void follow(const Value& money);  // shows what he has of it from now on

private:
    Label *owned_, *cost_;
};

}  // namespace qv
