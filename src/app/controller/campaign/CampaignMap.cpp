#include "app/controller/campaign/CampaignMap.h"

#include <algorithm>

#include "app/player/qvDataManager.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"

namespace qv {

namespace {

constexpr Size kMap{2275, 640};

float mapScale() { return Stage::get().view().h / kMap.h; }

Size contents() {
    const Size view = Stage::get().view();
    return {std::max(kMap.w * mapScale(), view.w), view.h};
}

Vec2 pointOf(const Value& place, const char* x, const char* y) {
    return {static_cast<float>(place[x].num()), static_cast<float>(place[y].num())};
}

}  // namespace

CampaignMap::CampaignMap(std::function<void(ChapterButton&)> chosen)
    : MapScroll(Stage::get().view(), {.contents = contents()}), chosen_(std::move(chosen)) {
    Node* layer = qv::place<Node>(inner(), {contents().w / 2, contents().h / 2}, kByMiddle);
    layer->setSize(kMap);
    layer->setScale(mapScale());
    ground_ = layer->add<Node>();
    content_ = layer->add<Node>();
}

void CampaignMap::showGround(const Campaign& campaign) {
    ground_->removeChildren();
    content_->removeChildren();
    chapters_.clear();
    held_ = {};
    const std::string name = "stage/fb_bg_" + std::to_string(campaign.tag - 1) + "_";
    for (const bool mirrored : {false, true}) {  // the right half is the left one's mirror image
        const float outer = mirrored ? kMap.w : 0;
        const Vec2 left = mirrored ? kByBottomRight : kByBottomLeft, right = mirrored ? kByBottomLeft : kByBottomRight;
        qv::place<Sprite>(*ground_, {outer, 0}, left, name + "0.png")->setFlip(mirrored, false);
        qv::place<Sprite>(*ground_, {kMap.w / 2, 0}, right, name + "1.png")->setFlip(mirrored, false);
    }
}

void CampaignMap::showChapters(const Campaign& campaign, const Value& list) {
    const Value places = qvDataManager::readJsonFromFile("config/stageMap.json")["map_data"];
    for (std::size_t i = 0; i < list.size(); ++i) {
        const Value place = places.at(i);
        auto* chapter = content_->add<ChapterButton>(
            campaign, list.at(i), static_cast<int>(i) + 1,
            ChapterButton::Place{pointOf(place, "stage_x", "stage_y"), pointOf(place, "name_x", "name_y")},
            ButtonOptions{
                .touchBeginCallback =
                    [this](qvButton& button) {
                        if (!held_) press(static_cast<ChapterButton&>(button));
                    },
                .touchEndCallback = [this] { release(); },
                .clickCallback = [this](qvButton& button) { chosen_(static_cast<ChapterButton&>(button)); }});
        chapters_.push_back(chapter);
    }
}

void CampaignMap::press(ChapterButton& chapter) {
    held_ = &chapter;
    setMenuEnabled(false, false);
    chapter.setTouchEnabled(true);
    chapter.setIsScale(true);
    chapter.setButtonSound(true);
}

void CampaignMap::release() {
    if (!held_) return;
    held_ = {};
    setMenuEnabled(true, true);
}

// A page that comes over it takes the finger away.
void CampaignMap::onExit() {
    MapScroll::onExit();
    release();
}

void CampaignMap::setMenuEnabled(bool enabled, bool reacts) {
    for (ChapterButton* chapter : chapters_) {
        chapter->setTouchEnabled(enabled);
        chapter->setIsScale(reacts);
        chapter->setButtonSound(reacts);
    }
}

ChapterButton* CampaignMap::chapter(const Value& id) const {
    const auto found =
        std::ranges::find_if(chapters_, [&](const ChapterButton* chapter) { return chapter->id().sameText(id); });
    return id.present() && found != chapters_.end() ? *found : nullptr;
}

ChapterButton* CampaignMap::newest() const {
    for (const auto is : {&ChapterButton::isNewest, &ChapterButton::isLastPassed}) {
        const auto found = std::ranges::find_if(chapters_, is);
        if (found != chapters_.end()) return *found;
    }
    return nullptr;
}

void CampaignMap::centre(const ChapterButton& chapter) {
    centreOn(inner().fromScreen(chapter.toScreen(chapter.namePoint())));
}

}  // namespace qv
