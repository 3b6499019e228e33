#include "app/navigation/PopCtrl.h"

#include "app/navigation/qvLayerManager.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"

namespace qv {

PopCtrl::PopCtrl(std::string name, PopOptions options) : BaseCtrl(std::move(name)), options_(options) {
    onTouch({.began = [](const Touch&) { return true; }});

    blackCover_ = add<ColourBox>(Colour{0, 0, 0, 100}, Stage::get().view());
    blackCover_->setZ(-1000);

    if (options_.showCapture) {
        run(seq(wait(0.01), call([this] {
                    if (options_.hideBellow && gqvLayerManager().topLayer() == this)
                        gqvLayerManager().hideLayerByIndex();
                    onQVEnter();
                })));
    }
}

void PopCtrl::askAnew() {
    doubtBelow();
    closeSelf();
}

void PopCtrl::doubtBelow() {
    if (BaseCtrl* below = gqvLayerManager().findByScope(scope().number() - 1)) below->doubt();
}

Window PopCtrl::setBackGroundType(int kind, WindowOptions options) {
    if (!options.callback) options.callback = [this] { closeSelf(); };
    const Window made = kind == 1 ? createWindow1(*this, options_.size, std::move(options))
                                  : createWindow2(*this, options_.size, std::move(options));
    const Size view = Stage::get().view();
    made.window->setName("window");
    made.window->setAnchor({0.5f, 0.5f});
    made.window->setPosition({view.w / 2, view.h / 2});
    guildbackBtn = made.close;
    return made;
}

void PopCtrl::setBlackCoverVisible(bool visible) { blackCover_->setVisible(visible); }

}  // namespace qv
