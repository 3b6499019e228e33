#include "app/message/alert/AlertParts.h"

#include <algorithm>

#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Colours.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv::alert {

namespace {

constexpr Size kPicture{106, 47};    // of a button
constexpr int kFace = 2;             // type of a row's element
constexpr int kFaceWithoutBox = 99;  // type of a face's record

std::unique_ptr<Node> createElement(const Value& element, float faceScale) {
    const Value type = element["type"], content = element["content"];
    if (!type.present() || type.is(0))
        return qvdisplay::newLabel2(
            content, static_cast<float>(element["fontSize"].num(28)),
            qvdisplay::hexToRGB(element["color"], gameSys::WhiteColor));
    if (!type.is(kFace)) return nullptr;
    auto face = std::make_unique<FaceButton>(
        content, FaceOptions{.noTips = true, .noBox = content["type"].is(kFaceWithoutBox)});
    face->setScale(faceScale);
    return face;
}

}  // namespace

Vec2 middle() { return {Stage::get().view().w / 2, Stage::get().view().h / 2}; }

Node* addLayer(int z, const char* name) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!scene) return nullptr;
    if (Node* before = *name ? scene->child(name) : nullptr) before->remove();
    Node* layer = scene->add<Node>();
    layer->setName(name);
    layer->setSize(Stage::get().view());
    layer->setZ(static_cast<float>(z));
    return layer;
}

Node* standingLayer(const char* name) {
    const QVScene* scene = gqvSceneManager().getCurScene();
    Node* layer = scene ? scene->child(name) : nullptr;
    return layer ? layer : addLayer(kAboveDialogs, name);
}

void showFirst(Node& layer, std::size_t most) {
    if (layer.children().empty()) return layer.remove();
    for (std::size_t i = 0; i < std::min(most, layer.children().size()); ++i) layer.children()[i]->setAsleep(false);
}

Node* addOverlay(const char* name, std::uint8_t darkness) {
    Node* overlay = addLayer(gameSys::kUI_ZORDER_ALERT_55555, name);
    if (overlay) addVeil(*overlay, darkness);
    return overlay;
}

std::unique_ptr<Node> bannerPlate(float height) {
    const Size size{872, height};
    auto plate = std::make_unique<Node>();
    plate->setSize(size);
    plate->setAnchor({0.5f, 0.5f});
    plate->passOpacity(true);
    plate->add(qvdisplay::scale9BgCustom("home/bg_zk.png", {0, 0, 872, 92}, {0, 10, 872, 72}, size))
        ->setPosition({size.w / 2, size.h / 2});
    constexpr float kInside = 5;
    for (const bool upper : {true, false}) {
        auto* ornament =
            place<Sprite>(*plate, {size.w / 2, upper ? size.h - kInside : kInside}, kByMiddle, "home/ts_hb.png");
        ornament->setFlip(false, !upper);
    }
    return plate;
}

std::unique_ptr<Node> messagePlate(Size size) {
    return qvdisplay::scale9BgCustom("home/msg_bg1.png", {0, 0, 28, 58}, {10, 10, 8, 38}, size);
}

std::unique_ptr<Node> createRow(const Value& elements, float height, float faceScale) {
    auto row = std::make_unique<Node>();
    row->passOpacity(true);
    float x = 0;
    for (const Value& entry : elements.rows()) {
        auto element = createElement(entry, faceScale);
        if (!element) continue;
        element->setAnchor({0, 0.5f});
        element->setPosition({x, height / 2});
        element->passOpacity(true);
        x += element->size().w * element->scaleX();
        row->adopt(std::move(element));
    }
    row->setSize({x, height});
    row->setAnchor({0.5f, 0.5f});
    return row;
}

// A long name makes its button longer, as far as there is room.
void addButtonRow(Node& plate, float y, std::vector<ButtonOptions> buttons) {
    constexpr float kStep = 160, kGap = 10, kRims = 22, kEdges = 30;
    const auto widthOf = [](const ButtonOptions& button) {
        return std::max(kPicture.w, qvdisplay::newLabel2(button.text, {.size = button.fontsize})->size().w + kRims);
    };
    float widest = kStep - kGap;
    for (const ButtonOptions& button : buttons) widest = std::max(widest, widthOf(button));
    const auto count = static_cast<float>(buttons.size());
    const float width = plate.size().w, step = std::min(widest + kGap, (width - kEdges) / std::max(count, 1.f));
    float x = (width + step * (count - 1)) / 2;
    for (ButtonOptions& button : buttons) {
        button.scale = std::min(1.f, (step - kGap / 2) / kPicture.w);
        button.scale9Size = {std::min(widthOf(button), step - kGap), kPicture.h};
        button.isScale9 = button.scale9Size.w > kPicture.w;
        plate.add<qvButton>(Vec2{x, y}, std::move(button));
        x -= step;
    }
}

std::unique_ptr<Node> createButtonList(const Value& records, ButtonListOptions options) {
    constexpr float kGap = 10;
    const float width = options.width, step = options.height + kGap;
    const Size size{width, step * static_cast<float>(records.size()) + 20};
    auto list = std::make_unique<Node>();
    list->setSize(size);
    list->setAnchor({0.5f, 0});
    place(*list, qvdisplay::createScale9Back2({448, size.h}), {width / 2, 0}, kByBottom);
    for (std::size_t i = 0; i < records.size(); ++i) {
        const Value record = records.at(i);
        const float place = static_cast<float>(records.size() - 1 - i);  // from below
        auto* button = list->add<qvButton>(
            Vec2{width / 2, 35 + step * place},
            ButtonOptions{
                .look = Look::Main,
                .isScale9 = true,
                .scale9Size = {width, options.height},
                .clickCallback = [clicked = options.clicked, record](qvButton& pressed) { clicked(pressed, record); }});
        button->setData(record);
        auto* text = button->add(qvdisplay::newRichText(
            {width - 40, options.height - 16}, record[options.field].text(), {.size = options.fontSize}));
        text->setAnchor({0.5f, 0.5f});
        text->setPosition({width / 2, options.height / 2});
    }
    return list;
}

std::unique_ptr<Node> scrolled(std::unique_ptr<Node> list) {
    constexpr float kMost = 390;
    const Size whole = list->size();
    if (whole.h <= kMost) return list;
    auto view = std::make_unique<ScrollView>(Size{whole.w + 30, kMost});
    list->setAnchor({0.5f, 0});
    list->setPosition({view->size().w / 2, 0});
    view->inner().adopt(std::move(list));
    view->setInnerSize({view->size().w, whole.h}, true);
    view->setAnchor({0.5f, 0});
    return view;
}

}  // namespace qv::alert
