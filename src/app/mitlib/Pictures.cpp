#include "app/mitlib/Pictures.h"

#include <algorithm>

#include "engine/Shapes.h"
#include "engine/Stage.h"

namespace qv::qvdisplay {

std::unique_ptr<Sprite> createFullScreenBitmapByName(std::string_view file, Cover cover, Size area) {
    const Size view = Stage::get().view();
    if (area == Size{}) area = view;
    auto picture = std::make_unique<Sprite>(file);
    const float edge = cover == Cover::Bottom ? 0 : cover == Cover::Top ? 1 : 0.5f;
    picture->setScale(std::max(area.w / picture->size().w, area.h / picture->size().h));
    picture->setAnchor({0.5f, edge});
    picture->setPosition({view.w / 2, view.h * edge});
    return picture;
}

std::unique_ptr<Node> createStarNode(int count, float between) {
    constexpr float kStar = 26;
    auto row = std::make_unique<Node>();
    row->setSize({std::max(0.0f, static_cast<float>(count) * (kStar + between) - between), kStar});
    for (int i = 0; i < count; ++i)
        row->add<Sprite>("home/star_1.png")
            ->setPosition({static_cast<float>(i) * (kStar + between) + kStar / 2, kStar / 2});
    return row;
}

std::unique_ptr<Node> createMaskCircleNodeWithShape(std::unique_ptr<Node> node) {
    const Size size = node->size();
    const float width = std::min(size.w, size.h);
    const Vec2 middle{size.w / 2, size.h / 2};
    auto circle = std::make_unique<Circle>(width / 2, kWhite);
    circle->setPosition(middle);
    auto mask = std::make_unique<Mask>(size, std::move(circle));
    mask->passOpacity(true);
    node->setAnchor({0.5f, 0.5f});
    node->setPosition(middle);
    mask->adopt(std::move(node));
    return mask;
}

}  // namespace qv::qvdisplay
