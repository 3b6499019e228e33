// How much of each good goes along to another lord: never more than the carts bear, whatever is changed last.
#pragma once

#include <array>
#include <string>

#include "kit/FieldResources.h"

namespace qv {

class SupportLoad {
public:
    using Amounts = std::array<int, kFieldResources.size()>;  // in the order of the goods

    SupportLoad(int capacity, double tax) : capacity_(capacity), tax_(tax) {}

    void set(std::size_t good, int amount);  // the others make room, the first ones first
    const Amounts& amounts() const { return amounts_; }
    int taxed() const;         // what the road takes, rounded up for each good
    int arriving() const;      // what is left
    std::string text() const;  // as the server reads it: "|9_100|5_0|6_0|7_0|8_40|"

private:
    int taxOf(int amount) const;

    Amounts amounts_{};
    int capacity_;
    double tax_;
};

}  // namespace qv
