// Troops that help, or march together, each unfolded with its heroes and soldiers after a touch, and free places.
#pragma once

#include <string_view>

#include "base/Value.h"
#include "kit/Callback.h"
#include "kit/list/List.h"

namespace qv {

class TroopList : public List {
public:
    // `details`: where the server tells of a troop's heroes and soldiers. `act`: for its buttons, see ServerAction.
    TroopList(Size, std::string_view details, Callback<const Value& /*action*/> act);

    void showTroops(const Value& troops);

private:
    void unfold(std::size_t row);

    std::string_view details_;
    Value troops_;
};

}  // namespace qv
