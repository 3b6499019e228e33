#include "app/guide/qvGuideManager.h"

#include <algorithm>
#include <memory>

#include "app/guide/GuideSheet.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/QVRichText.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr const char* kCoverName = "cover_layer_name";

struct Kind {
    GuideKind kind;
    const char* record;    // in GUIDE_DATA
    bool hasAward{};       // its steps may be done while its award still waits
    bool isChecked{true};  // some screen asks for it
};
constexpr Kind kKinds[] = {
    {kGUIDE_ID_NEWBIE, "newbie_guide", true},
    {kGUIDE_ID_HERO_LEVELUP, "hero_levelup", true},
    {kGUIDE_ID_RECRUIT_ARMY, "recruit_army", true},
    {kGUIDE_ID_TEAM_ARMY, "team_army", true},
    {kGUIDE_ID_RECRUIT_HERO, "recruit_hero"},
    {kGUIDE_ID_TEAM_HERO, "team_hero"},
    {kGUIDE_ID_STAGE_COPY, "stage_copy"},
    {kGUIDE_ID_EQUIP_COMBINE, "equip_combine"},
    {kGUIDE_ID_EQUIP_FORGE, "equip_forge"},
    {kGUIDE_ID_EQUIP_COORN, "equip_coorn"},
    {kGUIDE_ID_EQUIP_UPGRADE, "equip_upgrade"},
    {kGUIDE_ID_WORLD, "world"},
    {kGUIDE_ID_BUILD_HOME, "build_home", false, false},
    {kGUIDE_ID_BUILD_OUTSIDE, "build_outside", false, false},
    {kGUIDE_ID_RESEARCH_SCIENCE, "research_science", false, false},
};

const Kind* kindOf(GuideKind kind) {
    const auto* found = std::ranges::find(kKinds, kind, &Kind::kind);
    return found == std::end(kKinds) ? nullptr : found;
}

Size view() { return Stage::get().view(); }

bool isOn(const Kind& kind) { return kind.isChecked && GUIDE_DATA[kind.record].present(); }

// Somebody beside the sheet for what he says, which is returned.
Node* addSpeaker(Node& story, const Value& face, Vec2 middle) {
    auto figure = std::make_unique<Sprite>("register/lz_" + face["ico"].text("101") + ".png");
    figure->setFlip(true, false);
    figure->setScale(0.8f);
    figure->setAnchor({0, 0});
    figure->setPosition({0, -30});
    figure->setZ(10);

    Node* dialog = story.add<Node>();
    dialog->setSize({figure->size().w * 0.8f + 630 - 130, 193});
    dialog->setAnchor({0.5f, 0.5f});
    dialog->setPosition(middle);
    dialog->adopt(std::move(figure));
    return place<Sprite>(*dialog, {dialog->size().w, 0}, kByBottomRight, "home/msg_guide.png");
}

void say(Node& sheet, const Value& words) {
    constexpr Rect kRoom{125, 35, 460, 123};
    if (!words.present()) return;
    sheet.removeChildren();
    place(
        sheet,
        qvdisplay::newRichText(
            {kRoom.w, kRoom.h}, words, {.size = gameSys::fontSize18, .color = gameSys::darkColor2, .outline = 0}),
        {kRoom.x, kRoom.y + kRoom.h}, kByTopLeft);
}

}  // namespace

qvGuideManager& gqvGuideManager() { return qvGuideManager::get(); }

void qvGuideManager::setCurScene(QVScene& scene) {
    Node* layer = scene.add<Node>();
    layer->setSize(view());
    layer->setZ(gameSys::kUI_ZORDER_GUIDE_44444);
    guideLayer_ = layer;
}

Value qvGuideManager::getGuide(GuideKind kind) {
    const Kind* found = kindOf(kind);
    return found ? GUIDE_DATA[found->record] : Value();
}

bool qvGuideManager::checkGuide(GuideKind kind, int names) {
    const Kind* found = kindOf(kind);
    if (!found || !isOn(*found)) return false;
    if (kind != kGUIDE_ID_NEWBIE || names == 0) return true;
    const Value guide = getGuide(kind), parm = guide["parm"];
    if (names == 3) return guide["lineup"].present();
    return parm[names == 1 ? "stage" : "sub_stage"].present() && !parm["award_status"].is(1);
}

bool qvGuideManager::hasForceGuide(bool withAwards) {
    return std::ranges::any_of(kKinds, [&](const Kind& kind) {
        if (!isOn(kind)) return false;
        if (!kind.hasAward || withAwards) return true;
        const Value parm = GUIDE_DATA[kind.record]["parm"];
        return parm.present() && !parm["award_status"].is(1);
    });
}

Node* qvGuideManager::createCoverByRect(GuideCover options) {
    clear();
    Node* layer = guideLayer_.get();
    if (!layer) return nullptr;
    // What shall be pressed is not there: the player must not be locked out.
    if (!options.button && !options.noTouchZone && options.rect.w <= 0) options.force = false;
    Node* cover = layer->add<GuideSheet>(layer->size(), std::move(options));
    cover->setName(kCoverName);
    return cover;
}

Node* qvGuideManager::createCover() { return createCoverByRect({.noTouchZone = true}); }

Node* qvGuideManager::createStoryView(const Value& face, const Value& lines, GuideStory options) {
    clear();
    if (!guideLayer_) return nullptr;
    if (lines.size() == 0) {
        options.callback();
        return nullptr;
    }
    Node* story = guideLayer_.get()->add<Node>();
    story->setName(kCoverName);
    story->setSize(view());
    Node* sheet = addSpeaker(*story, face, options.position);

    const auto show = [sheet, lines](std::size_t row) { say(*sheet, lines.at(row)["text"]); };
    const auto next = [story, show, count = lines.size(), told = std::size_t{1}, end = options.callback]() mutable {
        if (told < count) return show(told++);
        const Callback<> then = end;
        story->remove();
        then();
    };
    const Vec2 middle{view().w / 2, view().h / 2};
    auto* veil = story->add<qvButton>(
        middle, ButtonOptions{.size = view(), .quick = true, .isScale = false, .silent = true, .clickCallback = next});
    veil->setZ(-10);
    story->add<ColourBox>(Colour{0, 0, 0, 100}, view())->setZ(-11);
    show(0);
    // Awards that came with it are taken first.
    const auto giveWay = [story] {
        const Node* top = gqvLayerManager().topLayer();
        story->setAsleep(top && isCovered(*top));
    };
    story->scope().every(0.05, giveWay);
    giveWay();
    return story;
}

void qvGuideManager::clear() {
    if (Node* present = getContentLayer()) present->remove();
}

Node* qvGuideManager::getContentLayer() const { return guideLayer_ ? guideLayer_.get()->child(kCoverName) : nullptr; }

bool qvGuideManager::holdsPlayer() const {
    const auto* sheet = dynamic_cast<const GuideSheet*>(getContentLayer());
    return sheet && sheet->forces() && sheet->shown();
}

void qvGuideManager::setGuideIconVisible(bool visible) {
    const Node* cover = getContentLayer();
    if (Node* hole = cover ? cover->child("hole") : nullptr) hole->setVisible(visible);
}

std::unique_ptr<Node> qvGuideManager::createRichNode(const std::string& text, Size area, float fontSize) {
    auto content =
        std::make_unique<QVRichText>(RichTextOptions{.fontSize = fontSize, .textColor = gameSys::darkColor2});
    content->setSize(area);
    content->setString(text);
    const Size size{content->size().w + 100, content->size().h + 60};
    auto box = qvdisplay::createScale9Back13(size);
    place(*box, std::move(content), {size.w / 2, size.h / 2});
    box->setVisible(!text.empty());
    return box;
}

// The node's own size counts, not that of the map it may lie on.
Rect qvGuideManager::getRect(const Node* node) { return node && node->parent() ? node->screenBox() : Rect{}; }

}  // namespace qv
