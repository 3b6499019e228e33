// An army as it stands in battle: the hero before his rows of soldiers, the nearer the larger. The size is the box of
// one army, 180 × 100, or 150 × 100 of soldiers alone; heads rise above it. setScale fits it into a cell.
//     cell.add<ArmyBlock>(team["hero"], team["army"])->play("run");
#pragma once

#include <optional>

#include "battle/Field.h"
#include "kit/face/UnitFigure.h"

namespace qv {

struct ArmyOptions {
    bool enemy = false;             // faces left, in the other side's colours
    std::optional<float> middle{};  // of the soldiers, from left to right; else they stand right behind their hero
};

class ArmyBlock : public Node {
public:
    // Records with `ico`, `ani_scale`, `fx`; of soldiers also `race`, `army_type`, `num`, `form` (`row`, `col`),
    // `super`. An absent record leaves its place empty.
    ArmyBlock(const Value& hero, const Value& army, ArmyOptions = {});

    void play(std::string_view action);  // everybody: "stand", "run", "attack"
    UnitFigure* hero() const { return hero_; }
    int soldiers() const { return static_cast<int>(soldiers_.size()); }

private:
    void stand(UnitFigure&, fight::Point);

    ArmyOptions options_;
    UnitFigure* hero_ = nullptr;
    std::vector<UnitFigure*> soldiers_;
};

}  // namespace qv
