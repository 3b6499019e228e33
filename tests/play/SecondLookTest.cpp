// Pages show after an act what they show when they are opened anew. The last test is for people, not for every run: it
// looks at all screens and tells what differs, some of it for a good reason.
//     FROM=BagCtrl DEPTH=2 build/check/test_play --no-skip -tc="all pages*"
// With LOST=1 the answers to all acts are lost, and the player presses again.
#include <doctest/doctest.h>

#include <cstdlib>

#include "play/SecondLook.h"
#include "play/Shots.h"

using namespace qv;

namespace {

int lookAt(const std::string& way, int depth, Answers answers = Answers::Come) {
    const SecondLook seen = lookTwice(way, depth, answers);
    MESSAGE(way << ": " << seen.acts << " acts");
    for (const Lie& lie : seen.lies)
        FAIL_CHECK(lie.page << " after " << lie.act << "\n  stood:  " << lie.stood << "\n  stands: " << lie.stands);
    return seen.acts;
}

}  // namespace

TEST_CASE("whoever buys, sells, fuses or studies sees at once what came of it") {
    for (const char* way :
         {"BatchFunctionCtrl_sell", "ComposeStoneCtrl", "MysteryShopCtrl", "UnionScience", "BagContentCtrl_artifacts",
          "HeroFunctionCtrl_skills", "RecruitHeroCtrl_arrived"})
        CHECK(lookAt(way, 1) > 0);
}

TEST_CASE("an act whose answer is lost is paid once, and its page shows what came of it, whatever the player says") {
    const struct {
        const char* way;
        std::vector<std::string> buttons;
    } kActs[] = {
        {"HeroFunctionCtrl_level", {"btn_y_1"}},
        {"RecruitHeroCtrl", {"btn_y_2"}},
        {"RecruitArmyPopCtrl", {"招募"}},
        {"HospitalPopCtrl", {"全 部", "治 疗"}},
        {"ShopBuyCtrl", {"购 买"}},
        {"BlackSmithCtrl_forge", {"锻 造"}},
        {"SeniorEquipCtrl_result", {"恢 复"}},
        {"BagCtrl_goods", {"出 售", "出 售"}},
        {"UnionScience", {"btn_y_1"}},
        {"ArenaCtrl", {"刷新"}},
        {"BuidingUpgradeCtrl_science", {"研 究"}},
        {"BuidingSpeedCtrl", {"晶石加速", "确定"}},
    };
    for (const auto& [way, buttons] : kActs) {
        const auto act = [&, way = way, buttons = buttons](Answers answers) {
            INFO(std::string(way) << " " << static_cast<int>(answers));
            OneAct done;
            CHECK_NOTHROW(done = actOnce(way, buttons, answers));
            for (const Lie& lie : done.lies)
                FAIL_CHECK(lie.page << "\n  stood:  " << lie.stood << "\n  stands: " << lie.stands);
            return done.owned;
        };
        const std::string owned = act(Answers::Come);
        CHECK(act(Answers::LostAndAgreed) == owned);
        CHECK(act(Answers::LostAndPressed) == owned);
    }
}

TEST_CASE("pages show by themselves what came of an act whose answer is lost") {
    const std::pair<const char*, std::vector<std::string>> kActs[] = {
        {"LuckyDrawCtrl", {"转动"}},     {"GameActivityCtrl_levels", {"领 取"}},
        {"ComposeStoneCtrl", {"合 成"}}, {"StoneFunctionCtrl", {"替换高级"}},
        {"FindBoxCtrl", {"投掷"}},       {"BattleCardCtrl", {"pa_ico_plus", "任 命"}},
    };
    for (const auto& [way, buttons] : kActs) {
        INFO(std::string(way));
        OneAct done;
        CHECK_NOTHROW(done = actOnce(way, buttons, Answers::LostAndLeft));
        for (const Lie& lie : done.lies)
            FAIL_CHECK(lie.page << "\n  stood:  " << lie.stood << "\n  stands: " << lie.stands);
    }
}

TEST_CASE("all pages tell the truth" * doctest::skip()) {
    const char *from = std::getenv("FROM"), *depth = std::getenv("DEPTH");
    for (const std::string& way : shotNames(from ? std::vector<std::string>{from} : std::vector<std::string>{}))
        lookAt(way, depth ? std::atoi(depth) : 1, std::getenv("LOST") ? Answers::LostAndPressed : Answers::Come);
}
