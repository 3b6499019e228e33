#include "app/navigation/LoadingView.h"

#include "constant/I18N.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

namespace qv {

LoadingView::LoadingView() {
    const Size view = Stage::get().view();
    setSize(view);
    spinner_ = add<Node>();
    spinner_->setPosition({view.w / 2, view.h / 2});
    spinner_->setVisible(false);
    const auto wheel = [this](const char* picture, Vec2 place) {
        auto* sprite = spinner_->add<Sprite>(picture);
        sprite->setPosition(place);
        sprite->run(forever(rotateBy(360, 1)));
    };
    wheel("loading/loading_0.png", {2, -2});
    wheel("loading/loading_1.png", {-2, 2});
    handler_ = onTouch({.swallow = false, .began = [](const Touch&) { return true; }});
}

void LoadingView::startAni(bool swallow) {
    stopAni();
    spinner_->run(seq(wait(1), call([this, swallow] { startFunc(swallow); })));
}

void LoadingView::startFunc(bool swallow) {
    spinner_->setVisible(true);
    setSwallow(handler_, swallow);
}

void LoadingView::stopAni() {
    spinner_->stopActions();
    spinner_->setVisible(false);
    setSwallow(handler_, false);
}

void LoadingView::updateWorldLoadingStatus(bool connected) {
    if (connected == !connecting_) return;
    if (connected) return connecting_.get()->remove();
    Node* sign = add<Node>();
    connecting_ = sign;
    auto* wheel = sign->add<Sprite>("loading/loading.png");
    wheel->setPosition({15, 15});
    wheel->run(forever(rotateBy(360, 2)));
    auto* text = sign->add<Label>(I18N("服务器链接中..."), 14);
    text->setAnchor({0, 0.5f});
    text->setPosition({15 + wheel->size().w / 2 + 5, 14});
}

}  // namespace qv
