#include "battle/Field.h"

#include <algorithm>

namespace qv::fight {

Point heroPlace(Side side, double heroWidth) {
    return {side == Side::Left ? kArmyWidth - heroWidth / 2 : heroWidth / 2, 35};
}

std::vector<Point> soldierPlaces(Side side, int soldiers, int rows, int cols) {
    std::vector<Point> places;
    if (rows < 1 || cols < 1) return places;
    rows = std::min(rows, 100), cols = std::min(cols, 100);  // the product stays a number
    const double height = kArmyHeight / rows, width = kSoldiersWidth / cols, lean = height * kTan25;
    for (int k = 0; k < std::min({soldiers, rows * cols, kMostSoldiers}); ++k) {
        const int column = k / rows, row = k % rows;
        const double in = column * width + width / 2;
        const double x = side == Side::Left ? kSoldiersWidth - in - row * lean
                                            : kArmyWidth - kSoldiersWidth + in + (rows - 1 - row) * lean;
        places.push_back({x, row * height});
    }
    return places;
}

}  // namespace qv::fight
