// Goods on offer inside other pop-ups, and how many of them to use or to sell.
#include "app/constant/gameSys.h"
#include "app/controller/items/PropsListCtrl.h"
#include "app/manager/qvLayerManager.h"
#include "play/Shots.h"

namespace qv {
namespace {

Value goods(int owned, const char* name, int icon, double gives) {
    return Value::record({{"bid", 1},
                          {"cid", 1},
                          {"type", 91},
                          {"ico", icon},
                          {"sort", 3},
                          {"name", name},
                          {"desc", "北坡的松木，纹理直得像军令。运它的牛车走了整整三天，车辙到现在还没有长出草来。"},
                          {"num", owned},
                          {"ui_num", gives},
                          {"shop_id", 1},
                          {"money", Value::record({{"type", 3}, {"num", 45}})}});
}

const Value kQueue = Value::record({{"queue_type", "1"}, {"build_time", 3000}, {"finish_time", 700}});
const Value kWood = Value::record({{"ico", 5}, {"num", 2400}, {"need_num", 20000}});

Shot choice(const char* name, BatchUse use, const Value& need, const Value& thing) {
    return {
        name,
        [=](Player& player) {
            gqvLayerManager().push(std::make_unique<BatchFunctionCtrl>(thing, BatchOptions{.from = use, .need = need}));
            player.wait(0.5);
        },
        Player::At::City};
}

const Shot use = choice("BatchFunctionCtrl", BatchUse::Props, {}, goods(12, "大捆木材", 30, 10000));
const Shot sell = choice("BatchFunctionCtrl_sell", BatchUse::Sell, {}, goods(12, "大捆木材", 30, 10000));
const Shot hurry = choice("BatchFunctionCtrl_time", BatchUse::Time, kQueue, goods(5, "加速5分钟", 36, 300));
const Shot fill = choice("BatchFunctionCtrl_resource", BatchUse::Resource, kWood, goods(12, "大捆木材", 30, 10000));

const Shot list("PropsListCtrl", [](Player& player) {
    const Value rows = Value::list({goods(12, "大捆木材", 30, 10000), goods(1, "小捆木材", 30, 1000),
                                    goods(0, "秘银匣", 33, 100), goods(3, "加速5分钟", 36, 300)});
    auto holder = std::make_unique<PopCtrl>("Goods", PopOptions{.size = {500, 550}});
    holder->setBackGroundType(1, {})
        .content
        ->add<PropsListCtrl>(Size{490, 497}, PropsListOptions{.list = rows, .need = kWood, .use = BatchUse::Resource})
        ->setPosition({5, 3});
    gqvLayerManager().push(std::move(holder));
    player.wait(0.5);
});

}  // namespace
}  // namespace qv
