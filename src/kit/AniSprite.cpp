#include "kit/AniSprite.h"

#include "engine/Frames.h"
#include "engine/Texture.h"

namespace qv {

std::unique_ptr<Sprite> newAniSprite(std::string_view sheet, AniOptions options) {
    constexpr double kStandsStill = 1;
    const FrameList frames(sheet);
    auto sprite = options.filename.empty() ? std::make_unique<Sprite>() : std::make_unique<Sprite>(options.filename);
    const bool still = !sprite->empty();
    if (!still && frames.empty()) return sprite;
    sprite->setOpacity(0);
    const Action appear = fadeTo(options.opacity, 0.5);
    if (still)
        sprite->run(appear);
    else
        sprite->setFrame(frames.at(0));
    if (frames.empty()) return sprite;
    const auto begin = [weak = Weak<Sprite>(sprite.get()), frames, appear, still, options] {
        Sprite* waiting = weak.get();
        if (!waiting) return;
        if (!still) waiting->run(appear);
        const auto play = [waiting, frames, options] {
            const Action round = playFrames(frames, options.frameTime);
            if (options.actionCallback)
                options.actionCallback(*waiting, round);
            else
                waiting->run(forever(round));
        };
        waiting->run(seq(wait(kStandsStill), call(play)));
    };
    if (Textures::find() && Textures::get().drawn())
        frames.at(0)->texture->whenDecoded(begin);
    else
        begin();
    return sprite;
}

}  // namespace qv
