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

}  // namespace qv
