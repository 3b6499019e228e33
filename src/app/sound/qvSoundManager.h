// Music and effects, as far as the player wants to hear them.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Single.h"
#include "kit/ButtonSound.h"

namespace qv {

class qvSoundManager : public Single<qvSoundManager> {
public:
    static constexpr std::string_view kMUSIC_Main_1 = "music/maincity_bg_1.mp3";
    static constexpr std::string_view kMUSIC_Main_2 = "music/maincity_bg_2.mp3";
    static constexpr std::string_view kMUSIC_World = "music/worldbg.mp3";
    static constexpr std::string_view kMUSIC_Fight = "music/fightbg.mp3";
    static constexpr std::string_view kMUSIC_Register = "music/registerbg.mp3";
    static constexpr std::string_view kMUSIC_Login = "music/loginbg.mp3";
    static constexpr std::string_view kMUSIC_Guanka = "music/chuangguan.mp3";

    static constexpr std::string_view kEFFECT_BUTTON = "sound/button.mp3";
    static constexpr std::string_view kEFFECT_UPGRADE = "sound/upgrade.mp3";
    static constexpr std::string_view kEFFECT_ATTACK = "sound/attack.mp3";
    static constexpr std::string_view kEFFECT_HORSE = "sound/horse.mp3";
    static constexpr std::string_view kEFFECT_VICTORY = "sound/victory.mp3";
    static constexpr std::string_view kEFFECT_FAILURE = "sound/failure.mp3";
    static constexpr std::string_view kEFFECT_FAILURE2 = "sound/failure_2.mp3";
    static constexpr std::string_view kEFFECT_RECRUIT = "sound/recruit.mp3";
    static constexpr std::string_view kMUSIC_qianghua = "sound/qianghua.mp3";  // played as an effect

    // Both switches belong to the device and are on at first.
    bool getMusicSwitch() const;
    bool getEffectSwitch() const;
    void saveMusicSwitch(bool);
    void saveEffectSwitch(bool);

    // Music that plays already goes on, unless forced to begin anew. Without a path: the last one.
    void playMusic(std::string_view path = {}, bool loops = true, bool force = false);
    void playMainMusic();  // of the home city, by the player's race
    void stopMusic();
    void pauseMusic();
    bool getMusicStatus() const { return musicStatus_; }  // started or resumed, and not stopped since

    void prepareEffects(const std::vector<std::string>& paths);                // that will be heard soon
    std::optional<int> playEffect(std::string_view path, bool loops = false);  // absent with effects switched off
    void stopEffect(std::optional<int> id);
    void pauseAllEffects();
    void resumeAllEffects();
    void comeBack();  // after the game lay in the background

private:
    struct Click : ButtonSound {
        void play() override { qvSoundManager::get().playEffect(kEFFECT_BUTTON); }
    };

    Click click_;
    bool musicStatus_ = false;
    std::string playing_;
};

qvSoundManager& gqvSoundManager();

}  // namespace qv
