#include "app/navigation/qvResourceManager.h"

#include <algorithm>

#include "app/navigation/FightLoadingView.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/WatchedFrom.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/sound/qvSoundManager.h"
#include "base/Loop.h"
#include "battle/EffectTable.h"
#include "battle/TroopShots.h"
#include "constant/asyncSys.h"
#include "constant/gameSys.h"
#include "engine/Files.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvImageAsyncManager.h"

namespace qv {

namespace {

constexpr double kShortestLoading = 1;  // seconds: the loading view's own animation
constexpr const char* kBattle = "FightingScene";

}  // namespace

qvResourceManager& gqvResourceManager() { return qvResourceManager::get(); }

void qvResourceManager::preloadPlistImage() { shared_ = Sheets::get().load("preload/packed_image1.plist"); }

void qvResourceManager::setRace(int race) {
    constexpr std::string_view kRes = "/res", kRaces[] = {"/res/1", "/res/2"};
    std::vector<std::string> folders = Files::get().folders(), ofRace;
    std::erase_if(folders, [&](const std::string& folder) {
        return std::ranges::any_of(kRaces, [&](std::string_view old) { return folder.ends_with(old); });
    });
    for (const std::string& folder : folders)
        if (folder.ends_with(kRes)) ofRace.push_back(folder + "/" + std::to_string(race));
    folders.insert(folders.begin(), ofRace.begin(), ofRace.end());
    if (folders != Files::get().folders()) Files::get().setFolders(std::move(folders));
}

std::vector<std::string> picturesOfFight(const Value& fight) {
    std::vector<std::string> pictures{"fight/vs_1.png",     "fight/zblood_0.png",    "fight/zblood_1.png",
                                      "fight/zblood_3.png", "home/btn_bag_zt.png",   "fight/speed_1.png",
                                      "fight/speed_2.png",  "fight/speed_3.png",     "fight/fight_pass.png",
                                      "home/black.png",     "home/btn_fight_tc.png", "home/btn_fight_jx.png"};
    for (const char* half : {"_0.png", "_1.png"})
        pictures.push_back("fight/background/stage_" + fight["info"]["bg"].text("1") + half);
    const auto add = [&](const std::string& picture) {
        if (std::ranges::find(pictures, picture) == pictures.end()) pictures.push_back(picture);
    };
    const auto addEffect = [&](std::string file) {  // of a sheet its texture
        constexpr std::string_view kSheet = ".plist";
        if (file.ends_with(kSheet)) file.replace(file.size() - kSheet.size(), kSheet.size(), ".pvr.ccz");
        add(file);
    };
    for (const char* team : {"team_l", "team_r"}) {
        const bool enemy = std::string_view(team) == "team_r";
        for (const Value& row : fight[team].rows()) {
            const Value hero = row["hero"], army = row["army"];
            for (const std::string& file : fight::effectFiles(hero["attack_2"]["attack"].integer())) addEffect(file);
            for (const Value& unit : {hero, army})
                if (const fight::TroopShot* shot = fight::findShot(unit["attack_1"]["attack"].integer()))
                    addEffect("skill/" + std::string(shot->picture));
            if (hero["ico"].present()) add(getHeroAniBasicPath(hero["ico"]) + "skeleton.png");
            if (!army["ico"].present() || !army["race"].present()) continue;
            const std::string folder = getSoldierAniBasicPath(army["race"].integer(), army["ico"], enemy);
            for (const char* action : {"stand", "run", "attack", "dead"}) add(folder + action + ".pvr.ccz");
        }
    }

    return pictures;
}

std::vector<std::string> soundsOfFight(const Value& fight) {
    std::vector<std::string> sounds{
        std::string(qvSoundManager::kEFFECT_VICTORY), std::string(qvSoundManager::kEFFECT_FAILURE)};
    for (const char* team : {"team_l", "team_r"})
        for (const Value& row : fight[team].rows())
            if (const fight::FxCast* cast = fight::findCast(row["hero"]["attack_2"]["attack"].integer()))
                for (const fight::FxCue& cue : cast->sounds)
                    if (std::string file(fight::effectSound(cast->id, cue.key));
                        std::ranges::find(sounds, file) == sounds.end())
                        sounds.push_back(std::move(file));
    return sounds;
}

void qvResourceManager::loadFightRes(const Value& fight) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!fight.present() || !scene) return;
    gqvSceneManager().forgetWish();
    auto* view = scene->add<FightLoadingView>(fight["fight_tips"]);
    view->setZ(999);
    curtain_ = view;

    gqvSoundManager().prepareEffects(soundsOfFight(fight));
    const std::vector<std::string> pictures = picturesOfFight(fight);
    const std::string key = gqvImageAsyncManager().getUniqueKey(asyncSys::KEY_FIGHT_RES);
    const double began = Loop::get().clock.steady();
    const auto enter = [this, pictures] {
        releaseFightRes();
        if (gqvSceneManager().getCureSceneName() != kBattle) WatchedFrom::get().keep();
        for (const std::string& picture : pictures)
            if (auto texture = Textures::get().load(picture)) fight_.push_back(std::move(texture));
        return gqvSceneManager().replaceSceneWithName(kBattle, {}, {.atOnce = true});
    };
    // The answer may come while the player changes the scene: he finds the battle all the same.
    const auto open = [view = Weak<Node>(view), enter] {
        const bool gone = !view && (!FIGHT_DATA["info"].present() || gqvSceneManager().getCureSceneName() == kBattle);
        if (!gone && !enter() && view) view.get()->remove();
    };
    gqvImageAsyncManager().loadTexture(key, pictures, [this, key, began, open] {
        gqvImageAsyncManager().removeKey(key);
        const double rest = kShortestLoading - (Loop::get().clock.steady() - began);
        loading_.after(std::max(rest, 0.0), open);
    });
}

void qvResourceManager::releaseFightRes() { fight_.clear(); }

bool qvResourceManager::isFighting() const {
    const bool isThere = curtain_ || gqvSceneManager().getCureSceneName() == kBattle;
    return isThere && !FIGHT_DATA["stage_type"].is(gameSys::kFIGHT_MAP);
}

}  // namespace qv
