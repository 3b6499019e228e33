#include "kit/AniSprite.h"

#include "engine/Frames.h"
#include "engine/Texture.h"

namespace qv {

std::unique_ptr<Sprite> newAniSprite(std::string_view sheet, AniOptions options) {
    const FrameList frames(sheet);
    if (frames.empty()) return std::make_unique<Sprite>();
    auto sprite = options.filename.empty() ? std::make_unique<Sprite>() : std::make_unique<Sprite>(options.filename);
    sprite->setOpacity(0);
    const Action appear = fadeTo(options.opacity, 0.5);
    const bool still = !sprite->empty();
    if (still)
        sprite->run(appear);
    else
        sprite->setFrame(frames.at(0));
    const auto begin = [weak = Weak<Sprite>(sprite.get()), frames, appear, still, options] {
        Sprite* waiting = weak.get();
        if (!waiting) return;
        if (!still) waiting->run(appear);
        const Action round = playFrames(frames, options.frameTime);
        if (options.actionCallback)
            options.actionCallback(*waiting, round);
        else
            waiting->run(forever(round));
    };
    if (Textures::find() && Textures::get().drawn())
        frames.at(0)->texture->whenDecoded(begin);
    else
        begin();
    return sprite;
}

}  // namespace qv
