#include <doctest/doctest.h>

#include "engine/Stage.h"
#include "kit/list/qvScrollView.h"

using namespace qv;

TEST_CASE("a large picture starts at its middle and zooms within narrow limits, a small one does neither") {
    struct Case {
        Size picture;
        Vec2 offset;
        float least, most;
    };
    for (const Case& one : {Case{{1400, 936}, {-132, -148}, 0.8f, 1.2f}, Case{{1400, 300}, {0, 340}, 1, 1}}) {
        Stage stage({1136, 640});
        auto picture = std::make_unique<Node>();
        picture->setSize(one.picture);
        auto* zoomed = stage.root().add<qvScrollView>(Size{1136, 640}, std::move(picture), ZoomOptions{0.5f, 2});
        CHECK(zoomed->view().offset() == one.offset);
        zoomed->view().setZoom(0.1f, {});
        CHECK(zoomed->view().zoom() == one.least);
        zoomed->view().setZoom(9, {});
        CHECK(zoomed->view().zoom() == one.most);
    }
}
