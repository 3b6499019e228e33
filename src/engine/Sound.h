// One piece of music and many effects. A missing file is silent.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Single.h"

namespace qv {

class Sound : public Single<Sound> {
public:
    virtual ~Sound() = default;
    virtual void playMusic(std::string_view file, bool loops) = 0;
    virtual void stopMusic() = 0;
    virtual void pauseMusic() = 0;
    virtual void resumeMusic() = 0;
    virtual bool musicPlaying() const = 0;
    virtual void prepareEffects(const std::vector<std::string>& files) = 0;  // in the background
    virtual int playEffect(std::string_view file, bool loops) = 0;           // its number, for stopEffect(); 0: silent
    virtual void stopEffect(int id) = 0;
    virtual void pauseEffects() = 0;
    virtual void resumeEffects() = 0;
};

// For tests and machines without a sound card.
class Silence : public Sound {
public:
    void playMusic(std::string_view, bool) override {}
    void stopMusic() override {}
    void pauseMusic() override {}
    void resumeMusic() override {}
    bool musicPlaying() const override { return false; }
    void prepareEffects(const std::vector<std::string>&) override {}
    int playEffect(std::string_view, bool) override { return 0; }
    void stopEffect(int) override {}
    void pauseEffects() override {}
    void resumeEffects() override {}
};

}  // namespace qv
