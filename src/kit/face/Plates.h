// Plates under heroes: who it is, and how strong. What is too long for its plate is drawn smaller.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Sprite.h"

namespace qv {

class DigitLabel;

// A level on its shield, which may change in place.
class LevelBadge : public Sprite {
public:
    explicit LevelBadge(const Value& level = {});
    void setLevel(const Value& level);

private:
    DigitLabel* number_;
};

std::unique_ptr<Node> heroPlate(const Value& hero);  // class, name in its quality's colour, quality
std::unique_ptr<Node> powerPlate(const Value& power, const Value& level = {});  // absent levels show none

enum class GradePlate : std::uint8_t { Metal, Dark };
std::unique_ptr<Node> gradeBadge(const Value& quality, GradePlate = GradePlate::Metal);  // from ordinary to legendary

}  // namespace qv
