#include "kit/AniSprite.h"

#include "engine/Frames.h"
#include "engine/Texture.h"

namespace qv {

namespace {

void play(Sprite& sprite, const FrameList& frames, const AniOptions& options) {
    sprite.run(fadeTo(options.opacity, 0.5));
    const Action round = playFrames(frames, options.frameTime);
    sprite.run(forever(options.pause > 0 ? seq(show(), round, hide(), wait(options.pause)) : round));
}

}  // namespace

std::unique_ptr<Sprite> newAniSprite(std::string_view sheet, AniOptions options) {
    auto sprite = std::make_unique<Sprite>();
    sprite->setOpacity(0);
    const FrameList frames(sheet);
    if (frames.empty()) return sprite;
    sprite->setFrame(frames.at(0));
    const auto begin = [weak = Weak<Sprite>(sprite.get()), frames, options] {
        if (Sprite* waiting = weak.get()) play(*waiting, frames, options);
    };
    if (Textures::find() && Textures::get().drawn())
        frames.at(0)->texture->whenDecoded(begin);
    else
        begin();
    return sprite;
}

}  // namespace qv
