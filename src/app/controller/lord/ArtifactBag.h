// The artifacts in the bag, page by page.
#pragma once

#include <functional>

#include "app/mitlib/PagedList.h"
#include "app/view/Callback.h"
#include "engine/Node.h"

namespace qv {

class ItemGrid;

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
