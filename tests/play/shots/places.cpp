// What opens over the world map: details of places and lords, favourites, neutral soldiers, spells.
#include "play/OnTheMap.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

Shot detailOf(const char* name, int kind) {
    return {name, [kind](Player& player) {
                onTheMap::open(player);
                onTheMap::tapPlace(player, kind);
                if (player.sees("详情")) player.tap("详情");
                player.wait(1);
            }};
}

const Shot monster = detailOf("NPCInfo", TILED_TYPE_MONSTER);
const Shot field = detailOf("NPCInfo_field", TILED_TYPE_RES);
const Shot ruin = detailOf("NPCInfo_ruin", TILED_TYPE_Ruins);
const Shot camp = detailOf("NPCInfo_camp", TILED_TYPE_Zhaomu);
const Shot lord = detailOf("NPCInfo_lord", TILED_TYPE_USER);

Shot from(const char* name, Journey then) {
    return {name, [then = std::move(then)](Player& player) {
                onTheMap::open(player);
                then(player);
                player.wait(1);
            }};
}

void remember(Player& player, int kind, const char* as) {
    onTheMap::tapPlace(player, kind);
    player.tap("word_bs_plus");
    player.wait(1);
    player.tap(as);
    player.tap("确 定");
    player.wait(1);
}

const Shot like = from("LikeView", [](Player& player) {
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("word_bs_plus");
});
const Shot likes = from("CollectionCtrl", [](Player& player) {
    remember(player, TILED_TYPE_USER, "ico_collect_3");
    remember(player, TILED_TYPE_RES, "ico_collect_1");
    remember(player, TILED_TYPE_Ruins, "ico_collect_1");
    player.tap("gh_ico_ck_1");
});
const Shot noLikes = from("CollectionCtrl_empty", [](Player& player) { player.tap("gh_ico_ck_1"); });

void showArmies(Player& player) {
    onTheMap::stayInCamp(player);
    player.tap("ico_ld_3");
    player.wait(1);
}

const Shot armies = from("MiddleArmyQueue", showArmies);
const Shot recruits = from("RecruitMiddleArmy", [](Player& player) {
    showArmies(player);
    player.tap("招募");
});
const Shot books = from("WorldSkillBookCtrl", [](Player& player) { player.tap("home_btn_43"); });
const Shot book = from("WorldSkillBookCtrl_book", [](Player& player) {
    player.tap("home_btn_43");
    player.wait(1);
    player.tap("skillbook_bg_0");
});
const Shot rally = from("AssemView", [](Player& player) {
    Value lord = player.server().lastLord();
    lord["userdata"].set("gid", 3);
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("集结");
});

}  // namespace
}  // namespace qv
