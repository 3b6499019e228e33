#include "app/controller/city/CityMap.h"

#include <algorithm>
#include <cmath>

#include "app/player/qvDataManager.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

namespace qv {

namespace {

constexpr std::array kMoveScales = {4.0f, 2.2f, 1.6f, 1.7f, 1.0f};
constexpr float kHeight = 768, kFarWidth = 2673, kNearWidth = kFarWidth + 800;
constexpr const char* kPositionKey = "KEY_FIVE_MAP";  // of the nearest layer
constexpr int kNeverStored = -99999;

// Where a lord first sees his castle, on a screen 1136 wide and 640 high. The picture grows with the screen's height.
constexpr std::array kFirstPositions = {832.0f, 1049.0f, 1193.0f, 1189.0f, 1626.0f};
constexpr float kFirstMiddle = 568, kFirstHeight = 640;

constexpr float scaleAt(float height) { return 0.9f * height / kHeight; }

// On the screen. The nearest layer has just the room that it needs while layer 3 goes from edge to edge.
constexpr float nearestLength(Size view) { return (scaleAt(view.h) * kNearWidth - view.w) * kMoveScales[2] + view.w; }

float firstPosition(int index) {
    const Size view = Stage::get().view();
    const float larger = view.h / kFirstHeight;
    const float x = view.w / 2 + (kFirstPositions[static_cast<std::size_t>(index - 1)] - kFirstMiddle) * larger;
    // Its length does not grow in step with the picture, which counts from its left end.
    const float first = nearestLength({2 * kFirstMiddle, kFirstHeight}) * larger;
    return index == CityMap::kLayers ? x + (nearestLength(view) - first) / 2 : x;
}
constexpr float kScrollSteps = 24;

// One step of a scroll: the whole way is divided evenly, and the last step takes what is left.
float scrollStep(float way) {
    const float step = std::floor(way / kScrollSteps);
    return step == 0 ? 1 : step;
}

}  // namespace

CityMap::CityMap() {
    const Size view = Stage::get().view();
    setSize(view);
    mapScale_ = scaleAt(view.h);
    for (int index = 1; index <= kLayers; ++index) {
        const bool far = index <= 2;
        Node* layer = layers_[static_cast<std::size_t>(index - 1)] = add<Node>();
        layer->setSize({far ? kFarWidth : index == kLayers ? nearestLength(view) / mapScale_ : kNearWidth, kHeight});
        layer->setAnchor({0.5f, far ? 1.0f : 0.0f});
        layer->setPosition({view.w / 2, far ? view.h : 0});
        layer->setScale(far ? view.h / kHeight : mapScale_);
    }
    moveTo(view.w / 2);
    addSky();
}

// Three pictures side by side, each under its left neighbour by a point so that no seam shows.
void CityMap::addSky() {
    float x = 0;
    for (int tile = 1; tile <= 3; ++tile) {
        auto* picture = layer(1).add<Sprite>("home/background/1/" + std::to_string(tile) + ".png");
        const float scale = kHeight / picture->size().h;
        picture->setScale(scale);
        picture->setAnchor({0, 0.5f});
        picture->setPosition({x, kHeight / 2});
        picture->setZ(tile == 2 ? 1 : 2);
        x += picture->size().w * scale - 1;
    }
}

float CityMap::getLayerScaleByIndex(int index) {
    return index >= 1 && index <= kLayers ? kMoveScales[static_cast<std::size_t>(index - 1)] : 1;
}

float CityMap::uncovered() const { return (size().h - mapScale_ * kHeight) / mapScale_; }

float CityMap::restrained(int index, float x) const {
    const Node& layer = *layers_[static_cast<std::size_t>(index - 1)];
    const float half = layer.size().w * layer.scaleX() / 2;
    return std::clamp(x, size().w - half, half);
}

void CityMap::moveTo(float nearest) {
    const float way = restrained(kLayers, nearest) - firstPosition(kLayers);
    for (int index = 1; index <= kLayers; ++index) {
        const Vec2 before = layer(index).position();
        const float x = restrained(index, firstPosition(index) + way / getLayerScaleByIndex(index));
        layer(index).setPosition({x, before.y});
        if (moved_ && x != before.x) moved_(index, x - before.x);
    }
}

bool CityMap::updateMapPosition(Vec2 way) {
    const float wanted = layer(kLayers).position().x + way.x;
    if (way.x != 0) moveTo(wanted);
    return restrained(kLayers, wanted) != wanted;
}

void CityMap::scroll(float way, std::function<void()> done) {
    clearMapHandle();
    scrolling_ = run(forever(call([this, left = way, step = scrollStep(way), done = std::move(done)]() mutable {
        const float next = std::abs(left) > std::abs(step) ? step : left;
        const bool isAtEdge = updateMapPosition({next, 0});  // it stands still there, and shall take touches again
        left -= next;
        if (left != 0 && !isAtEdge) return;
        const auto finished = std::move(done);
        clearMapHandle();
        if (finished) finished();
    })));
}

void CityMap::scrollAtOnce(float way) {
    clearMapHandle();
    updateMapPosition({way, 0});
}

void CityMap::clearMapHandle() {
    stop(scrolling_);
    scrolling_ = 0;
}

void CityMap::saveMapPosition() {
    qvDataManager::saveIntegerData(kPositionKey, static_cast<int>(std::floor(layer(kLayers).position().x)));
    qvDataManager::flush();
}

void CityMap::resetMapPosition() {
    qvDataManager::saveIntegerData(kPositionKey, static_cast<int>(std::floor(firstPosition(kLayers))));
    qvDataManager::flush();
}

void CityMap::readMapPosition() {
    const int nearest = qvDataManager::readIntegerData(kPositionKey, kNeverStored);
    if (nearest != kNeverStored) moveTo(static_cast<float>(nearest));
}

}  // namespace qv
