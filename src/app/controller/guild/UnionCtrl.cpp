#include "app/controller/guild/UnionCtrl.h"

#include "app/controller/guild/GuardianView.h"
#include "app/controller/guild/settings/UnionSet.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/RedDots.h"
#include "app/parts/WayHome.h"
#include "app/player/PlayerTables.h"
#include "base/TextTools.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/face/UnionLogo.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

struct UnionCtrl::Entry {
    const char* picture;
    std::string label;
    std::function<void()> open;
    std::string_view reminder{};
    bool counts = false;  // the reminder shows how many
};

UnionCtrl::UnionCtrl(const Value& guild) : PageCtrl("UnionCtrl"), guild_(guild) {
    add(qvdisplay::createFullScreenBitmapByName("home/ac_a_1.png"));
    addWayHome(*this);
    addHeader();
    addTopRow();
    addBottomRow();
    createGrooveView(guild_["guild_boss_groove"]);
    if (guild_["msg"].present()) gqvAlertManager().createAlert(guild_["msg"]);
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) {  // he has left, was put out, or the guild is no more
        if (USER_DATA["gid"].num() == 0) return gqvSceneManager().replaceSceneWithName("HomeScene"), void();
        if (const Value now = USER_DATA["guild_ico"]; now["fmt_name"].present()) showEmblem(now);  // others change it
    });
}

void UnionCtrl::addHeader() {
    const Size view = Stage::get().view();
    header_ = place<Sprite>(*this, {view.w / 2, view.h - 14}, kByTop, "welcome/serverbarbg.png");
    header_->setScale(0.92f);
    emblem_ = place<UnionLogo>(
        *header_, {14, header_->size().h / 2}, kByMiddle, guild_["ico"]["flag"], guild_["ico"]["logo"]);
    emblem_->setScale(0.85f);
    showName(guild_["fmt_name"].text());
}

void UnionCtrl::showName(const std::string& name) {
    if (name_) name_->remove();
    const Size bar = header_->size();
    const std::string line = "[color=#FFFF00]" + RichText::plain(oneLine(name)) +
                             "[/color][color=#E7C67F] Lv [/color]" + guild_["v_lev"].text();
    name_ = place(*header_, qvdisplay::newRichText({}, line, {.size = fontSize24}), {bar.w / 2 + 20, bar.h / 2});
    fit(*name_, bar.w - 100);
}

void UnionCtrl::addTopRow() {
    const Entry entries[] = {
        {"home/ico_act_120.png", boxName(), [] { pushScreen("UnionBoxCtrl"); }},
        {"home/ico_act_113.png", I18N("公会信息"), [] { pushScreen("UnionInfo"); }, kREDDOT_UNION_SLOGAN},
        {"home/ico_act_114.png", I18N("成 员"), [this] { openMembers(); }},
        {"home/ico_act_115.png", I18N("入会审核"), [] { pushScreen("UnionMemberAudit"); }, kREDDOT_UNION_APPLY},
        {"home/ico_act_117.png", I18N("邮 件"),
         [this] {
             pushScreen("SendEmail", Value{{"type", 1}, {"data", guild_}});
         }},
        {"home/ico_act_118.png", I18N("邀 请"), [] { pushScreen("UnionJoin"); }},
        {"home/ico_act_119.png", I18N("设 置"), [this] { openSettings(); }},
    };
    constexpr float kBetween = 110;
    const Size view = Stage::get().view();
    Vec2 at{view.w / 2 - kBetween * (std::size(entries) - 1) / 2, view.h - 112};
    for (const Entry& entry : entries) {
        Label* caption = addEntry(entry, at, 0.8f);
        if (!box_) box_ = caption;
        at.x += kBetween;
    }
}

std::string UnionCtrl::boxName() const { return I18N("宝箱") + "Lv" + guild_["v_lev"].text("1"); }

void UnionCtrl::addBottomRow() {
    const Entry entries[] = {
        {"home/home_button_14_0.png", I18N("战 争"), [] { pushScreen("UnionWar", 1); }, kREDDOT_UNION_WAR, true},
        {"home/home_button_15_0.png", I18N("科 技"), [this] { openScience(); }},
        {"home/home_button_13_0.png", I18N("挑战Boss"), [this] { openBoss(); }, kREDDOT_UNION_BOSS},
        {"home/home_button_16_0.png", I18N("商 店"), [] { pushScreen("UnionMall"); }},
    };
    constexpr float kBetween = 122, kLast = 68;
    Vec2 at{Stage::get().view().w - kLast - kBetween * (std::size(entries) - 1), 90};
    for (const Entry& entry : entries) {
        addEntry(entry, at, 0.85f);
        at.x += kBetween;
    }
}

Label* UnionCtrl::addEntry(const Entry& entry, Vec2 at, float scale) {
    Node* spot = add<Node>();  // the button itself grows while it is pressed
    spot->setPosition(at);
    spot->setScale(scale);
    auto* button = spot->add<qvButton>(
        Vec2{}, ButtonOptions{
                    .normalPath = entry.picture,
                    .forceTouchRect = Rect{-5, -22, 130, 50},  // the label
                    .clickCallback = entry.open});
    if (!entry.reminder.empty())
        bindRedDots(scope(), {{button, entry.reminder, {.offset = {-12, -12}, .numvis = entry.counts}}});
    return place(*button, qvdisplay::newLabel2(entry.label, fontSize22), {button->size().w / 2, -10});
}

// The guardians' emblems, small on a band beside the chat.
void UnionCtrl::createGrooveView(const Value& grooves) {
    constexpr Size kBand{494, 126};
    constexpr float kBetween = 97, kScale = 0.68f;
    constexpr Vec2 kEmblem{55, 80};  // the first one's middle
    if (grooves_) grooves_->remove();
    grooves_ = place(*this, qvdisplay::createScale9Back2(kBand), {77, 14}, kByBottomLeft);
    Vec2 at = kEmblem;
    for (const Value& groove : grooves.rows()) {
        Node* emblem = place<Node>(*grooves_, at, kByMiddle);
        emblem->setScale(kScale);
        if (groove["show_spc"].is(1))
            place<Sprite>(*emblem, {}, kByMiddle, "")->run(forever(playFrames("animation/UnionCtrl_choose_ani.plist")));
        emblem->add<qvButton>(
            Vec2{}, ButtonOptions{
                        .normalPath = "home/mg_c" + groove["type"].text("1") + ".png",
                        .clickCallback = [this, position = groove["pos"]] { openGuardian(position); }});
        addGuardian(*emblem, {}, groove["type"]);
        at.x += kBetween;
    }
}

void UnionCtrl::openGuardian(const Value& position) {
    askToShow(*this, serverApi::guild_guild_boss_science_pannel, Value{{"pos", position}}, [this](const Value& data) {
        guardian_ = add<GuardianView>(data, [this](const Value& button) { raiseGuardian(button); });
    });
}

void UnionCtrl::raiseGuardian(const Value& button) {
    if (!button["url"].present()) return;
    act(button["url"].text(), button["parm"], [this, raised = guardian_](const Value& data) {
        if (raised) raised.get()->remove();
        if (const Value grooves = data["guild_boss_groove"]; grooves.present()) createGrooveView(grooves);
    });
}

void UnionCtrl::askAnew() {
    if (guardian_) guardian_.get()->remove();
    ask(serverApi::guild_index, {}, [this](const Value& guild) { createGrooveView(guild["guild_boss_groove"]); });
}

void UnionCtrl::openMembers() {
    askToShow(*this, serverApi::guild_member_list, {}, [](const Value& data) { pushScreen("UnionMember", data); });
}

void UnionCtrl::openScience() {
    askToShow(
        *this, serverApi::guild_guild_science_panel, {}, [](const Value& data) { pushScreen("UnionScience", data); });
}

void UnionCtrl::openBoss() {
    askToShow(*this, serverApi::guild_guild_boss_info, {}, [](const Value& boss) {
        if (boss["type"].is(1) || boss["type"].is(2)) pushScreen("UnionBossPopCtrl", boss);
        if (boss["type"].is(3)) pushScreen("UnionBossCtrl", boss);
    });
}

void UnionCtrl::openSettings() {
    gqvLayerManager().push(std::make_unique<UnionSet>(scope().wrap([this](const Value& changed) {
        showEmblem(Value{{"flag", changed["flag"]}, {"logo", changed["logo"]}, {"fmt_name", changed["union_name"]}});
    })));
}

void UnionCtrl::showEmblem(const Value& guild) {
    emblem_->setFlagTexture(guild["flag"]);
    emblem_->setLogoTexture(guild["logo"]);
    for (const char* field : {"fmt_name", "v_lev"})
        if (guild[field].present()) guild_.set(field, guild[field]);
    showName(guild_["fmt_name"].text());
    box_->setText(boxName());
}

}  // namespace qv
