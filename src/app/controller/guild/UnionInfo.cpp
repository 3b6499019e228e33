#include "app/controller/guild/UnionInfo.h"

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/WordsBox.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/others.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/UnionLogo.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{800, 480}, kFacts{310, 235}, kWords{420, 165};
constexpr int kMayNotice = 11, kMaySlogan = 7;

}  // namespace

UnionInfo::UnionInfo() : PopCtrl("UnionInfo", {.size = kWindow}) {
    window_ = setBackGroundType(2, {.title = I18N("公会信息"), .callback = [this] { close(); }});
    window_.window->add<qvButton>(
        Vec2{36, window_.window->size().h - 22},
        ButtonOptions{.normalPath = "home/btn_info.png", .clickCallback = [](qvButton& button) {
                          showWords(
                              button,
                              {I18N("*提升实力最可靠的方式就是建筑一个强大的公会"),
                               I18N("*通过公会捐献可以提升公会经验值"), I18N("*等级越高,可招募的成员数上限越大")});
                      }});
    ask(serverApi::guildinfo, {}, [this](const Value& data) { createView(data); });
}

void UnionInfo::createView(const Value& guild) {
    rights_ = guild["show_cont"];
    addFacts(*window_.content, guild);
    place<Sprite>(*window_.content, {346, kWindow.h / 2}, kByMiddle, "home/line_2.png")->setRotation(90);
    info1_ = addWords(
        *window_.content, kWindow.h - 14, "公会宣言", guild["guild_notice"], kMayNotice, "点击输入,不能超过150个字符");
    info2_ = addWords(
        *window_.content, kWindow.h - 246, "内部口号", guild["guild_slogan"], kMaySlogan,
        "点击输入,仅公会内部成员可见,不能超过150个字符");
}

void UnionInfo::addFacts(Node& content, const Value& guild) {
    constexpr float kMiddle = 15 + kFacts.w / 2;
    const Value emblem = guild["guild_ico"];
    place<UnionLogo>(content, {kMiddle, 392}, kByMiddle, emblem["flag"], emblem["logo"])->setScale(1.5f);
    place(content, qvdisplay::newLabel2(I18N("公会等级"), fontSize18, darkColor), {20, 290}, kByLeft);
    Node* badge = place<Sprite>(content, {118, 290}, kByMiddle, "world/lv_bg.png");
    place(*badge, qvdisplay::newLabel2(guild["guild_level"], fontSize18), {badge->size().w / 2, badge->size().h / 2});
    auto* bar = place<Progress>(
        content, {142, 290}, kByLeft, "home/load_num_2.png", "home/load_num_3.png",
        percent(guild["exp"].num(), guild["max_exp"].num()));
    bar->setScale(180 / bar->size().w, 1);
    place(
        content, qvdisplay::newLabel2(guild["exp"].text("0") + "/" + guild["max_exp"].text("0"), fontSize16),
        {232, 290});

    Node* facts = place(content, qvdisplay::createScale9Back2(kFacts), {kMiddle, 15}, kByBottom);
    float y = kFacts.h - 30;
    const auto fact = [&](const char* title, const std::string& text) {
        place(*facts, qvdisplay::newLabel2(I18N(title), fontSize20, darkColor), {28, y}, kByLeft);
        place(*facts, guildNameLabel(text, kFacts.w - 120), {110, y}, kByLeft);
        y -= 43;
    };
    fact("公会", guild["guild_name"].text());
    fact("简称", guild["guild_sname"].text());
    fact("会长", guild["owner_name"].text());
    fact("成员", guild["members"].text());
    fact("实力", guild["t_atk"].text());
}

WordsBox* UnionInfo::addWords(
    Node& content, float top, const char* title, const Value& text, int right, const char* hint) {
    constexpr float kX = kWindow.w - 15 - kWords.w / 2;
    place(content, qvdisplay::newLabel2(I18N(title), fontSize22, darkColor), {kX, top - 18});
    const auto changed = [this, before = text.text()](const std::string& typed) {
        if (typed != before) infoUpdate_ = true;
    };
    return place<WordsBox>(
        content, {kX, top - 40}, kByTop, kWords, text.text(),
        WordsBoxOptions{.editable = hasRight(rights_, right), .hint = I18N(hint), .changed = changed});
}

void UnionInfo::close() {
    if (!infoUpdate_) return closeSelf();
    std::string type;
    for (const Value& right : rights_.rows())
        if (right.is(kMayNotice) || right.is(kMaySlogan)) type += (type.empty() ? "" : "|") + right.text();
    const auto done = [this](const auto&...) { closeSelf(); };
    act(serverApi::guild_update_guild, Value{{"type", type}, {"notice", info1_->text()}, {"kouhao", info2_->text()}},
        done, done);
}

}  // namespace qv
