// Sound through the device's mixer. Files are known by their content, whatever their names end in. Equal effects that
// begin in one frame sound as one, a little louder; when all voices are taken, the oldest ends for the new one. An
// effect is decoded when it is first heard, which may halt the game for some frames, unless it was prepared. When the
// device is unplugged the music goes on from its beginning on whatever there is now, or will be.
#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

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
    void prepareEffects(const std::vector<std::string>& files) override;
    int playEffect(std::string_view file, bool loops) override;
    void stopEffect(int id) override;
    void pauseEffects() override;
    void resumeEffects() override;

private:
    struct Voice {
        int id = 0;
        const Mix_Chunk* chunk = nullptr;
        std::uint64_t since = 0;  // milliseconds
        bool loops = false;
    };

    bool open();
    void close();
    void openAgain();
    Mix_Chunk* effect(std::string_view file);
    int join(const Mix_Chunk*, std::uint64_t now);  // the voice that has just begun the same; 0: none

    bool open_ = false;
    std::atomic<bool> lost_ = false;  // the device; told by a thread of its own
    _Mix_Music* music_ = nullptr;
    std::string wanted_;  // the music that would be heard if there were a device
    std::map<std::string, std::shared_ptr<Mix_Chunk>, std::less<>> effects_;  // by name; null: missing or broken
    std::map<int, Voice> voices_;                                             // by the mixer's channel
    int lastId_ = 0;
    Scope scope_;
};

}  // namespace qv
