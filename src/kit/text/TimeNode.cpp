#include "kit/text/TimeNode.h"

#include "engine/Sprite.h"
#include "kit/text/Labels.h"

namespace qv {

TimeNode::TimeNode(const Value& seconds, float gap)
    : icon_(add<Sprite>("home/icon_time.png")),
      label_(add(qvdisplay::newLabel2(qvdisplay::formatTime(seconds), gameSys::fontSize18))),
      gap_(gap) {
    const Size icon = icon_->size();
    icon_->setAnchor({0, 0.5f});
    icon_->setPosition({0, icon.h / 2});
    label_->setAnchor({0, 0.5f});
    label_->setPosition({icon.w + gap, icon.h / 2 - 2});
    passOpacity(true);
    fit();
}

void TimeNode::fit() { setSize({icon_->size().w + gap_ + label_->size().w, icon_->size().h}); }

void TimeNode::updateLabelTime(const Value& seconds, Form form) {
    setVisible(true);
    label_->setText(form == Form::Hours ? qvdisplay::hourformatTime(seconds) : qvdisplay::formatTime(seconds));
    fit();
}

void TimeNode::setTimeTextColor(Colour colour) { label_->setTextColour(colour); }

}  // namespace qv
