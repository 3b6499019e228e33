#include "app/controller/chat/HornView.h"

#include <utility>

#include "app/player/qvDataManager.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "kit/Place.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kBetween = 300, kShownAtOnce = 100;
constexpr double kSecondsForPoint = 0.01, kEmptyPass = 1;

}  // namespace

HornView::HornView(Size size) : Clip(size) { pass(); }

void HornView::onEnter() {
    if (!listens_) scope().on(eventSys::SYSTEM_MESSAGE, [this](const Value&) { isUpdateHornText_ = true; });
    listens_ = true;
}

void HornView::pass() {
    const bool isNew = std::exchange(isUpdateHornText_, false);
    if (isNew) build();
    const float width = richTextNode_->size().w;
    richTextNode_->setPosition({isNew ? size().w - kShownAtOnce : size().w, size().h / 2});
    const double seconds = width > 0 ? width * kSecondsForPoint : kEmptyPass;
    richTextNode_->run(moveBy({-width - size().w, 0}, seconds));
    run(seq(wait(seconds), call([this] { pass(); })));
}

void HornView::build() {
    if (richTextNode_) richTextNode_->remove();
    richTextNode_ = add<Node>();
    richTextNode_->setAnchor(kByLeft);
    float x = 0;
    const Value messages = qvDataManager::readJsonFromFile("config/test/testHorn.json")["msglist"];
    for (const Value& message : messages.rows()) {
        for (const Value& part : message.rows())
            x += place(
                     *richTextNode_,
                     qvdisplay::newLabel2(
                         part["context"], {.size = gameSys::fontSize20,
                                           .color = qvdisplay::hexToRGB(part["color"], gameSys::whiteColor),
                                           .outline = 1,
                                           .kern = -2}),
                     {x, size().h / 2}, kByLeft)
                     ->size()
                     .w;
        x += kBetween;
    }
    richTextNode_->setSize({x, size().h});
}

}  // namespace qv
