#include "app/controller/battle/FightSkillCtrl.h"

#include "app/controller/battle/BattleField.h"
#include "app/controller/battle/FightBar.h"
#include "app/controller/battle/FightCtrl.h"
#include "app/controller/battle/SpeedButton.h"
#include "app/guide/qvGuideManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/qvDataManager.h"
#include "app/sound/qvSoundManager.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr double kSeconds = 300;
constexpr int kFirstSkill = 1010;  // of entries without an id

int curSkillIndex = 1;  // a new page opens on the skill that was chosen last

}  // namespace

FightSkillCtrl::FightSkillCtrl(int index)
    : PageCtrl("FightSkillCtrl"),
      skills_(qvDataManager::readJsonFromFile("config/test/fight_skill_config.json")["skill"]) {
    setSize(Stage::get().view());
    qvGuideManager::get().clear();
    if (index > 0) curSkillIndex = index;
    Value fight = qvDataManager::readJsonFromFile("config/test/fight_skill.json")["fight"];
    const Value skill = skills_.at(curSkillIndex - 1);
    if (skill.present()) {
        Value great = fight["team_l"].at(0)["hero"]["attack_2"];
        const Value id = skill.at(0).present() ? skill.at(0) : kFirstSkill;
        if (great.present()) great.merge({{"attack", id}, {"name", skill.at(1)}});
    }
    addField(fight);
    addChooser();
}

void FightSkillCtrl::addField(const Value& fight) {
    const std::shared_ptr<const fight::FightRecord> read = fight::readFightRecord(fight).record;
    const auto record = std::make_shared<fight::FightRecord>(read ? *read : fight::FightRecord());
    record->info.time = kSeconds;
    record->info.bg = 1;
    field_ = &BattleField::showIn(
        *this, {.record = record, .seed = static_cast<std::uint32_t>(Loop::get().clock.steady() * 1000)});
    auto* bar = place<FightBar>(*this, {size().w / 2, size().h}, kByTop, record->info, field_->battle());
    field_->onEvent([this, bar](const fight::Event& event) {
        const bool ticks = event.kind == fight::Event::Clock;
        if (!ticks || !field_->battle().decided()) bar->follow(event);
        if (event.kind == fight::Event::Finished) field_->battle().stop();
    });
    if (record->info.speed_show)
        place<SpeedButton>(*this, {50, 30}, kByMiddle, *field_, record->info.speed_limit, SpeedButton::Hint::None);
    field_->start();
}

void FightSkillCtrl::addChooser() {
    const auto button = [this](Vec2 at, const std::string& text, Callback<> pressed) {
        return add<qvButton>(at, ButtonOptions{.text = text, .clickCallback = pressed});
    };
    const auto count = static_cast<int>(skills_.size());
    const float y = 40, middle = size().w / 2;
    button({size().w - 80, y}, I18N("技能列表"), [this] { createSkillList(); });
    const Value skill = skills_.at(curSkillIndex - 1);
    if (skill.present())
        place(
            *this,
            qvdisplay::newLabel2(
                I18N("当前技能：") + skill.at(0).text(std::to_string(kFirstSkill)) + " " + skill.at(1).text("nil"), 24),
            {middle, y}, kByMiddle);
    if (curSkillIndex > 1) button({middle - 230, y}, I18N("上一个"), [this] { setFightSkillIndex(curSkillIndex - 1); });
    if (curSkillIndex < count)
        button({middle + 230, y}, I18N("下一个"), [this] { setFightSkillIndex(curSkillIndex + 1); });
}

void FightSkillCtrl::createSkillList() {
    constexpr const char* kName = "skills";
    constexpr std::size_t kPerRow = 4;
    if (child(kName)) return;
    Node* cover = add<Node>();
    cover->setName(kName);
    cover->setZ(10);
    auto* shade = cover->add<qvButton>(Vec2{size().w / 2, size().h / 2}, ButtonOptions{.normalPath = "home/black.png"});
    shade->setScale(2 * size().w / shade->size().w, 2 * size().h / shade->size().h);
    shade->setOpacity(100);
    const Window window =
        createWindow2(*cover, {800, 500}, {.title = I18N("技能列表"), .callback = [cover] { cover->remove(); }});
    window.window->setPosition({(size().w - window.window->size().w) / 2, (size().h - window.window->size().h) / 2});
    auto* list = window.content->add<List>(
        Size{800, 500},
        Rows{.height = 100, .fill = [this](Node& cell, std::size_t row) {
                 for (std::size_t i = 0; i < kPerRow && row * kPerRow + i < skills_.size(); ++i) {
                     const std::size_t at = row * kPerRow + i;
                     const Value skill = skills_.at(at);
                     cell.add<qvButton>(
                         Vec2{100 + 200 * static_cast<float>(i), 50},
                         ButtonOptions{
                             .normalPath = "home/btn_bz_2.png",
                             .text = skill.at(0).text("id") + " " + skill.at(1).text("name"),
                             .clickCallback = [this, at] { setFightSkillIndex(static_cast<int>(at) + 1); }});
                 }
             }});
    list->show((skills_.size() + kPerRow - 1) / kPerRow);
}

void FightSkillCtrl::setFightSkillIndex(int index) {
    closeSelf();
    gqvLayerManager().push(std::make_unique<FightSkillCtrl>(index));
}

void FightSkillCtrl::onEnter() {
    PageCtrl::onEnter();
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_Fight);
}

Value FightSkillCtrl::getDanmuData() const {
    const Value info = FIGHT_DATA["info"], flag = FIGHT_DATA["flag"];
    const int stage = info["stage"].integer(gameSys::STAGE_TYPE_NORMAL);
    const bool normal = stage == gameSys::STAGE_TYPE_DEFAULT || stage == gameSys::STAGE_TYPE_NORMAL;
    Value chat = stageChat(normal ? 4 : stage == gameSys::STAGE_TYPE_COPY ? 5 : 1, info["stage_id"], stage);
    if (flag.is(1) || flag.is(2)) chat.set("comments", Value{{"stage_id", info["stage_id"]}, {"type", stage}});
    return chat;
}

}  // namespace qv
