#include "kit/list/qvScrollView.h"

#include <algorithm>

#include "engine/Stage.h"

namespace qv {

qvScrollView::qvScrollView(Size view, std::unique_ptr<Node> content, ZoomOptions options)
    : view_(add<ScrollView>(view, Way::Both)) {
    const Size screen = Stage::get().view(), inner = content->size();
    setSize(screen);
    view_->setAnchor({0.5f, 0.5f});
    view_->setPosition({screen.w / 2, screen.h / 2});
    view_->setBounces(false);
    view_->setInnerSize(inner);
    view_->inner().adopt(std::move(content));
    if (inner.w < view.w || inner.h < view.h) return;
    view_->jumpToPercent({50, 50});
    view_->setZoomRange(std::max(0.8f, options.minScale), std::min(1.2f, options.maxScale));
}

}  // namespace qv
