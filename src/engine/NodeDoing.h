// The actions and touch handlers of a node. Only Node and Stage include this.
#pragma once

#include <vector>

#include "engine/Node.h"

namespace qv {

struct Node::Doing {
    struct Run {
        int id = 0;
        std::shared_ptr<Action> action;  // held by the frame while it advances, so that it may stop itself
        bool begun = false;
    };
    struct Handler {
        int id = 0;
        std::shared_ptr<TouchHandler> handler;
    };

    static inline int lastRun = 0;  // numbers only grow, so a later one is a later start

    std::vector<Run> runs;
    std::vector<Handler> handlers;
    bool listed = false;  // among the stage's acting nodes
};

}  // namespace qv
