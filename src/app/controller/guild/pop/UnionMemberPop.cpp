#include "app/controller/guild/pop/UnionMemberPop.h"

#include "app/controller/guild/GuildParts.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/parts/ServerButtons.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{480, 400}, kCard{450, 140}, kActions{450, 220};
constexpr int kAnswersScreen = 2, kWritesLetter = 3;  // `type` of actions that open something

}  // namespace

UnionMemberPop::UnionMemberPop(const Value& member, const Value& actions, std::function<void(const Value&)> changed)
    : PopCtrl("UnionPop", {.size = kWindow}), member_(member), changed_(std::move(changed)) {
    Node& content = *setBackGroundType(2, {}).content;
    addMember(content);
    addActions(*place(content, qvdisplay::createScale9Back2(kActions), {kWindow.w / 2, 15}, kByBottom), actions);
}

void UnionMemberPop::addMember(Node& content) {
    Node* card = place(content, qvdisplay::createScale9Back2(kCard), {kWindow.w / 2, kWindow.h - 15}, kByTop);
    place<FaceButton>(*card, {75, kCard.h / 2}, kByMiddle, member_, FaceOptions{.noTips = true});
    constexpr float kTexts = 145;
    constexpr float kRoom = kCard.w - kTexts - 15;
    fit(*place(*card, personName(member_, fontSize22), {kTexts, 104}, kByLeft), kRoom);
    fit(*place(*card, qvdisplay::newLabel2(member_["grade_name"], fontSize18, darkColor), {kTexts, 70}, kByLeft),
        kRoom);
    place<Sprite>(*card, {kTexts, 34}, kByLeft, "home/ico_zhan.png")->setScale(0.65f);
    place(*card, qvdisplay::newLabel2(member_["t_atk"], fontSize18), {180, 34}, kByLeft);
}

void UnionMemberPop::addActions(Node& box, const Value& actions) {
    const Value offered = member_["button"];
    if (offered["msg"].present()) {
        place(box, qvdisplay::newLabel2(offered["msg"], fontSize20), {kActions.w / 2, kActions.h / 2});
        return;
    }
    constexpr float kColumn = 200, kLine = 62;
    int number = 0;
    for (const Value& id : offered.rows()) {
        const Value action = actions[id.text()];
        const Vec2 at{
            kActions.w / 2 + (number % 2 == 0 ? -kColumn : kColumn) / 2,
            kActions.h - 48 - kLine * static_cast<float>(number / 2)};
        box.add<qvButton>(
            at, ButtonOptions{
                    .look = lookOf(action["icon"]), .text = action["name"].text(), .clickCallback = [this, action] {
                        press(action);
                    }});
        ++number;
    }
}

void UnionMemberPop::press(const Value& action) {
    if (action["action"].is(1) && action["type"].is(kWritesLetter)) {
        pushScreen("SendEmail", Value{{"type", 2}, {"data", member_}});
        return;
    }
    if (!action["url"].present()) return;
    Value parm = parmOf(action);
    parm.merge({{"to_uid", member_["uid"]}, {"gid", member_["gid"]}});
    if (action["action"].is(1) && action["type"].is(kAnswersScreen)) {
        askToShow(*this, action["url"].text(), parm, [](const Value& data) { pushScreen("SendResCtrl", data); });
    } else if (action["action"].is(0)) {
        // The list below shows it, also when this card has been closed meanwhile.
        sendForGood(action["url"].text(), parm, [self = Weak(this), changed = changed_](const Value& reply) {
            if (!reply["data"]["list"].present()) return;
            if (self) self.get()->closeSelf();
            changed(reply["data"]);
        });
    }
}

}  // namespace qv
