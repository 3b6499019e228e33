#include "app/guide/qvGuideManager.h"

#include <algorithm>
#include <memory>

#include "app/guide/GuideCovers.h"
#include "app/guide/Tutorial.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/QVRichText.h"

namespace qv {

namespace {

constexpr const char* kCoverName = "cover_layer_name";
constexpr Colour kSpeaker{154, 52, 26};  // his name, on paper

struct Kind {
    GuideKind kind;
    const char* record;    // in GUIDE_DATA; empty: no such guide is ever on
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

struct StoryView {
    GuideView view;
    GuideKind guide;
    const char* lines;
    float y = 250;
};
constexpr StoryView kStories[] = {
    {kGUIDE_ID_99, kGUIDE_ID_NEWBIE, "content1"},         {kGUIDE_ID_120, kGUIDE_ID_RECRUIT_ARMY, "content1"},
    {kGUIDE_ID_121, kGUIDE_ID_RECRUIT_ARMY, "content7"},  {kGUIDE_ID_140, kGUIDE_ID_BUILD_HOME, "content1"},
    {kGUIDE_ID_150, kGUIDE_ID_BUILD_OUTSIDE, "content1"}, {kGUIDE_ID_155, kGUIDE_ID_STAGE_COPY, "content1"},
    {kGUIDE_ID_170, kGUIDE_ID_EQUIP_FORGE, "content1"},   {kGUIDE_ID_210, kGUIDE_ID_RECRUIT_HERO, "content1"},
    {kGUIDE_ID_220, kGUIDE_ID_TEAM_HERO, "content1"},     {kGUIDE_ID_231, kGUIDE_ID_STAGE_COPY, "content1"},
    {kGUIDE_ID_241, kGUIDE_ID_EQUIP_COMBINE, "content1"}, {kGUIDE_ID_250, kGUIDE_ID_EQUIP_COORN, "content1"},
    {kGUIDE_ID_251, kGUIDE_ID_EQUIP_COORN, "content1"},   {kGUIDE_ID_261, kGUIDE_ID_WORLD, "content1"},
    {kGUIDE_ID_262, kGUIDE_ID_WORLD, "content6"},         {kGUIDE_ID_263, kGUIDE_ID_WORLD, "content7", 180},
};

// Buttons of the city, one after the other.
struct ButtonView {
    GuideView view;
    std::initializer_list<int> buttons;
    bool always = false;  // forced and without the caller's other wishes
};
const ButtonView kButtons[] = {
    {kGUIDE_ID_50, {taskSys::HomeMapCtrl_MENU2_ID, taskSys::HomeMapCtrl_StageMapCtrl_ID}},
    {kGUIDE_ID_51, {taskSys::HomeMapCtrl_MENU2_ID, taskSys::HomeMapCtrl_ResBuildCtrl_ID}},
    {kGUIDE_ID_52, {taskSys::HomeMapCtrl_MENU2_ID, taskSys::HomeMapCtrl_WorldCtrl_ID}},
    {kGUIDE_ID_100, {taskSys::HomeMapCtrl_MENU2_ID, taskSys::HomeMapCtrl_StageMapCtrl_ID}, true},
    {kGUIDE_ID_110, {taskSys::HomeMapCtrl_HeroListCtrl_ID}, true},
    {kGUIDE_ID_130, {taskSys::HomeMapCtrl_FightLineupTeamCtrl_ID}},
    {kGUIDE_ID_160, {taskSys::HomeMapCtrl_BagContentCtrl_ID}, true},
    {kGUIDE_ID_180, {taskSys::HomeMapCtrl_HeroListCtrl_ID}, true},
    {kGUIDE_ID_221, {taskSys::HomeMapCtrl_FightLineupTeamCtrl_ID}},
};

template <class Table, class Key, class Member>
auto entryOf(const Table& table, Key key, Member member) {
    const auto found = std::ranges::find(table, key, member);
    return found == std::end(table) ? nullptr : &*found;
}

Size view() { return Stage::get().view(); }

bool isOn(const Kind& kind) { return kind.isChecked && GUIDE_DATA[kind.record].present(); }

// Somebody with his name and a sheet for what he says, which is returned.
QVRichText* addSpeaker(Node& story, const Value& face, Vec2 middle) {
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
    auto* speech = place<Sprite>(*dialog, {dialog->size().w, 0}, kByBottomRight, "home/msg_guide.png");
    if (face["name"].present())
        place(*speech, qvdisplay::newLabel(face["name"], gameSys::fontSize22, kSpeaker), {155, 158}, kByLeft);
    Node* more =
        place(*speech, qvdisplay::newLabel(I18N("点击任意处继续"), gameSys::fontSize16, kSpeaker), {595, 30}, kByRight);
    more->run(forever(seq(fadeTo(90, 0.7), fadeTo(255, 0.7))));

    auto text = std::make_unique<QVRichText>(
        RichTextOptions{.fontSize = gameSys::fontSize22, .textColor = gameSys::darkColor2});
    text->autoFixSize = false;
    text->setVerticalSpace(6);
    text->setSize({440, 123});
    return place(*speech, std::move(text), {375, 80});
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
    const Kind* found = entryOf(kKinds, kind, &Kind::kind);
    const Value record = found ? GUIDE_DATA[found->record] : Value();
    return record.present() ? record : Value::record();
}

bool qvGuideManager::checkGuide(GuideKind kind, int subCheck) {
    const Kind* found = entryOf(kKinds, kind, &Kind::kind);
    if (!found || !isOn(*found)) return false;
    if (kind != kGUIDE_ID_NEWBIE || subCheck == 0) return true;
    const Value guide = getGuide(kind), parm = guide["parm"];
    const bool stepsDone = parm["award_status"].is(1);
    if (subCheck == 1) return parm["stage"].present() && !stepsDone;
    if (subCheck == 2) return parm["sub_stage"].present() && !stepsDone;
    return subCheck == 3 && guide["lineup"].present();
}

bool qvGuideManager::hasForceGuide(bool withAwards) {
    return std::ranges::any_of(kKinds, [&](const Kind& kind) {
        if (!isOn(kind)) return false;
        if (!kind.hasAward || withAwards) return true;
        const Value parm = GUIDE_DATA[kind.record]["parm"];
        return parm.present() && !parm["award_status"].is(1);
    });
}

void qvGuideManager::createGuideView(GuideView which, GuideCover options) {
    if (const StoryView* story = entryOf(kStories, which, &StoryView::view)) {
        const Value guide = getGuide(story->guide);
        return createStoryView(guide["face"], guide[story->lines], {{view().w / 2, story->y}, options.callback});
    }
    if (const ButtonView* row = entryOf(kButtons, which, &ButtonView::view)) {
        if (row->always) {
            const bool tells = which != kGUIDE_ID_100 && which != kGUIDE_ID_110;
            options = {.callback = tells ? options.callback : Callback<>()};
        }
        pointAlong(row->buttons, std::move(options));
    } else if (which == kGUIDE_ID_101) {
        const Value guide = getGuide(kGUIDE_ID_NEWBIE);
        const auto pointAtCorner = [this, text = guide["content3"].text()] {
            const BaseCtrl* top = gqvLayerManager().topLayer();
            createCoverByRect(
                {.rect = getRect(top ? top->guildbackBtn : nullptr),
                 .iconType = kFromBelow,
                 .text = text,
                 .textSize = {200, 35},
                 .textAnchorPoint = {1, 0.5f}});
        };
        createStoryView(guide["face"], guide["content2"], {{view().w / 2, 250}, pointAtCorner});
    }
}

void qvGuideManager::pointAlong(std::vector<int> buttons, GuideCover last) {
    constexpr double kOpens = 0.3;  // seconds until the next one has its place
    BaseCtrl* page = gqvLayerManager().topLayer();
    if (!page || buttons.empty()) return;
    GuideCover cover = last;
    cover.rect = getRect(page->getTaskButton(buttons.front(), {}));
    buttons.erase(buttons.begin());
    if (!buttons.empty())
        cover.callback = [this, page, buttons, last] {
            page->scope().after(kOpens, [this, buttons, last] { pointAlong(buttons, last); });
        };
    createCoverByRect(std::move(cover));
}

void qvGuideManager::createGuideView(std::vector<GuideCover> chain) {
    if (chain.empty()) return;
    GuideCover first = std::move(chain.front());
    chain.erase(chain.begin());
    if (!chain.empty()) first.callback = [this, rest = std::move(chain)] { createGuideView(rest); };
    createCoverByRect(std::move(first));
}

Node* qvGuideManager::createCoverByRect(GuideCover options) {
    clear();
    Node* parent = options.parentNode ? options.parentNode : guideLayer_.get();
    if (!parent) return nullptr;
    const Rect hole = options.rect;
    // What shall be pressed is not there: the player must not be locked out.
    if (!options.noTouchZone && (hole.w <= 0 || hole.h <= 0)) options.force = false;

    Node* cover = parent->add<Node>();
    cover->setName(kCoverName);
    cover->setSize(parent->size());
    cover->setZ(10000);

    addSurroundings(cover, options);
    if (!options.noTouchZone) icon_ = addHole(cover, options);
    if (!options.text.empty()) {
        Node* box = cover->add(createRichNode(options.text, options.textSize));
        box->setAnchor(options.textAnchorPoint);
        box->setPosition(Vec2{hole.x, hole.y} + options.textOffPoint);
    }
    constexpr double kLook = 0.05;
    const auto rest = [cover] { cover->setAsleep(questionStands()); };
    cover->scope().every(kLook, rest);
    rest();
    return cover;
}

Node* qvGuideManager::createCover() { return createCoverByRect({.noTouchZone = true}); }

void qvGuideManager::createStoryView(const Value& face, const Value& lines, GuideStory options) {
    clear();
    if (!guideLayer_) return;
    if (lines.size() == 0) return options.callback();
    Node* story = guideLayer_.get()->add<Node>();
    story->setName(kCoverName);
    story->setSize(view());
    QVRichText* text = addSpeaker(*story, face, options.position);

    ButtonOptions veil = invisibleStrip(view());
    veil.quick = true;  // he may read fast
    const auto show = [text, lines](std::size_t row) { text->setString(lines.at(row)["text"]); };
    veil.clickCallback = [story, show, count = lines.size(), told = std::size_t{1}, end = options.callback]() mutable {
        if (told < count) return show(told++);
        const Callback<> then = end;
        story->remove();
        then();
    };
    auto* next = story->add<qvButton>(Vec2{view().w / 2, view().h / 2}, std::move(veil));
    next->setButtonOpacity(100);
    next->setZ(-10);
    show(0);
}

void qvGuideManager::clear() {
    if (Node* present = getContentLayer()) present->remove();
}

void qvGuideManager::stepAside(bool aside) {
    if (guideLayer_) guideLayer_.get()->setVisible(!aside);
}

Node* qvGuideManager::getContentLayer() const { return guideLayer_ ? guideLayer_.get()->child(kCoverName) : nullptr; }

void qvGuideManager::setGuideIconVisible(bool visible) {
    if (icon_ && getContentLayer()) icon_.get()->setVisible(visible);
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

bool qvGuideManager::isPartOf(const Node* node, const Node& whole) {
    while (node && node != &whole) node = node->parent();
    return node != nullptr;
}

bool qvGuideManager::isOnItsWay(const Node& button) {
    return button.acting() || (button.parent() && button.parent()->acting());
}

// The node's own size counts, not that of the map it may lie on.
Rect qvGuideManager::getRect(const Node* node) { return node && node->parent() ? node->screenBox() : Rect{}; }

}  // namespace qv
