// The artifacts in the bag, page by page.
#pragma once

#include <functional>

#include "engine/Node.h"
#include "kit/Callback.h"
#include "kit/list/PagedList.h"

namespace qv {

class ItemGrid;

inline constexpr int kArtifactBag = 7;  // the bag's kind

class ArtifactBag : public Node {
public:
    struct Calls {
        Callback<const Value&> tapped{};
        std::function<bool(const Value&)> better{};  // than the worn one: it gets a dot
    };
    ArtifactBag(Size, Calls);

    void merge(const Value& changed);
    void remove(const Value& bid);
    void refresh();
    void unmark();

private:
    void askFor(int page);

    PagedList list_{"list", "bid"};
    ItemGrid* grid_;
};

}  // namespace qv
