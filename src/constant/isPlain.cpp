#include "constant/isPlain.h"

#include <algorithm>

#include "constant/faceKind.h"

namespace qv {

bool isPlain(const Value& card) {
    const int lowest = card["type"].is(faceKind::kHero) ? 1 : 0;  // grade, and stars
    const Value gems = card["stone_list"];
    const bool holdsGem =
        std::ranges::any_of(gems.keys(), [&](const std::string& place) { return gems[place]["stone_data"].present(); });
    return card["sort"].num() <= lowest && card["star"].num() <= lowest && card["level"].num() <= 1 && !holdsGem &&
           !card["office"].present() && !card["wanted"].present();
}

}  // namespace qv
