#include "app/controller/welcome/RoleView.h"

#include "app/message/qvAlertManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/TextField.h"
#include "app/player/PlayerTables.h"
#include "app/sdk/UmengManager.h"
#include "app/server/Signature.h"
#include "constant/I18N.h"
#include "constant/serverApi/login.h"
#include "kit/Pictures.h"
#include "kit/Windows.h"
#include "kit/text/Labels.h"
#include "native/Device.h"

namespace qv {
namespace {

constexpr std::size_t kPortraits = 4;
constexpr float kAbovePortraits = kPortraits + 1;  // their figures reach down to the foot of the page
constexpr float kApart = 258, kFoot = 48;
constexpr Colour kAside{100, 100, 100};

}  // namespace

RoleView::RoleView(BaseCtrl& page, int race, const Value& portraits, std::size_t chosen) : page_(page), race_(race) {
    const Size view = page.size();
    setSize(view);
    onTouch({.began = [](const Touch&) { return true; }});
    add(qvdisplay::createFullScreenBitmapByName("register/choose_p.png"));
    addPortraits(portraits);
    chose(chosen);

    addPageTitle(*this, I18N("角色创建"));
    add<qvButton>(
        Vec2{view.w - 50, view.h - 45},
        ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = [this] { remove(); }});
    addName();
    auto* enter = add<qvButton>(
        Vec2{view.w - 150, kFoot},
        ButtonOptions{
            .normalPath = "home/btn_bz_1.png", .text = I18N("进入游戏"), .clickCallback = [this] { createRole(); }});
    enter->setZ(kAbovePortraits);
    name_->sentBy(enter);
    askForName();
}

void RoleView::addPortraits(const Value& ids) {
    for (std::size_t i = 0; i < kPortraits; ++i) {
        const Value id = ids.at(i);
        auto* portrait = add<qvButton>(
            Vec2{size().w / 2 + kApart * (static_cast<float>(i) - (kPortraits - 1) / 2.0f), size().h / 2},
            ButtonOptions{
                .normalPath = "register/lz_" + id.text() + ".png", .isScale = false, .touchBeginCallback = [this, i] {
                    chose(i);
                }});
        portrait->setIgnoreOpacityEnable(true);
        portrait->setData(id);
        portraits_.push_back(portrait);
    }
}

void RoleView::chose(std::size_t chosen) {
    for (std::size_t i = 0; i < portraits_.size(); ++i) {
        portraits_[i]->setColor3b(i == chosen ? kWhite : kAside);
        portraits_[i]->setZ(i == chosen ? kPortraits : static_cast<float>(i));
    }
    selRole_ = portraits_[chosen]->getData();
}

void RoleView::addName() {
    name_ = add<TextField>(
        Vec2{size().w / 2, kFoot}, ButtonOptions{.normalPath = "home/bg_zk.png", .scale = 0.5f},
        TextFieldOptions{.hint = I18N("点击输入名称")});
    add<qvButton>(
        name_->position() + Vec2{name_->size().w / 2, 0},
        ButtonOptions{
            .normalPath = "register/btn_random.png", .quick = true, .clickCallback = [this] { askForName(); }});
    for (Node* node : {static_cast<Node*>(name_), children().back().get()}) node->setZ(kAbovePortraits);
}

// It never replaces what the player has typed meanwhile.
void RoleView::askForName() {
    ask(*this, serverApi::randname, {}, [this, before = name_->text()](const Value& data) {
        if (name_->text() == before) name_->setText(data["nickname"].text());
    });
}

void RoleView::createRole() {
    if (name_->untouched()) return gqvAlertManager().createAlertView1(I18N("请输入角色名"));
    const Value puid = USER_DATA["sdkUserInfo"]["id"];
    page_.act(
        serverApi::createrole,
        Value{
            {"faction", race_},
            {"race", race_},
            {"nickname", name_->text()},
            {"cid", selRole_.text()},
            {"puid", puid},
            {"udid", device::getOpenUDID()},
            {"sc", qvfunction::getScWithPuid(puid.text())}},
        [](const Value&) {
            if (USER_DATA["v_level"].present()) UmengManager::setUserLevelId(USER_DATA["v_level"]);
            gqvSceneManager().replaceSceneWithName("HomeScene", 1);
        },
        {}, {.oneAtATime = true});
}

}  // namespace qv
