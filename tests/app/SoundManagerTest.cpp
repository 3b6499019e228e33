#include <doctest/doctest.h>

#include "app/sound/qvSoundManager.h"
#include "engine/Sound.h"
#include "engine/Store.h"

using namespace qv;

namespace {

struct Heard : Silence {
    std::string log;
    bool playing = false;
    void playMusic(std::string_view file, bool) override {
        log += "play " + std::string(file) + " ";
        playing = true;
    }
    void stopMusic() override {
        log += "stop ";
        playing = false;
    }
    void resumeMusic() override { log += "resume "; }
    bool musicPlaying() const override { return playing; }
    int playEffect(std::string_view, bool) override { return 7; }
};

}  // namespace

TEST_CASE("music goes on, begins anew and keeps still as the player wishes") {
    Store store("");
    Heard heard;
    qvSoundManager sound;
    sound.playMusic();  // nothing was played before
    sound.playMusic("a");
    sound.playMusic("a");
    sound.playMusic("a", true, true);
    sound.stopMusic();
    sound.playMusic();
    CHECK(heard.log == "play a resume play a stop play a ");
    CHECK(sound.getMusicStatus());

    sound.saveMusicSwitch(false);
    sound.playMusic("b");
    CHECK_FALSE(sound.getMusicStatus());
    sound.saveMusicSwitch(true);
    sound.playMusic();  // "b" was never begun
    CHECK(heard.log == "play a resume play a stop play a resume ");

    CHECK(sound.playEffect("x") == 7);
    sound.saveEffectSwitch(false);
    CHECK_FALSE(sound.playEffect("x"));
    sound.stopEffect({});
}
