#include "kit/Backs.h"

#include "kit/Place.h"

namespace qv::qvdisplay {

std::unique_ptr<Scale9> scale9BgCustom(std::string_view picture, Rect used, Rect middle, Size size) {
    return std::make_unique<Scale9>(picture, used, middle, size);
}

std::unique_ptr<Scale9> create9Png(std::string_view picture, Vec2 margin, Size size) {
    const Size whole = Sprite(picture).size();
    const Rect middle{margin.x, margin.y, whole.w - 2 * margin.x, whole.h - 2 * margin.y};
    return std::make_unique<Scale9>(picture, Rect{}, middle, size);
}

std::unique_ptr<Scale9> createScale9Back1(Size size) {
    return scale9BgCustom("home/di_1.png", {0, 0, 56, 56}, {25, 25, 6, 6}, size);
}
std::unique_ptr<Scale9> createScale9Back2(Size size) {
    return scale9BgCustom("home/di_2.png", {0, 0, 30, 30}, {14, 14, 2, 2}, size);
}
std::unique_ptr<Scale9> createScale9Back4(Size size) {
    return scale9BgCustom("home/di_4.png", {0, 0, 30, 30}, {14, 14, 2, 2}, size);
}
std::unique_ptr<Scale9> createScale9Back5(Size size) {
    return scale9BgCustom("home/ver2-paper-2-6.png", {0, 0, 126, 72}, {18, 14, 90, 44}, size);
}
std::unique_ptr<Scale9> createScale9Back6(Size size) {
    return scale9BgCustom("home/bg_chose.png", {0, 0, 114, 114}, {20, 20, 74, 74}, size);
}
std::unique_ptr<Scale9> createScale9Back7(Size size) {
    return scale9BgCustom("home/ac_bg_1.png", {0, 0, 2, 33}, {0, 0, 2, 33}, size);
}
std::unique_ptr<Scale9> createScale9Back8(Size size) {
    return scale9BgCustom("home/ac_btn_bg.png", {0, 0, 115, 115}, {17, 17, 81, 81}, size);
}
std::unique_ptr<Scale9> createScale9Back10(Size size) {
    return scale9BgCustom("home/di_10.png", {0, 0, 275, 291}, {42, 42, 191, 207}, size);
}
std::unique_ptr<Scale9> createScale9Back11(Size size) {
    return scale9BgCustom("home/ver1_frame_0.png", {0, 0, 38, 38}, {10, 10, 18, 18}, size);
}
std::unique_ptr<Scale9> createScale9Back12(Size size) {
    return scale9BgCustom("home/msg_bg5.png", {0, 0, 66, 117}, {23, 13, 20, 12}, size);
}
std::unique_ptr<Scale9> createScale9Back13(Size size) {
    return scale9BgCustom("home/msg_bg6.png", {0, 0, 126, 114}, {55, 35, 16, 44}, size);
}
std::unique_ptr<Scale9> createScale9Back14(Size size) {
    return scale9BgCustom("home/bg_guang1.png", {0, 0, 88, 88}, {40, 40, 8, 8}, size);
}
std::unique_ptr<Scale9> createScale9Kuang3(Size size) {
    return scale9BgCustom("home/kuang_3.png", {0, 0, 60, 60}, {25, 25, 10, 10}, size);
}
std::unique_ptr<Scale9> createStripe(Size size) {
    return scale9BgCustom("home/sj_bg_1.png", {}, {0, 0, 350, 66}, size);
}
std::unique_ptr<Scale9> createWindowPaper(Size size) {
    return scale9BgCustom("home/msg_bg4.png", {0, 0, 78, 74}, {10, 10, 58, 54}, size);
}
std::unique_ptr<Scale9> createWindowFrame(int kind, Size size) {
    return scale9BgCustom(kind == 2 ? "home/kuang_2.png" : "home/kuang_1.png", {0, 0, 60, 60}, {10, 10, 40, 40}, size);
}

std::unique_ptr<Node> onBand(std::unique_ptr<Node> words) {
    constexpr float kSides = 45, kAbove = 7;  // the band fades out at both ends
    const Size size{words->size().w + 2 * kSides, words->size().h + 2 * kAbove};
    auto band = scale9BgCustom("home/pa_btframe_1.png", {0, 0, 236, 44}, {30, 10, 176, 24}, size);
    place(*band, std::move(words), {size.w / 2, size.h / 2});
    return band;
}

void addCorner1(Node& node) {
    for (const float x : {0.f, 1.f})
        for (const float y : {0.f, 1.f}) {
            Sprite* corner = node.add<Sprite>("home/ac_jiangli_e.png");  // drawn for the lower left one
            corner->setFlip(x > 0, y > 0);
            corner->setAnchor({x, y});
            corner->setPosition({x * node.size().w, y * node.size().h});
        }
}

}  // namespace qv::qvdisplay
