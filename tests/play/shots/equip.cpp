// Equipment made better: the workshop's three tabs, gems, and the lord's artifacts.
#include <stdexcept>

#include "engine/Stage.h"
#include "play/Company.h"
#include "play/Shots.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Relics.h"

namespace qv {
namespace {

// A hero in strong equipment, some of it with gems.
void equip(Player& player) {
    gather(player);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (const int thing : {11, 12, 13, 21, 22, 31, 41, 51, 61}) addItems(call.lord, thing, 7);
        for (const int piece : {104, 105, 122, 125, 119, 127}) addGear(call, piece);
        for (const std::string& bid : call.lord["gear"].keys()) {
            Value piece = call.lord["gear"][bid];
            piece.set("level", 16);
            piece.set("star", 2);
            piece.set("stones", Value{{"1", 12}, {"2", 21}});
        }
        return Value();
    });
}

Journey workshop(std::vector<std::string> taps) {
    return [taps = std::move(taps)](Player& player) {
        equip(player);
        for (const char* tap : {"home_btn_1.", "资质", "一键装备", "card_3_"}) {
            player.tap(tap);
            player.wait(0.5);
        }
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(0.5);
        }
    };
}

const Shot strengthening("EquipFunctionCtrl", workshop({"强化"}));
const Shot strengthened("EquipFunctionCtrl_strengthened", [](Player& player) {
    Value(player.server().lastLord()["userdata"]).set("v_level", 30);  // which lets his equipment grow
    workshop({"强化", "一键强化", "确定"})(player);
});
const Shot stars("EquipFunctionCtrl_stars", workshop({"升星"}));
const Shot materials("SplitEquipListCtrl_stars", workshop({"升星", "选择"}));
const Shot gems("EquipFunctionCtrl_gems", workshop({"强化", "镶嵌"}));
const Shot gem("StoneFunctionCtrl", workshop({"强化", "镶嵌", "card_4_12"}));
const Shot emptyPlace("BagContentCtrl_gems", workshop({"可镶嵌"}));
const Shot gemAbove("StoneFunctionCtrl_detail", [](Player& player) {
    workshop({})(player);
    player.tap(Vec2{Stage::get().view().w / 2 - 365, Stage::get().view().h / 2 - 127});  // its first gem
    player.wait(0.5);
    if (!player.sees("替换高级")) throw std::runtime_error("no gem opened its window");
});
const Shot tip("EquipDetailCtrl_tip", [](Player& player) {
    workshop({})(player);
    player.tap(Vec2{Stage::get().view().w / 2 - 363, Stage::get().view().h / 2 + 230});
    player.wait(0.5);
});

const Shot fusion("ComposeStoneCtrl", [](Player& player) {
    equip(player);
    for (const char* tap : {"home_btn_5.", "宝石", "合成"}) {
        player.tap(tap);
        player.wait(0.5);
    }
});

// Another artifact's line takes the place of the worn one's first.
Journey refine(double seconds) {
    return [seconds](Player& player) {
        const auto tap = [&player](const std::string& what) {
            player.tap(what);
            player.wait(0.5);
        };
        for (const char* what : {"ico_zhan_0", "神器", "card_7_701", "装备", "card_7_701", "洗炼"}) tap(what);
        tap(relicRecord(wornRelic(player.server().lastLord(), 1))["base"].at(0)["title"].text());
        for (const char* what : {"洗炼", "确定"}) tap(what);
        player.wait(seconds);
    };
}

const Shot rolling("SeniorEquipCtrl", refine(1.5));
const Shot refined("SeniorEquipCtrl_result", refine(5));

}  // namespace
}  // namespace qv
