#include "kit/Backs.h"

#include "kit/Windows.h"
#include "kit/text/Labels.h"
#include "practice/gallery/Gallery.h"

namespace qv::gallery {

namespace {

using namespace qvdisplay;

const Page page(8, "窗 口", [](Board& board) {
    struct Named {
        std::unique_ptr<Scale9> (*make)(Size);
        const char* name;
    };
    constexpr Named kBacks[] = {{createScale9Back1, "1"},      {createScale9Back2, "2"},   {createScale9Back4, "4"},
                                {createScale9Back5, "5"},      {createScale9Back6, "6"},   {createScale9Back7, "7"},
                                {createScale9Back8, "8"},      {createScale9Back10, "10"}, {createScale9Back11, "11"},
                                {createScale9Back12, "12"},    {createScale9Back13, "13"}, {createScale9Back14, "14"},
                                {createScale9Kuang3, "边框 3"}};
    int place = 0;
    for (const Named& back : kBacks) {
        const Vec2 at{14 + static_cast<float>(place % 5) * 98, 14 + static_cast<float>(place / 5) * 160};
        ++place;
        Node* made = board.put(at, back.make({88, 148}));
        Label* name = made->add(newLabel2(back.name, 18, {231, 198, 127}));
        name->setPosition({made->size().w / 2, made->size().h / 2});
    }
    const auto small = [&](Vec2 at, Window window, float scale) {
        window.window->setScale(scale);
        window.window->setAnchor({0, 1});
        window.window->setPosition({at.x, board.size().h - at.y});
        return window;
    };
    const Window first =
        small({514, 20}, createWindow1(board.node(), {360, 190}, {.title = "小 窗", .callback = [] {}}), 0.92f);
    first.content->add(newLabel2("确定要离开这座城吗？", 20))->setPosition({180, 95});
    addCorner1(*first.content);
    const Window second = small(
        {514, 252},
        createWindow2(
            board.node(), {300, 200},
            {.title = "[color=#B4E86E]大[/color] 窗",
             .callback = [] {},
             .tabs = {.textArray = {"一", "二"}},
             .greenTitle = true}),
        0.84f);
    second.content->add(newLabel2("窗边的页签", 20))->setPosition({150, 100});
});

}  // namespace
}  // namespace qv::gallery
