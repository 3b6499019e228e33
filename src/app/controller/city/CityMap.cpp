#include "app/controller/city/CityMap.h"

#include <algorithm>
#include <cmath>

#include "app/player/qvDataManager.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"

namespace qv {

namespace {

constexpr std::array kMoveScales = {4.0f, 2.2f, 1.6f, 1.7f, 1.0f};
constexpr std::array kPositionKeys = {"KEY_FIRST_MAP", "KEY_SECOND_MAP", "KEY_THIRD_MAP", "KEY_FOUR_MAP",
                                      "KEY_FIVE_MAP"};
constexpr std::array kFirstPositions = {832, 1049, 1193, 1189, 1626};
constexpr int kNeverStored = -99999;
constexpr float kHeight = 768, kFarWidth = 2673, kNearWidth = kFarWidth + 800;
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
    mapScale_ = 0.9f * view.h / kHeight;
    // Layer 5 has just the room that it needs while layer 3 goes from edge to edge.
    const float nearest = ((mapScale_ * kNearWidth - view.w) * kMoveScales[2] + view.w) / mapScale_;
    for (int index = 1; index <= kLayers; ++index) {
        const bool far = index <= 2;
        Node* layer = layers_[static_cast<std::size_t>(index - 1)] = add<Node>();
        layer->setSize({far ? kFarWidth : index == kLayers ? nearest : kNearWidth, kHeight});
        layer->setAnchor({0.5f, far ? 1.0f : 0.0f});
        layer->setPosition({view.w / 2, far ? view.h : 0});
        layer->setScale(far ? view.h / kHeight : mapScale_);
    }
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

bool CityMap::updateMapPosition(Vec2 way) {
    const Node& nearest = layer(kLayers);
    const float half = nearest.size().w * mapScale_ / 2, now = nearest.position().x;
    const float wanted = now + way.x, allowed = std::clamp(wanted, size().w - half, half);
    const float moved = allowed - now;
    if (moved != 0) {
        for (int index = 1; index <= kLayers; ++index)
            layer(index).setPosition(layer(index).position() + Vec2{moved / getLayerScaleByIndex(index), 0});
        if (moved_) moved_(moved);
    }
    return allowed != wanted;
}

void CityMap::scroll(float way, std::function<void()> done, std::function<void()> dropped) {
    clearMapHandle();
    dropped_ = std::move(dropped);
    scrolling_ = run(forever(call([this, left = way, step = scrollStep(way), done = std::move(done)]() mutable {
        const float next = std::abs(left) > std::abs(step) ? step : left;
        updateMapPosition({next, 0});
        left -= next;
        if (left != 0) return;
        const auto finished = std::move(done);
        dropped_ = nullptr;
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
    if (const auto dropped = std::exchange(dropped_, nullptr)) dropped();
}

void CityMap::saveMapPosition() {
    for (std::size_t i = 0; i < kLayers; ++i)
        qvDataManager::saveIntegerData(kPositionKeys[i], static_cast<int>(std::floor(layers_[i]->position().x)));
    qvDataManager::flush();
}

void CityMap::resetMapPosition() {
    for (std::size_t i = 0; i < kLayers; ++i) qvDataManager::saveIntegerData(kPositionKeys[i], kFirstPositions[i]);
    qvDataManager::flush();
}

void CityMap::readMapPosition() {
    for (std::size_t i = 0; i < kLayers; ++i) {
        const int x = qvDataManager::readIntegerData(kPositionKeys[i], kNeverStored);
        if (x != kNeverStored) layers_[i]->setPosition({static_cast<float>(x), layers_[i]->position().y});
    }
}

}  // namespace qv
