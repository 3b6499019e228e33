// Goods on offer inside other pop-ups, and how many of them to use or to sell.
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/items/BatchFunctionCtrl.h"
#include "play/Shots.h"

namespace qv {
namespace {

void offerFood(Player& player) {
    pushScreen("BuidingResListCtrl");
    player.wait(0.5);
    player.tap("btn_jia");
    player.wait(0.5);
}

Shot choice(const char* name, BatchUse use, const Value& need = {}) {
    const Value thing = Value::record(
        {{"type", 91},
         {"ico", 30},
         {"sort", 3},
         {"name", "大捆木材"},
         {"desc", "打开获得10000木材。运它的牛车走了整整三天，车辙里至今没有长出草来。"},
         {"num", 12},
         {"ui_num", 10000},
         {"money", Value::record({{"num", 600}})}});
    return {
        name, [=](Player& player) {
            gqvLayerManager().push(std::make_unique<BatchFunctionCtrl>(thing, BatchOptions{.from = use, .need = need}));
            player.wait(0.5);
        }};
}

const Shot list("PropsListCtrl", offerFood);
const Shot use = choice("BatchFunctionCtrl_use", BatchUse::Props);
const Shot sell = choice("BatchFunctionCtrl_sell", BatchUse::Sell);
const Shot fill = choice(
    "BatchFunctionCtrl_fill", BatchUse::Resource, Value::record({{"ico", 5}, {"num", 2400}, {"need_num", 25000}}));

}  // namespace
}  // namespace qv
