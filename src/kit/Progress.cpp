#include "kit/Progress.h"

#include "engine/ProgressBar.h"

namespace qv {

Progress::Progress(std::string_view back, std::string_view bar, float percent) {
    Sprite* below = add<Sprite>(back);
    setSize(below->size());
    passOpacity(true);
    progress_ = add<ProgressBar>(bar);
    for (Node* part : {static_cast<Node*>(below), static_cast<Node*>(progress_)})
        part->setPosition({size().w / 2, size().h / 2});
    setPercent(percent);
}

void Progress::setPercent(float percent) { progress_->setPercent(percent); }

void Progress::progressToActionMethod(double seconds, float percent, std::function<void()> done) {
    progress_->stopActions();
    progress_->run(done ? seq(progressTo(percent, seconds), call(std::move(done))) : progressTo(percent, seconds));
}

}  // namespace qv
