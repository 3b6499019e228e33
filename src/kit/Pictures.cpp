#include "kit/Pictures.h"

#include <algorithm>

#include "engine/Files.h"
#include "engine/Frames.h"
#include "engine/Picture.h"
#include "engine/Shapes.h"
#include "engine/Stage.h"
#include "engine/Texture.h"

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
    count = std::clamp(count, 0, kMostStars);
    auto row = std::make_unique<Node>();
    row->setSize({std::max(0.0f, static_cast<float>(count) * (kStar + between) - between), kStar});
    for (int i = 0; i < count; ++i)
        row->add<Sprite>("home/star_1.png")
            ->setPosition({static_cast<float>(i) * (kStar + between) + kStar / 2, kStar / 2});
    return row;
}

namespace {

std::unique_ptr<Node> masked(std::unique_ptr<Node> node, std::unique_ptr<Mask> mask) {
    const Size size = node->size();
    mask->passOpacity(true);
    node->setAnchor({0.5f, 0.5f});
    node->setPosition({size.w / 2, size.h / 2});
    mask->adopt(std::move(node));
    return mask;
}

}  // namespace

std::unique_ptr<Node> createMaskCircleNodeWithShape(std::unique_ptr<Node> node) {
    if (!node) return std::make_unique<Mask>(Size{}, std::make_unique<Node>());
    auto mask = Mask::circle(node->size());
    return masked(std::move(node), std::move(mask));
}

std::unique_ptr<Node> createMaskCircleSpriteWithShape(std::string_view picture) {
    return createMaskCircleNodeWithShape(std::make_unique<Sprite>(picture));
}

std::unique_ptr<Sprite> createMaskCircleSpriteWithImage(std::string_view picture, std::string_view mask) {
    const auto read = [](std::string_view name) {
        const auto file = Files::get().pathOf(name);
        return file ? readPicture(*file).value_or(Picture()) : Picture();
    };
    const Picture image = read(picture);
    Picture cut = read(mask);
    if (cut.pixels.empty() || image.pixels.empty()) return std::make_unique<Sprite>();
    const int above = (cut.height - image.height) / 2;  // the picture stands at the left, half way up
    for (int y = 0; y < cut.height; ++y)
        for (int x = 0; x < cut.width; ++x) {
            const int row = y - above;
            const bool inside = x < image.width && row >= 0 && row < image.height;
            std::uint8_t* pixel = cut.at(x, y);
            const int opacity = pixel[3];
            for (int part = 0; part < 4; ++part)
                pixel[part] = static_cast<std::uint8_t>(inside ? image.at(x, row)[part] * opacity / 255 : 0);
        }
    return std::make_unique<Sprite>(std::make_shared<Texture>(std::move(cut)));
}

std::unique_ptr<Node> clipCircleNode(std::unique_ptr<Node> node, float radius) {
    constexpr std::size_t kCorners = 40;
    const Size size = node->size();
    std::vector<Vec2> outline = circleCorners(radius, kCorners);  // from the right, turning to the left
    for (std::size_t i = 0; i < kCorners; ++i) {
        const std::size_t quarter = i / (kCorners / 4);
        if (quarter == 0 || quarter == 3) outline[i].x += size.w - 2 * radius;
        if (quarter < 2) outline[i].y += size.h - 2 * radius;
    }
    return masked(std::move(node), std::make_unique<Mask>(size, std::make_unique<Polygon>(std::move(outline), kWhite)));
}

Action getLineupHeroAnimation(int kind) {
    constexpr const char* kColours[] = {"yellow", "blue", "green", "purple"};
    const char* colour = kColours[kind >= 1 && kind <= 4 ? kind - 1 : 0];
    return playFrames("animation/home/lineup_hero_" + std::string(colour) + ".plist");
}

}  // namespace qv::qvdisplay
