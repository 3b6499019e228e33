// Sound through the device's mixer. Files are known by their content, whatever their names end in.
#pragma once

#include <map>
#include <string>

#include "base/Life.h"
#include "engine/Sound.h"

struct Mix_Chunk;
struct _Mix_Music;

namespace qv {

class MixerSound : public Sound {
public:
    MixerSound();  // without a sound card everything stays silent
    ~MixerSound() override;

    void playMusic(std::string_view file, bool loops) override;
    void stopMusic() override;
    void pauseMusic() override;
    void resumeMusic() override;
    bool musicPlaying() const override;
    int playEffect(std::string_view file, bool loops) override;
    void stopEffect(int id) override;
    void pauseEffects() override;
    void resumeEffects() override;

private:
    Mix_Chunk* effect(std::string_view file);

    bool open_ = false;
    _Mix_Music* music_ = nullptr;
    std::map<std::string, Mix_Chunk*, std::less<>> effects_;  // by name; null: missing or broken
    std::map<int, int> channels_;                             // what plays on each: the id given for it
    int lastId_ = 0;
    Scope scope_;
};

}  // namespace qv
