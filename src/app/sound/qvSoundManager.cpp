#include "app/sound/qvSoundManager.h"

#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"
#include "engine/Sound.h"
#include "engine/Store.h"

namespace qv {
namespace {

constexpr std::string_view kMUSIC_SWITCH = "music_switch", kEFFECT_SWITCH = "effect_switch";

bool isOn(std::string_view key) {
    const Value stored = Store::get().read(key);
    return !stored.present() || stored.is(1) || stored.same(true);
}

void save(std::string_view key, bool on) {
    Store::get().set(key, on);
    Store::get().flush();
}

// Skills that share a sound; the ids stand between blanks. All others with a sound have their own.
struct SharedSound {
    std::string_view file, skills;
};
constexpr SharedSound kShared[] = {
    {"sound/jian.mp3", " 1010 1050 1070 1090 2010 2050 2090 2170 2210 "},
    {"sound/jian2.mp3", " 1080 1100 2020 2220 "},
    {"sound/huixing.mp3", " 1020 1040 1120 2040 2050_1 2060 2080 2200 "},
    {"sound/qiangci.mp3", " 1030 1110 2020_1 2030 2100 2110 2140 2150 2180 2190 2230 "},
    {"sound/dianliu.wav", " 1060 2240 "},
    {"sound/jiaxue.mp3", " 2120 3160 3240 "},
    {"sound/dian.mp3", " 3030 3180 3300 3320 4030 "},
    {"sound/bboss_penghuo.mp3", " 4081 "},
    {"sound/dabossskill.mp3", " 4082 "},
};
constexpr std::string_view kOwn =
    " 2160 3010 3020 3040 3050 3060 3070 3080 3090 3100 3110 3120 3130 3140 3150 3170 3190 3200 3210 3220 3230 3260 "
    "3270 3280 3290 3310 3330 4010 4020 4040 4050 4060 4070 4080 ";

}  // namespace

qvSoundManager& gqvSoundManager() { return qvSoundManager::get(); }

bool qvSoundManager::getMusicSwitch() const { return isOn(kMUSIC_SWITCH); }
bool qvSoundManager::getEffectSwitch() const { return isOn(kEFFECT_SWITCH); }
void qvSoundManager::saveMusicSwitch(bool on) { save(kMUSIC_SWITCH, on); }
void qvSoundManager::saveEffectSwitch(bool on) { save(kEFFECT_SWITCH, on); }

void qvSoundManager::playMusic(std::string_view path, bool loops, bool force) {
    if (path.empty()) path = playing_;
    if (path.empty()) return;
    musicStatus_ = getMusicSwitch();
    if (!musicStatus_) return;
    const std::string wanted(path);
    if (wanted == playing_ && !force && Sound::get().musicPlaying()) return Sound::get().resumeMusic();
    playing_ = wanted;
    Sound::get().playMusic(playing_, loops);
}

void qvSoundManager::playMainMusic() {
    const int race = USER_DATA["race"].integer(gameSys::kRACE_HUMAN);
    playMusic(race == gameSys::kRACE_HUMAN ? kMUSIC_Main_1 : kMUSIC_Main_2);
}

void qvSoundManager::stopMusic() {
    musicStatus_ = false;
    Sound::get().stopMusic();
}

void qvSoundManager::pauseMusic() {
    musicStatus_ = false;
    Sound::get().pauseMusic();
}

void qvSoundManager::prepareEffects(const std::vector<std::string>& paths) {
    if (getEffectSwitch()) Sound::get().prepareEffects(paths);
}

std::optional<int> qvSoundManager::playEffect(std::string_view path, bool loops) {
    if (path.empty() || !getEffectSwitch()) return {};
    return Sound::get().playEffect(path, loops);
}

void qvSoundManager::stopEffect(std::optional<int> id) {
    if (id) Sound::get().stopEffect(*id);
}

void qvSoundManager::pauseAllEffects() { Sound::get().pauseEffects(); }
void qvSoundManager::resumeAllEffects() { Sound::get().resumeEffects(); }

void qvSoundManager::comeBack() {
    if (musicStatus_ && getMusicSwitch()) playMusic();
    if (getEffectSwitch()) resumeAllEffects();
}

std::string skillSound(std::string_view skill) {
    const std::string wanted = " " + std::string(skill) + " ";
    for (const auto& [file, skills] : kShared)
        if (skills.find(wanted) != std::string_view::npos) return std::string(file);
    return kOwn.find(wanted) != std::string_view::npos ? "sound/" + std::string(skill) + ".mp3" : "";
}

}  // namespace qv
