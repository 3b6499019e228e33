// A picture larger than its view, in the middle of the screen: panned by one finger, zoomed a little by two.
#pragma once

#include "engine/ScrollView.h"

namespace qv {

struct ZoomOptions {
    float minScale = 1, maxScale = 1.2f;  // kept within 0.8 and 1.2
};

class qvScrollView : public Node {
public:
    qvScrollView(Size view, std::unique_ptr<Node> content, ZoomOptions = {});
    ScrollView& view() { return *view_; }

private:
    ScrollView* view_;
};

}  // namespace qv
