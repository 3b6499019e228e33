#include "app/world/tile/Tileds.h"

#include "app/world/March.h"
#include "app/world/tile/TiledAvator.h"
#include "app/world/tile/TiledMonster.h"
#include "constant/tiledSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"

namespace qv {

using tiledState::kBurning;

namespace {

constexpr float kWidth = TiledBase::kWidth, kHeight = TiledBase::kHeight;
constexpr Vec2 kMiddle{kWidth / 2, kHeight / 2}, kFoot{kWidth / 2, 0};
constexpr Vec2 kLight{kWidth / 2, 74};      // around the ruins on the ground
constexpr int kBare = 64, kLastTree = 255;  // the map has a byte for each

}  // namespace

TiledOther::TiledOther(const Value& cell, Node* badges) : TiledBase(cell, badges) {
    showPicture("cardComm/card_999_" + cell["ico"].text() + ".png", kMiddle, kByMiddle);
}

TiledRes::TiledRes(const Value& cell, Node* badges) : TiledBase(cell, badges) {
    if (kind() == TILED_TYPE_Zhaomu)
        showPicture("world/worldres/resource_108_1.png", kMiddle, kByMiddle);
    else
        showPicture("world/worldres/resource_" + cell["ico"].text() + ".png", kFoot, kByBottom);
    addBadge();
    addLevelInfo({kWidth / 2 - 70, kHeight / 2});
    update();
}

void TiledRes::update() {
    if (mark_) mark_->remove();
    mark_ = nullptr;
    if (!cell()["status"].is(1)) return;
    const int whose = static_cast<int>(getRel(cell()));
    mark_ = place<Sprite>(*this, {kWidth / 2, 140}, kByMiddle, "world/ico_cj_" + std::to_string(whose) + ".png");
    mark_->setScale(0.7f);
    mark_->setZ(2);
}

TiledRuIns::TiledRuIns(const Value& cell, Node* badges) : TiledBase(cell, badges) {
    lightUp_ = 80;
    lightScale_ = 1;
    const std::string look = cell["ico"].text("1");
    showPicture("world/worldres/resource_71_" + look + ".png", kFoot, kByBottom);
    auto* light = place<Sprite>(*this, kLight, kByMiddle);
    light->setZ(-1);
    light->run(forever(playFrames("world/resource_71_" + look + "_ani.plist")));
    addBadge();
    if (kind() == TILED_TYPE_Ruins) addLevelInfo({kWidth / 2 - 100, kHeight / 2});
    update();
}

void TiledRuIns::update() {
    if (stateOf(kBurning).present()) addState(kBurning, "world/city_state_ani_4.plist", kMiddle, kByBottom);
}

TiledShu::TiledShu(const Value& cell, Node* badges) : TiledBase(cell, badges) {
    const int tree = cell["id"].integer();
    const bool isGround = tree == kBare || tree > kLastTree;  // what somebody has marked is no tree
    showPicture(
        isGround ? "world/ground/ground_64.png" : "world/worldres/shu_" + std::to_string(tree) + ".png", kMiddle,
        kByMiddle);
}

TiledYaosai::TiledYaosai(const Value& cell, Node* badges) : TiledBase(cell, badges) {
    const bool wonder = kind() == TILED_TYPE_QiJi;
    showPicture(
        "world/yiji/yiji_" + cell["ico"].text() + ".png", wonder ? kMiddle : Vec2{kWidth / 2, -kHeight / 2},
        wonder ? kByMiddle : kByBottom);
    auto* light = place<Sprite>(*this, {kWidth / 2, wonder ? 40.0f : 10.0f}, kByMiddle);
    light->setZ(-1);
    light->setScale(wonder ? 3 : 2.5f);
    light->run(forever(playFrames("world/city_state_ani_6_2.plist")));
}

std::unique_ptr<TiledBase> ItemTiled::create(const Value& cell, Node* badges) {
    switch (cell["type"].integer()) {
        case TILED_TYPE_MONSTER:
            return std::make_unique<TiledMonster>(cell, badges);
        case TILED_TYPE_GuideBoss:
            return std::make_unique<TiledGuideBoss>(cell, badges);
        case TILED_TYPE_GHBoss:
            return std::make_unique<TiledGHBoss>(cell, badges);
        case TILED_TYPE_RES:
        case TILED_TYPE_Zhaomu:
            return std::make_unique<TiledRes>(cell, badges);
        case TILED_TYPE_Ruins:
        case TILED_TYPE_SM:
            return std::make_unique<TiledRuIns>(cell, badges);
        case TILED_TYPE_TREE:
            return std::make_unique<TiledShu>(cell, badges);
        case TILED_TYPE_YaoSai:
        case TILED_TYPE_QiJi:
            return std::make_unique<TiledYaosai>(cell, badges);
        case TILED_TYPE_USER:
            return std::make_unique<TiledAvator>(cell, badges);
        default:
            return std::make_unique<TiledOther>(cell, badges);
    }
}

}  // namespace qv
