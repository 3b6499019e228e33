#include <SDL.h>
#include <doctest/doctest.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <vector>

#include "TempFolder.h"
#include "base/Loop.h"
#include "base/WholeFile.h"
#include "engine/Files.h"
#include "engine/MixerSound.h"
#include "engine/Workers.h"

using namespace qv;

namespace {

// A tenth of a second, by a name that says something else.
std::string wave() {
    std::string samples(4410 * 2, '\x20');
    const auto number = [](std::uint32_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> (8 * i));
        return text;
    };
    const auto size = static_cast<std::uint32_t>(samples.size());
    return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) + number(44100, 4) +
           number(88200, 4) + number(2, 2) + number(16, 2) + "data" + number(size, 4) + samples;
}

// While it lives, whoever opens the sound device gets a file.
class Recording {
public:
    Recording() {
        SDL_setenv("SDL_AUDIODRIVER", "disk", 1);
        SDL_setenv("SDL_DISKAUDIOFILE", file_.c_str(), 1);
        SDL_setenv("SDL_DISKAUDIODELAY", "1", 1);
    }
    ~Recording() { SDL_setenv("SDL_AUDIODRIVER", "dummy", 1); }

    // The loudest sample, as soon as there is one above that; a busy machine may take seconds.
    float loudest(float above) const {
        float found = 0;
        for (int waited = 0; waited < 10'000 && found <= above; ++waited) {
            SDL_Delay(1);
            const std::string bytes = readWholeFile(file_).value_or("");
            std::vector<float> samples(bytes.size() / sizeof(float));
            if (samples.empty()) continue;
            std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(float));
            for (const float sample : samples) found = std::max(found, sample);
        }
        return found;
    }

private:
    TempFolder folder_;
    std::string file_ = (folder_.path() / "heard").string();
};

}  // namespace

TEST_CASE("sounds are known by their content, and missing ones are silent") {
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    const TempFolder folder;
    writeWholeFile(folder.path() / "theme.mp3", wave());
    writeWholeFile(folder.path() / "broken.mp3", "no sound");
    Files files({folder.path().string()}, "");
    MixerSound sound;

    sound.playMusic("theme.mp3", true);
    CHECK(sound.musicPlaying());
    sound.playMusic("missing.mp3", true);
    CHECK_FALSE(sound.musicPlaying());

    const int first = sound.playEffect("theme.mp3", true), second = sound.playEffect("theme.mp3", false);
    CHECK(first != 0);
    CHECK(second != first);
    CHECK(sound.playEffect("broken.mp3", false) == 0);
    CHECK(sound.playEffect("missing.mp3", false) == 0);
    sound.stopEffect(first);
    sound.stopEffect(first);

    // Six equal hits in one frame are one sound, and a crowd of voices ends its oldest.
    const int hit = sound.playEffect("theme.mp3", false);
    CHECK(sound.playEffect("theme.mp3", false) == hit);
    int last = 0;
    for (int i = 0; i < 40; ++i) last = sound.playEffect("theme.mp3", true);
    CHECK(last != 0);
}

TEST_CASE("an effect that was prepared is heard without its file being read again") {
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    const TempFolder folder;
    writeWholeFile(folder.path() / "strike.mp3", wave());
    Files files({folder.path().string()}, "");
    const ManualClock clock;
    Loop loop(clock);
    Workers workers;
    MixerSound sound;
    sound.prepareEffects({"strike.mp3", "missing.mp3"});
    workers.waitUntilIdle();
    loop.runPosted();
    std::filesystem::remove(folder.path() / "strike.mp3");
    CHECK(sound.playEffect("strike.mp3", false) != 0);
}

TEST_CASE("many sounds at once are loud, not broken") {
    const TempFolder folder;
    writeWholeFile(folder.path() / "strike.mp3", wave());
    Files files({folder.path().string()}, "");
    const Recording recording;
    MixerSound sound;
    for (int i = 0; i < 12; ++i) sound.playEffect("strike.mp3", true);
    const float loudest = recording.loudest(0.9f);
    CHECK(loudest > 0.9f);
    CHECK(loudest <= 1);
}

TEST_CASE("when the sound device is unplugged the music goes on on another one") {
    const TempFolder folder;
    writeWholeFile(folder.path() / "theme.mp3", wave());
    Files files({folder.path().string()}, "");
    const ManualClock clock;
    Loop loop(clock);
    MixerSound sound;
    sound.playMusic("theme.mp3", true);
    const Recording recording;  // the next device to be found
    SDL_Event unplugged{.adevice = {.type = SDL_AUDIODEVICEREMOVED, .which = 2}};
    SDL_PushEvent(&unplugged);
    loop.timers.advance(2);
    CHECK(recording.loudest(0) > 0);
}
