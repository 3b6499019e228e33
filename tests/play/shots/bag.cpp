// The bag, a tab for each kind of things, and its choosers.
#include "app/parts/hero/HeroParts.h"
#include "play/Company.h"
#include "play/Shots.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

Journey open(std::vector<std::string> taps) {
    return [taps = std::move(taps)](Player& player) {
        player.tap("home_btn_5.");
        player.wait(0.5);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(0.5);
        }
    };
}

const Shot equipment("BagCtrl", open({}));
const Shot gems("BagCtrl_gems", open({"宝石"}));
const Shot goods("BagCtrl_goods", open({"道具"}));
const Shot blueprints("BagCtrl_blueprints", open({"图纸"}));
const Shot pages("BagCtrl_pages", open({"图纸", "card_3_112"}));
const Shot usable("BagCtrl_usable", open({"道具", "card_9_30"}));
const Shot materials("BagCtrl_materials", open({"材料"}));
const Shot fragments("BagCtrl_fragments", open({"英雄碎片"}));
const Shot boxes("BagCtrl_boxes", open({"宝箱"}));
const Shot artifacts("BagCtrl_artifacts", open({"神器"}));

const Shot shards("BagCtrl_shards", [](Player& player) {
    addItems(player.server().lastLord(), kShards + 109, 20);
    open({"card_3_109"})(player);
});

const Shot heroes("BagContentCtrl_heroes", [](Player& player) {
    gather(player);
    chooseFromBag("更换英雄", Value{{"type", 1}, {"position", 2}}, Value{{"type", 1}, {"position", 2}});
    player.wait(1);
});

const Shot treasures("BagContentCtrl_artifacts", [](Player& player) {
    for (const char* tap : {"ico_zhan_0", "神器", "pa_ico_plus"}) {
        player.tap(tap);
        player.wait(0.5);
    }
});

const Shot chooser("BagContentCtrl", [](Player& player) {
    for (const char* tap : {"home_btn_1.", "资质", "card_default_equip_1"}) {
        player.tap(tap);
        player.wait(0.5);
    }
});

}  // namespace
}  // namespace qv
