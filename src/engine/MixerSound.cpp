#include "engine/MixerSound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <span>

#include "base/Log.h"
#include "base/Loop.h"
#include "engine/Engine.h"
#include "engine/Files.h"
#include "engine/Workers.h"

namespace qv {
namespace {

constexpr int kChannels = 32;
constexpr int kVolume = MIX_MAX_VOLUME / 2, kLouder = MIX_MAX_VOLUME / 24;  // of effects; for each that joins
constexpr std::uint64_t kAtOnce = 12;                                       // milliseconds: within one frame
constexpr float kBends = 0.8f;                                              // of full scale

std::mutex decoding;  // one at a time, and never while the device is opened or closed

std::shared_ptr<Mix_Chunk> decode(const std::string& path) {
    const std::lock_guard lock(decoding);
    return {Mix_LoadWAV(path.c_str()), Mix_FreeChunk};
}

// Many strikes over the music add up to more than the device can play: bent towards full scale they do not crackle.
void bend(void*, Uint8* stream, int bytes) {
    auto* const samples = reinterpret_cast<float*>(stream);
    for (float& sample : std::span(samples, static_cast<std::size_t>(bytes) / sizeof(float)))
        if (const float over = std::abs(sample) - kBends; over > 0)
            sample = std::copysign(kBends + (1 - kBends) * std::tanh(over / (1 - kBends)), sample);
}

int noteLoss(void* lost, SDL_Event* event) {
    const bool opened = event->adevice.which != 0;
    if (event->type == SDL_AUDIODEVICEREMOVED && !event->adevice.iscapture && opened)
        *static_cast<std::atomic<bool>*>(lost) = true;
    return 0;
}

}  // namespace

MixerSound::MixerSound() {
    if (!open()) {
        printLine(std::string("no sound: ") + SDL_GetError());
        return;
    }
    if (!Loop::find()) return;
    const auto setVolume = [](int volume) {
        Mix_MasterVolume(volume);
        Mix_VolumeMusic(volume);
    };
    scope_.on(kToBackground, [setVolume](const Value&) { setVolume(0); });
    scope_.on(kToForeground, [setVolume](const Value&) { setVolume(MIX_MAX_VOLUME); });
    scope_.every(2, [this] {
        if (lost_) openAgain();
    });
}

MixerSound::~MixerSound() { close(); }

bool MixerSound::open() {
    const std::lock_guard lock(decoding);
    open_ = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_F32SYS, 2, 1024) == 0;
    if (!open_) return false;
    SDL_AddEventWatch(noteLoss, &lost_);
    Mix_AllocateChannels(kChannels);
    Mix_SetPostMix(bend, nullptr);
    return true;
}

void MixerSound::close() {
    const std::lock_guard lock(decoding);
    if (open_) {
        SDL_DelEventWatch(noteLoss, &lost_);
        Mix_HaltChannel(-1);
        stopMusic();
        effects_.clear();
        voices_.clear();
        Mix_CloseAudio();
        open_ = false;
    }
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void MixerSound::openAgain() {
    const std::string music = Mix_PausedMusic() ? "" : wanted_;
    close();
    lost_ = !open();
    if (!music.empty()) playMusic(music, true);
}

void MixerSound::playMusic(std::string_view file, bool loops) {
    stopMusic();
    wanted_ = file;
    const auto path = open_ ? Files::get().pathOf(file) : std::nullopt;
    if (!path) return;
    {
        const std::lock_guard lock(decoding);
        music_ = Mix_LoadMUSType_RW(SDL_RWFromFile(path->c_str(), "rb"), MUS_NONE, 1);
    }
    if (!music_ || Mix_PlayMusic(music_, loops ? -1 : 0) != 0)
        printLine("music " + std::string(file) + ": " + Mix_GetError());
}

void MixerSound::stopMusic() {
    wanted_.clear();
    if (!music_) return;
    Mix_HaltMusic();
    Mix_FreeMusic(music_);
    music_ = nullptr;
}

void MixerSound::pauseMusic() { Mix_PauseMusic(); }
void MixerSound::resumeMusic() { Mix_ResumeMusic(); }
bool MixerSound::musicPlaying() const { return music_ && Mix_PlayingMusic(); }

Mix_Chunk* MixerSound::effect(std::string_view file) {
    if (const auto known = effects_.find(file); known != effects_.end()) return known->second.get();
    const auto path = Files::get().pathOf(file);
    const std::shared_ptr<Mix_Chunk> chunk = path ? decode(*path) : nullptr;
    if (path && !chunk) printLine("sound " + std::string(file) + ": " + Mix_GetError());
    effects_.emplace(file, chunk);
    return chunk.get();
}

void MixerSound::prepareEffects(const std::vector<std::string>& files) {
    for (const std::string& file : files) {
        const auto path = open_ && !effects_.contains(file) ? Files::get().pathOf(file) : std::nullopt;
        if (!path) continue;
        auto keep =
            scope_.wrap([this, file](const std::shared_ptr<Mix_Chunk>& chunk) { effects_.emplace(file, chunk); });
        Workers::get().run([path = *path, keep = std::move(keep)] {
            if (auto chunk = decode(path))  // what is broken is told when it is played
                Loop::get().post([keep, chunk = std::move(chunk)]() mutable { keep(chunk); });
        });
    }
}

int MixerSound::join(const Mix_Chunk* chunk, std::uint64_t now) {
    for (const auto& [channel, voice] : voices_) {
        if (voice.chunk != chunk || voice.loops || now - voice.since > kAtOnce || !Mix_Playing(channel)) continue;
        Mix_Volume(channel, std::min(Mix_Volume(channel, -1) + kLouder, MIX_MAX_VOLUME));
        return voice.id;
    }
    return 0;
}

int MixerSound::playEffect(std::string_view file, bool loops) {
    Mix_Chunk* const chunk = open_ ? effect(file) : nullptr;
    if (!chunk) return 0;
    const std::uint64_t now = SDL_GetTicks64();
    if (const int joined = loops ? 0 : join(chunk, now)) return joined;
    if (Mix_GroupAvailable(-1) < 0) Mix_HaltChannel(Mix_GroupOldest(-1));
    const int channel = Mix_PlayChannel(-1, chunk, loops ? -1 : 0);
    if (channel < 0) return 0;
    Mix_Volume(channel, kVolume);
    voices_[channel] = {.id = ++lastId_, .chunk = chunk, .since = now, .loops = loops};
    return lastId_;
}

void MixerSound::stopEffect(int id) {
    for (const auto& [channel, voice] : voices_)
        if (voice.id == id) Mix_HaltChannel(channel);
}

void MixerSound::pauseEffects() { Mix_Pause(-1); }
void MixerSound::resumeEffects() { Mix_Resume(-1); }

}  // namespace qv
