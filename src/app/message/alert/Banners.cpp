#include "app/message/alert/Banners.h"

#include <algorithm>

#include "app/message/alert/AlertParts.h"
#include "app/message/award/AwardParts.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv::alert {

namespace {

// A plate that fades in, can be read, and fades out. Those of one name stand in the same place, one after another.
void showBanner(const char* name, std::unique_ptr<Node> plate, Vec2 place, Vec2 way = {}) {
    Node* layer = standingLayer(name);
    if (!layer) return;
    plate->setAsleep(true);
    Node* banner = layer->add(std::move(plate));
    banner->setPosition(place);
    banner->setOpacity(0);
    const auto next = [layer, banner] {
        banner->remove();
        showFirst(*layer, 1);
    };
    banner->run(seq(together(fadeIn(0.4), moveBy(way, 0.4)), wait(2), fadeOut(0.4), call(next)));
    showFirst(*layer, 1);
}

std::unique_ptr<Node> createTextRow(const Value& segments) {
    auto row = std::make_unique<Node>();
    row->passOpacity(true);
    Size size;
    for (const Value& segment : segments.rows()) {
        auto* label = place(
            *row,
            qvdisplay::newLabel2(
                segment["text"], static_cast<float>(segment["size"].num(29)),
                qvdisplay::hexToRGB(segment["color"], gameSys::WhiteColor)),
            {size.w, 0}, kByBottomLeft);
        size = {size.w + label->size().w, std::max(size.h, label->size().h)};
    }
    row->setSize(size);
    return row;
}

// The newest row rises and fades; those before it make room.
void pushTickerRow(Node& holder, const Value& elements) {
    constexpr float kHeight = 56, kMargin = 30;
    const Vec2 centre = middle();
    float above = kHeight;
    const auto& rows = holder.children();
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
        above += kHeight;
        (*row)->run(moveTo({centre.x, centre.y + above}, 0.1));
    }
    auto content = createRow(elements, kHeight, 0.5f);
    const Size size{content->size().w + 2 * kMargin, kHeight};
    Node* row = holder.add<Node>();
    row->setSize(size);
    row->setAnchor({0.5f, 0.5f});
    row->setPosition(centre);
    row->passOpacity(true);
    row->add(messagePlate(size))->setPosition({size.w / 2, size.h / 2});
    row->add(std::move(content))->setPosition({size.w / 2, size.h / 2});
    row->run(seq(moveBy({0, kHeight}, 0.2), fadeOut(0.7), removeSelf()));
}

}  // namespace

void createAlertView2(const Value& message) {
    constexpr float kGap = 10;
    Node* layer = message.present() ? addLayer(kAboveDialogs) : nullptr;
    if (!layer) return;
    std::vector<std::unique_ptr<Node>> rows;
    Size size{0, kGap};
    for (const Value& row : message["content"].rows()) {
        rows.push_back(createTextRow(row));
        size = {std::max(size.w, rows.back()->size().w), size.h + rows.back()->size().h};
    }
    Node* block = layer->add<Node>();
    block->setSize(size);
    block->setAnchor({0.5f, 0.5f});
    block->setPosition(middle());
    block->passOpacity(true);
    float y = size.h;
    for (auto& row : rows) {
        y -= row->size().h;
        row->setPosition({(size.w - row->size().w) / 2, y});
        y -= kGap;
        block->adopt(std::move(row));
    }
    block->setScale(0.1f);
    block->run(seq(scaleTo(1, 0.1), wait(2), fadeOut(0.3)));
    layer->run(seq(wait(2.4), removeSelf()));
}

void createAlertView4(const Value& message) {
    constexpr double kBetween = 0.2, kStay = 0.9;
    const Value rows = message["content"];
    Node* layer = message.present() ? addLayer(kAboveDialogs, "msgnode4") : nullptr;
    if (!layer) return;
    Node* holder = layer->add<Node>();
    for (std::size_t i = 0; i < rows.size(); ++i)
        layer->run(seq(wait(kBetween * static_cast<double>(i)), call([holder, row = rows.at(i)] {
                           pushTickerRow(*holder, row);
                       })));
    const double last = rows.size() > 0 ? kBetween * static_cast<double>(rows.size() - 1) : 0;
    layer->run(seq(wait(last + kStay), removeSelf()));
}

void createAlertView7(const Value& message) {
    auto text =
        qvdisplay::newRichText({446, 0}, message["title"].text(), {.size = gameSys::fontSize24, .verticalSpace = 5});
    const float height = std::max(120.f, text->size().h + 40);
    auto plate = bannerPlate(height);
    auto* face = place<FaceButton>(*plate, {376, height / 2}, kByRight, message["face"], FaceOptions{.noTips = true});
    face->passOpacity(true);
    place(*plate, std::move(text), {406, height / 2}, kByLeft);
    const Vec2 centre = middle();
    if (message["type"].is(7))
        showBanner("face", std::move(plate), {centre.x, 0}, {0, centre.y});
    else
        showBanner("face", std::move(plate), centre);
}

void createPopAlertView(const Value& message) {
    const Value lines = message["list"];
    Node* layer = lines.present() ? addLayer(kAboveDialogs) : nullptr;
    if (!layer) return;
    const Vec2 place =
        middle() +
        Vec2{static_cast<float>(message["offset_x"].num()), static_cast<float>(message["offset_y"].num()) - 65};
    constexpr double kFirst = 0.1, kBetween = 0.3, kWay = 1.4;
    double last = 0;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        auto* line =
            layer->add(qvdisplay::newRichText({layer->size().w, 0}, lines.at(i), {.size = gameSys::fontSize30}));
        line->setAnchor({0.5f, 0.5f});
        line->setPosition(place);
        line->setOpacity(0);
        last = kFirst + kBetween * static_cast<double>(i);
        line->run(seq(wait(last), fadeIn(0.1), moveBy({0, 100}, 0.8), moveBy({0, 30}, 0.4), fadeOut(0.1)));
    }
    layer->run(seq(wait(last + kWay), removeSelf()));
}

void topNotificationBar(const Value& message) {
    constexpr float kWidth = 500, kAbove = 10;  // as much of it stays out of sight
    constexpr double kMoves = 0.2, kStays = 2;
    Node* layer =
        message["content"].present() ? addLayer(gameSys::kUI_ZORDER_NOTIFICARION_11111, "topNotificationBar") : nullptr;
    if (!layer) return;
    const Size view = Stage::get().view();
    auto text = qvdisplay::newRichText({kWidth - 20, 0}, message["content"], {.size = gameSys::fontSize18});
    text->setVerticalAlignment(AlignY::Middle);
    const Size size{kWidth, std::max(70.f, text->size().h + 30)};
    Node* bar = place(*layer, messagePlate(size), {view.w / 2, view.h + size.h}, kByTop);
    place(*bar, std::move(text), {size.w / 2, (size.h - kAbove) / 2});
    const Vec2 way{0, kAbove - size.h};
    bar->run(seq(moveBy(way, kMoves), wait(kStays), moveBy(way * -1, kMoves)));
    layer->run(seq(wait(kStays + 2 * kMoves), removeSelf()));
}

void createAlertView13(const Value& message, int kind) {
    constexpr float kHeight = 100, kBelowEdge = 14;
    auto plate = bannerPlate(kHeight);
    auto* what = plate->add<Sprite>(kind == 14 ? "home/word_sj.png" : "home/word_zx.png");
    auto* done = plate->add<Sprite>("home/word_wc.png");
    const Size first = what->size();
    what->setPosition({436 - first.w + 2, kHeight - first.h / 2 - kBelowEdge});
    done->setPosition({436 + first.w / 2, kHeight - done->size().h / 2 - kBelowEdge});
    place(
        *plate,
        qvdisplay::newRichText({852, 46}, message["content"].text(), {.size = gameSys::fontSize20, .verticalSpace = 5}),
        {436, 30});
    showBanner("completed", std::move(plate), {Stage::get().view().w / 2, 230});
}

void RecruitRoleTypeManager(const Value& grade) {
    Node* layer = grade.present() ? addLayer(kAboveDialogs) : nullptr;
    if (!layer) return;
    const Size view = Stage::get().view();
    layer->passOpacity(true);
    layer->add<qvButton>(middle(), ButtonOptions{.size = view, .isScale = false, .silent = true});
    Node* band = layer->add<Node>();
    band->setSize({view.w, 220});
    band->setAnchor(kByMiddle);
    band->setPosition(middle());
    band->passOpacity(true);
    constexpr float kBase = 90;
    place(*band, hemmedBand(), {view.w / 2, 110});
    auto stage = gradeBadge(grade);
    const float between = stage->size().w + 10;
    const Rect word =
        place(*band, std::make_unique<Sprite>("home/word_jt.png"), {(view.w - between) / 2, kBase}, kByBottom)->box();
    const float middleLine = word.y + word.h / 2, end = word.x + word.w + between;
    place(*band, std::move(stage), {end - 5, middleLine}, kByRight);
    auto mirrored = std::make_unique<Sprite>("home/bg_zb_cb.png");
    mirrored->setFlip(true, false);
    place(*band, std::move(mirrored), {word.x - 5, middleLine}, kByRight);
    place(*band, std::make_unique<Sprite>("home/bg_zb_cb.png"), {end + 5, middleLine}, kByLeft);
    layer->run(seq(wait(1), fadeOut(1), removeSelf()));
}

}  // namespace qv::alert
