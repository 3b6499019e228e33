// Pages show after an act what they show when they are opened anew. The last test is for people, not for every run: it
// looks at all screens and tells what differs, some of it for a good reason.
//     FROM=BagCtrl DEPTH=2 build/check/test_play --no-skip -tc="all pages*"
#include <doctest/doctest.h>

#include <cstdlib>

#include "play/SecondLook.h"
#include "play/Shots.h"

using namespace qv;

namespace {

int lookAt(const std::string& way, int depth) {
    const SecondLook seen = lookTwice(way, depth);
    MESSAGE(way << ": " << seen.acts << " acts");
    for (const Lie& lie : seen.lies)
        FAIL_CHECK(lie.page << " after " << lie.act << "\n  stood:  " << lie.stood << "\n  stands: " << lie.stands);
    return seen.acts;
}

}  // namespace

TEST_CASE("whoever buys, sells, fuses or studies sees at once what came of it") {
    for (const char* way : {"BatchFunctionCtrl_sell", "ComposeStoneCtrl", "MysteryShopCtrl", "UnionScience"})
        CHECK(lookAt(way, 1) > 0);
}

TEST_CASE("all pages tell the truth" * doctest::skip()) {
    const char *from = std::getenv("FROM"), *depth = std::getenv("DEPTH");
    for (const std::string& way : shotNames(from ? std::vector<std::string>{from} : std::vector<std::string>{}))
        lookAt(way, depth ? std::atoi(depth) : 1);
}
