#include "app/controller/guild/pop/UnionDetailPop.h"

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/WordsBox.h"
#include "app/navigation/Screens.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/UnionLogo.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{640, 430}, kFacts{400, 200}, kWords{610, 120};

}  // namespace

UnionDetailPop::UnionDetailPop(const Value& guild, std::function<void(const Value&)> changed)
    : PopCtrl("UnionPop", {.size = kWindow}), guild_(guild), changed_(std::move(changed)) {
    Node& content = *setBackGroundType(2, {.title = I18N("公会详情")}).content;
    addFacts(content);
    standing_ = content.add<Node>();
    addStanding();
    const auto button = [&](float x, const char* text, std::function<void()> pressed) {
        content.add<qvButton>(
            Vec2{x, 48},
            ButtonOptions{
                .look = Look::Quiet, .text = I18N(text), .fontsize = fontSize22, .clickCallback = std::move(pressed)});
    };
    button(kWindow.w / 2, "公会成员", [this] { showMembers(); });
    button(kWindow.w / 2 + 190, "联系会长", [this] { pushScreen("SendEmail", Value{{"type", 2}, {"data", guild_}}); });
}

void UnionDetailPop::addFacts(Node& content) {
    const float top = kWindow.h - 15;
    Node* emblem = place(content, qvdisplay::createScale9Back2({200, kFacts.h}), {15, top}, kByTopLeft);
    place<UnionLogo>(*emblem, {100, kFacts.h / 2}, kByMiddle, guild_["face"]["flag"], guild_["face"]["logo"])
        ->setScale(1.5f);
    Node* facts = place(content, qvdisplay::createScale9Back2(kFacts), {kWindow.w - 15, top}, kByTopRight);
    float y = kFacts.h - 32;
    const auto fact = [&](const char* title, const std::string& text) {
        place(*facts, qvdisplay::newLabel2(I18N(title), fontSize20, darkColor), {24, y}, kByLeft);
        place(*facts, guildNameLabel(text, kFacts.w - 140), {130, y}, kByLeft);
        y -= 45;
    };
    fact("公会名称", guild_["fmt_name"].text());
    fact("会长", guild_["owner_name"].text());
    fact("成员", guild_["num"].text("0") + "/" + guild_["total_num"].text("0"));
    fact("实力", qvdisplay::stringFormatUnit(guild_["t_atk"]));

    place<WordsBox>(content, {kWindow.w / 2, top - kFacts.h - 8}, kByTop, kWords, guild_["kouhao"].text());
}

void UnionDetailPop::addStanding() {
    standing_->removeChildren();
    const Vec2 at{kWindow.w / 2 - 190, 48};
    const auto button = [&](const char* text, Look look, std::function<void()> pressed) {
        standing_->add<qvButton>(
            at, ButtonOptions{
                    .look = look, .text = I18N(text), .fontsize = fontSize22, .clickCallback = std::move(pressed)});
    };
    const Value standing = guild_["btn"];
    if (standing.is(kMayApply)) button("立即申请", Look::Main, [this] { apply(); });
    if (standing.is(kMayJoin)) button("加 入", Look::Go, [this] { join(); });
    if (standing.is(kApplied)) place(*standing_, qvdisplay::newLabel2(I18N("已申请"), fontSize22, yellowColor), at);
}

void UnionDetailPop::apply() {
    sendRequest(serverApi::guild_apply_guild, Value{{"gid", guild_["gid"]}}, [this](const Value& reply) {
        guild_ = guild_.copy();
        guild_.set("btn", kApplied);
        addStanding();
        changed_(reply);
    });
}

void UnionDetailPop::join() {
    sendRequest(serverApi::guild_join_guild, Value{{"gid", guild_["gid"]}}, [this](const Value& reply) {
        closeSelf();
        if (changed_) changed_(reply);
    });
}

void UnionDetailPop::showMembers() {
    askToShow(*this, serverApi::guild_member_list, Value{{"gid", guild_["gid"]}}, [](const Value& data) {
        pushScreen("UnionMember", data);
    });
}

}  // namespace qv
