// The spinner over every scene while answers are awaited, and the sign that the long connection is being made.
#pragma once

#include "engine/Node.h"

namespace qv {

class LoadingView : public Node {
public:
    LoadingView();

    void startAni(bool swallow);   // after one second
    void startFunc(bool swallow);  // at once
    void stopAni();
    void updateWorldLoadingStatus(bool connected);

private:
    Node* spinner_ = nullptr;
    Weak<Node> connecting_;
    int handler_ = 0;
};

}  // namespace qv
