#include "app/controller/world/WorldBZCtrl.h"

#include <cmath>

#include "app/controller/world/AssemView.h"
#include "app/guide/Guide.h"
#include "app/guide/qvGuideManager.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/hero/HeroReplaceCtrl.h"
#include "app/parts/hero/SkillFaces.h"
#include "app/player/PlayerTables.h"
#include "app/sound/qvSoundManager.h"
#include "app/world/worldSys.h"
#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/marchSys.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/world.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Beside.h"
#include "kit/CountPicker.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{1000, 520}, kHero{270, 202}, kSoldiers{390, 412}, kInfo{300, 412};
constexpr float kGap = 10, kBottom = 96, kRow = 100;
constexpr const char *kPicker = "picker", *kCount = "count";

std::string amount(double number) { return qvdisplay::stringFormatUnit(std::floor(number)); }

const char* verb(int type) {
    switch (type) {
        case QUEUE_TYPE_ATK_NPC:
        case QUEUE_TYPE_ATK_PLAYER:
        case QUEUE_TYPE_ATK_Budui:
            return "出 征";
        case QUEUE_TYPE_COLLECT:
            return "采 集";
        case QUEUE_TYPE_HELP:
            return "驻 防";
        case QUEUE_TYPE_MASS_1:
        case QUEUE_TYPE_MASS_2:
            return "集 结";
        default:
            return "";
    }
}

}  // namespace

WorldBZCtrl::WorldBZCtrl(const Value& target, std::function<void(const Value&)> sent)
    : PopCtrl("WorldBZCtrl", {.size = kWindow, .hideBellow = qvGuideManager::checkGuide(kGUIDE_ID_WORLD)}),
      target_(target),
      sent_(std::move(sent)) {
    if (qvGuideManager::checkGuide(kGUIDE_ID_WORLD)) addLessonView();
    Node& content = *setBackGroundType(2, {.title = I18N("编兵")}).content;
    content_ = &content;
    addHeroCells(content);
    addSoldiers(content);
    addInfo(content);
    addButtons(content);
    select(0);
    if (isMass(type()) && target_["mass_type"].is(1) && !target_["queue_id"].present()) askMassTime();
}

// A calm place to learn in, instead of the map.
void WorldBZCtrl::addLessonView() {
    const Size view = Stage::get().view();
    setBlackCoverVisible(false);
    auto* picture = place<Sprite>(*this, {view.w / 2, view.h / 2}, kByMiddle, "world/world_fake_back.png");
    picture->setScale(std::max(1.0f, view.w / std::max(1.0f, picture->size().w)));
}

void WorldBZCtrl::askMassTime() {
    const auto chosen = [this](const Value& id) {
        massTime_ = id;
        const float y = content_->size().h + 20;
        const Node* title = place(*content_, qvdisplay::newLabel2(I18N("集结时间"), 18), {24, y}, kByLeft);
        place(
            *content_, qvdisplay::newLabel2(entryWith(target_["mass_time"], "id", id)["title"], 18, greenColor),
            {32 + title->size().w, y}, kByLeft);
        refreshInfo();
    };
    add<AssemView>(target_["mass_time"], chosen, [this] { closeSelf(); })->setZ(100);
}

Node* WorldBZCtrl::getTaskButton(int step, const Value& task) {
    const bool main = team_.hero(0).present(), vice = team_.hero(1).present();
    switch (step) {
        case kWanted:
            return main ? nullptr : cells_[0].face;
        case kLookAt:
            return main && !vice ? soldiers_->cell(0) : nullptr;
        case kRefresh:
            return main && !vice ? cells_[1].face : nullptr;
        case kDoIt:
            return main && vice ? confirm_ : nullptr;
        default:
            return PopCtrl::getTaskButton(step, task);
    }
}

// Generals ----------------------------------------------------------------------------------------------------------

void WorldBZCtrl::addHeroCells(Node& content) {
    for (int slot = 0; slot < MarchTeam::kSlots; ++slot) {
        HeroCell& cell = cells_[static_cast<std::size_t>(slot)];
        const float y = kBottom + kSoldiers.h - static_cast<float>(slot) * (kHero.h + 8);
        auto* button = place<qvButton>(
            content, {kGap, y}, kByTopLeft, Vec2{},
            ButtonOptions{.size = kHero, .isScale = false, .clickCallback = [this, slot] { select(slot); }});
        cell.box = button;
        place(*button, qvdisplay::createScale9Back2(kHero), {kHero.w / 2, kHero.h / 2})->setZ(-2);
        cell.frame = place(*button, qvdisplay::createScale9Back6(kHero), {kHero.w / 2, kHero.h / 2});
        cell.frame->setZ(-1);
        place<Sprite>(*cell.frame, {kHero.w + 4, kHero.h / 2}, kByMiddle, "home/arrow_1.png");
        place(
            *button, qvdisplay::newLabel2(I18N(slot == 0 ? "主将" : "副将"), 18, yellowColor2), {16, kHero.h - 20},
            kByLeft);
        cell.name = place(*button, qvdisplay::newLabel2("", 18), {124, kHero.h - 56}, kByLeft);
        place(*button, qvdisplay::newLabel2(I18N("带兵数"), 16, yellowColor2), {124, kHero.h - 86}, kByLeft);
        cell.led = place(*button, qvdisplay::newLabel2("", 16), {kHero.w - 16, kHero.h - 86}, kByRight);
        place(*button, qvdisplay::newLabel2(I18N("统帅力"), 16, yellowColor2), {124, kHero.h - 112}, kByLeft);
        cell.command = place(*button, qvdisplay::newLabel2("", 16), {kHero.w - 16, kHero.h - 112}, kByRight);
        cell.bar = place<Progress>(*button, {kHero.w / 2, 24}, kByMiddle, "home/load_num_0.png", "home/load_num_1.png");
        cell.bar->setScale((kHero.w - 32) / cell.bar->size().w);
        cell.share = place(*button, qvdisplay::newLabel2("", 16), {kHero.w / 2, 24});
    }
}

void WorldBZCtrl::refreshHero(int slot) {
    HeroCell& cell = cells_[static_cast<std::size_t>(slot)];
    const Value hero = team_.hero(slot);
    if (cell.face) cell.face->remove();
    const Value shown = hero.present() ? hero : Value{{"type", 1}, {"status", 1}};
    auto* face = place<FaceButton>(
        *cell.box, {62, kHero.h - 84}, kByMiddle, shown,
        FaceOptions{.callback = [this, slot] { chooseHero(slot); }, .noTips = true, .swallow = true});
    cell.face = face;
    if (hero.present())
        face->add<qvButton>(
            Vec2{84, 84},
            ButtonOptions{
                .normalPath = "home/btn_jian.png", .scale = 0.6f, .clickCallback = [this, slot] { clear(slot); }});
    const double command = team_.command(slot), used = team_.usedCommand(slot);
    cell.name->setText(hero["name"].text());
    cell.led->setText(hero.present() ? std::to_string(team_.led(slot)) : "-");
    cell.command->setText(
        hero.present() ? numberText(qvdisplay::getPreciseDecimal(used, 2)) + "/" + numberText(command) : "-");
    fit(*cell.command, 76);
    const float share = std::ceil(percent(used, command));
    cell.bar->setPercent(share);
    cell.share->setText(hero.present() ? numberText(share) + "%" : "");
}

void WorldBZCtrl::select(int slot) {
    chosen_ = slot;
    soldiersTitle_->setText(I18N(slot == 0 ? "主将带兵" : "副将带兵"));
    refresh();
}

bool WorldBZCtrl::setsOut() { return gqvHttpRequestManager().isOrdering(scope().number()); }

void WorldBZCtrl::chooseHero(int slot) {
    if (setsOut()) return;
    select(slot);
    if (team_.hero(slot).present()) return;
    Value parm = Value{{"type", target_["type"]}, {"position", slot + 1}, {"id", target_["id"]}},
          team = Value::record();
    for (int i = 0; i < MarchTeam::kSlots; ++i) {
        const std::string name = "team" + std::to_string(i + 1);
        if (!team_.hero(i).present()) continue;
        parm.set(name + "_bid", team_.hero(i)["bid"]);
        team.set(name + "_role_type", team_.hero(i)["role_type"]);
    }
    gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(HeroReplaceOptions{
        .title = I18N(slot == 0 ? "选择主将" : "选择副将"),
        .api = std::string(serverApi::worldteam),
        .parm = parm,
        .team = team,
        .armyType = armyOption_,
        .autoClose = false,
        .callback = scope().wrap([this, slot](const Value& hero, int armyType, HeroReplaceCtrl& chooser) {
            armyOption_ = armyType;
            Value asked = Value{
                {"army_option", armyType}, {"id", target_["id"]}, {"type", target_["type"]}, {"position", slot + 1}};
            asked.set("team" + std::to_string(slot + 1), hero["bid"]);
            if (team_.hero(1 - slot).present()) asked.set("team" + std::to_string(2 - slot), team_.text(1 - slot));
            askTeam(serverApi::worldpreview_team, asked, [open = Weak(&chooser)] {
                if (open) open.get()->closeSelf();
            });
        })}));
}

void WorldBZCtrl::askTeam(std::string_view path, const Value& parm, std::function<void()> taken) {
    const int wish = ++wish_;
    setReady(false);
    const auto come = [this, wish, taken = std::move(taken)](const Value& data) {
        if (wish != wish_) return;
        setReady(true);
        team_.preview(data);
        refresh();
        if (taken) taken();
    };
    ask(path, parm, come, [this, wish] {
        if (wish == wish_) setReady(true);
    });
}

// Not until those whom he has chosen stand there.
void WorldBZCtrl::setReady(bool on) {
    for (qvButton* button : {quick_, confirm_}) button->setUsable(on);
}

void WorldBZCtrl::clear(int slot) {
    if (setsOut()) return;
    ++wish_;
    setReady(true);
    team_.clear(slot);
    refresh();
}

void WorldBZCtrl::quickOrClear() {
    if (!team_.empty()) {
        for (int slot = 0; slot < MarchTeam::kSlots; ++slot) clear(slot);
        return;
    }
    Value parm = Value{{"id", target_["id"]}, {"type", target_["type"]}};
    for (const char* field : {"mass_qid", "mass_type"})
        if (target_[field].present()) parm.set(field, target_[field]);
    askTeam(serverApi::worldteam_choose_auto, parm);
}

// Soldiers ----------------------------------------------------------------------------------------------------------

void WorldBZCtrl::addSoldiers(Node& content) {
    auto* panel = place(
        content, qvdisplay::createScale9Back2(kSoldiers), {2 * kGap + kHero.w, kBottom + kSoldiers.h}, kByTopLeft);
    soldiersTitle_ = place(*panel, qvdisplay::newLabel2("", 20, yellowColor2), {kSoldiers.w / 2, kSoldiers.h - 22});
    soldiers_ = panel->add<List>(
        Size{kSoldiers.w - 12, kSoldiers.h - 50},
        Rows{
            .height = kRow,
            .fill = [this](Node& cell, std::size_t row) { fillSoldier(cell, row); },
            .stripes = Stripes::SecondRow});
    soldiers_->setPosition({6, 6});
}

void WorldBZCtrl::fillSoldier(Node& cell, std::size_t row) {
    const Value soldier = team_.soldiers(chosen_)[row];
    const int able = team_.able(chosen_, soldier);
    auto* face =
        place<FaceButton>(cell, {44, kRow / 2}, kByMiddle, soldier, FaceOptions{.noTips = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    face->setScale(0.8f);
    place(
        cell, qvdisplay::createNicknameLabel(soldier["sort"].integer(), soldier["name"], 18), {92, kRow - 22}, kByLeft);
    showCount(cell, soldier);
    auto* picker = place<CountPicker>(
        cell, {88, 34}, kByLeft,
        CountPickerOptions{
            .maxNum = able,
            .minNum = 0,
            .defaultNum = team_.count(chosen_, soldier),
            .changed = [this, row, &cell](int count) { changeCount(cell, row, count); },
            .boxNode = soldiers_});
    fit(*picker, cell.size().w - 100);
    picker->setName(kPicker);
}

// "选择数量 40/60(80)": of those whom the other general leaves him, and of all.
void WorldBZCtrl::showCount(Node& cell, const Value& soldier) {
    constexpr float kRoom = 180;  // beside his name
    if (Node* old = cell.child(kCount)) old->remove();
    const int able = team_.able(chosen_, soldier), all = soldier["num_total"].integer();
    std::string count = std::to_string(team_.count(chosen_, soldier)) + "/" + std::to_string(able);
    if (all != able) count += "(" + std::to_string(all) + ")";
    auto line = std::make_unique<Node>();
    line->setName(kCount);
    addBeside(*line, qvdisplay::newLabel2(I18N("选择数量"), 16, darkColor));
    addBeside(*line, qvdisplay::newLabel2(count, 16), 6);
    fit(*place(cell, std::move(line), {cell.size().w - 14, kRow - 22}, kByRight), kRoom);
}

void WorldBZCtrl::changeCount(Node& cell, std::size_t row, int count) {
    const Value soldier = team_.soldiers(chosen_)[row];
    if (count == team_.count(chosen_, soldier)) return;
    auto* picker = static_cast<CountPicker*>(cell.child(kPicker));
    if (setsOut()) return picker->setCount(team_.count(chosen_, soldier));
    const int kept = team_.setCount(chosen_, soldier, count);
    showCount(cell, soldier);
    if (kept != count) {
        picker->setCount(kept);
        gqvAlertManager().createAlertView1(I18N("选择士兵数量已达上限，英雄统帅越高，可携带士兵数越多"));
    }
    refreshInfo();
}

// The whole army ------------------------------------------------------------------------------------------------------

void WorldBZCtrl::addInfo(Node& content) {
    auto* panel = place(
        content, qvdisplay::createScale9Back2(kInfo), {3 * kGap + kHero.w + kSoldiers.w, kBottom + kSoldiers.h},
        kByTopLeft);
    rows_ = {
        {"军团战力", [this] { return amount(team_.attack()); }}, {"军团兵力", [this] { return amount(team_.led()); }}};
    if (type() == QUEUE_TYPE_HELP || isMass(type())) {
        rows_.push_back({"可派遣数量", [this] { return mostSoldiers().text("0"); }, "home/ico_ld_2.png"});
    } else {
        rows_.push_back({"行军速度", [this] { return amount(team_.speed()); }});
        if (type() != QUEUE_TYPE_ATK_NPC && type() != QUEUE_TYPE_ATK_PLAYER)
            rows_.push_back({"载重", [this] { return amount(team_.load()); }});
        if (type() == QUEUE_TYPE_COLLECT)
            rows_.push_back(
                {"资源", [this] { return amount(target_["source"]["num"].num()); },
                 "home/ico_money_" + target_["source"]["type"].text() + ".png"});
    }
    float y = kInfo.h - 26;
    for (InfoRow& row : rows_) {
        const Node* title = place(*panel, qvdisplay::newLabel2(I18N(row.title), 18, yellowColor2), {18, y}, kByLeft);
        if (!row.picture.empty()) {
            auto* sign = place<Sprite>(*panel, {18 + title->size().w + 22, y}, kByMiddle, row.picture);
            sign->setScale(28 / std::max(1.0f, sign->size().h));
        }
        row.label = place(*panel, qvdisplay::newLabel2("", 18), {kInfo.w - 18, y}, kByRight);
        y -= 30;
    }
    clock_ = place<Sprite>(*panel, {30, y - 4}, kByMiddle, "home/icon_time.png");
    time_ = place(*panel, qvdisplay::newLabel2("", 20, greenColor), {kInfo.w - 18, y - 4}, kByRight);
    skills_ = panel->add<Node>();
}

Value WorldBZCtrl::mostSoldiers() const {
    const Value helping = target_["help_army_num_real"];
    return helping.present() ? helping : target_["mass_army_num_real"];
}

std::string WorldBZCtrl::marchTime() const {
    if (const Value gathers = entryWith(target_["mass_time"], "id", massTime_); gathers.present())
        return qvdisplay::formatTime(gathers["time"].num(), qvdisplay::Hours::Always);
    const SIdx home{USER_DATA["world_loc"].integer()}, there{target_["id"].integer()};
    if (home.v <= 0 || there.v <= 0) return {};
    return qvdisplay::formatTime(team_.seconds(worldSys::get().map, home, there), qvdisplay::Hours::Always);
}

void WorldBZCtrl::refresh() {
    soldiers_->show(team_.soldiers(chosen_).size());
    for (int slot = 0; slot < MarchTeam::kSlots; ++slot)
        cells_[static_cast<std::size_t>(slot)].frame->setVisible(slot == chosen_);
    quick_->setButtonText(I18N(team_.empty() ? "快速选择" : "全部清除"));
    showSkills();
    refreshInfo();
}

void WorldBZCtrl::refreshInfo() {
    for (int slot = 0; slot < MarchTeam::kSlots; ++slot) refreshHero(slot);
    for (const InfoRow& row : rows_) row.label->setText(row.value());
    const Value most = mostSoldiers();
    rows_[1].label->setTextColour(most.present() && team_.led() > most.num() ? redColor : WhiteColor);
    time_->setText(marchTime());
    clock_->setVisible(!time_->text().empty());
}

void WorldBZCtrl::showSkills() {
    skills_->removeChildren();
    float y = 92;
    for (int slot = 0; slot < MarchTeam::kSlots; ++slot, y -= 84) {
        const Value hero = team_.hero(slot);
        if (!hero.present()) continue;
        Node* strip = skills_->add<Node>();
        strip->setSize({kInfo.w, 72});
        strip->setPosition({0, y});
        addSkillFaces(*strip, hero, 72);
    }
}

void WorldBZCtrl::addButtons(Node& content) {
    const float y = 46, right = 3 * kGap + kHero.w + kSoldiers.w + kInfo.w / 2;
    quick_ = content.add<qvButton>(
        Vec2{2 * kGap + kHero.w + kSoldiers.w / 2, y},
        ButtonOptions{.look = Look::Go, .clickCallback = [this] { quickOrClear(); }});
    confirm_ = content.add<qvButton>(
        Vec2{right, y},
        ButtonOptions{.text = I18N(verb(type())), .offset = {13, 0}, .clickCallback = [this] { send(); }});
    const char* sign = type() == QUEUE_TYPE_COLLECT ? "home/ico_c.png" : "home/ico_f.png";
    place<Sprite>(*confirm_, {22, confirm_->size().h / 2 + 2}, kByMiddle, sign)->setScale(0.75f);
    if (!target_["need_ap2"].present()) return;
    const std::string cost = I18N("行动力消耗") + " [img=30*30]world/ico_xd_0.png[/img] [color=#00FF00]" +
                             target_["need_ap2"].text() + "[/color]";
    place(content, qvdisplay::newRichText({260, 0}, cost, {.size = 18}), {kGap + kHero.w / 2, y});
}

void WorldBZCtrl::send() {
    Value parm = Value::record();
    for (const std::string& field : target_.keys())
        if (const Value value = target_[field]; !value.isRecord() && !value.isList()) parm.set(field, value);
    for (int slot = 0; slot < MarchTeam::kSlots; ++slot) parm.set("team" + std::to_string(slot + 1), team_.text(slot));
    parm.set("mass_time", massTime_);
    const auto sentOff = [this](const Value& reply) {
        if (type() == QUEUE_TYPE_ATK_NPC || type() == QUEUE_TYPE_ATK_PLAYER)
            gqvSoundManager().playEffect(qvSoundManager::kEFFECT_ATTACK);
        const bool trots = type() == QUEUE_TYPE_COLLECT || type() == QUEUE_TYPE_SUPPORT;
        const auto sent = sent_;
        closeSelf();
        const Action hooves = call([] { gqvSoundManager().playEffect(qvSoundManager::kEFFECT_HORSE); });
        if (BaseCtrl* below = gqvLayerManager().topLayer(); trots && below) below->run(seq(hooves, wait(0.4), hooves));
        if (sent) sent(reply);
    };
    sendRequest(serverApi::world_build_team, parm, sentOff, {}, {.oneAtATime = true});
}

}  // namespace qv
