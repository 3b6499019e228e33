#include "app/controller/chat/ClearHeight.h"

#include <algorithm>
#include <vector>

#include "engine/ScrollView.h"

namespace qv {

namespace {

struct Search {
    const Node& chat;
    Rect column;  // all places of the button
    std::vector<Rect> parts{};

    void look(const Node& node) {
        if (&node == &chat || !node.visible() || node.asleep() || node.removed()) return;
        const Rect box = node.screenBox();
        const Size view = chat.size();
        const bool isMap = dynamic_cast<const ScrollView*>(&node) || (box.w > view.w + 1 && !node.children().empty());
        if (isMap && box.w >= view.w && box.h > view.h / 2) return;
        const bool isBackground = box.w >= view.w && box.h > view.h / 2;
        const bool isBeside = box.x > column.x + column.w || box.x + box.w < column.x;
        if (!node.content().empty() && node.opacity() > 0 && !isBackground && !isBeside) parts.push_back(box);
        for (const auto& child : node.children()) look(*child);
    }
};

float shared(float from, float length, float otherFrom, float otherLength) {
    return std::max(0.0f, std::min(from + length, otherFrom + otherLength) - std::max(from, otherFrom));
}

}  // namespace

float clearHeight(const Node& chat, Rect button) {
    constexpr float kStep = 4, kAsGood = 60;  // square points: a few of a frame's edge do not matter
    Search search{chat, {button.x, 0, button.w, chat.size().h}};
    search.look(*chat.parent());
    const auto covered = [&](float middle) {
        float area = 0;
        for (const Rect& part : search.parts)
            area +=
                shared(button.x, button.w, part.x, part.w) * shared(middle - button.h / 2, button.h, part.y, part.h);
        return area;
    };
    const float own = button.middle().y, highest = chat.size().h - button.h / 2;
    float best = own, least = covered(own);
    for (float away = kStep; least > kAsGood && away < chat.size().h; away += kStep)
        for (const float middle : {own + away, own - away})
            if (middle >= button.h / 2 && middle <= highest && covered(middle) < least - kAsGood)
                least = covered(best = middle);
    return best;
}

}  // namespace qv
