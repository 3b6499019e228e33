#include "app/controller/arena/ArenaRankListCtrl.h"

#include <array>

#include "app/message/qvTipManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/PlayerInfo.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/Column.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

struct Ranking {
    const char *tab, *column, *caption;
    const char* ownIcon;
    float ownScale;
    const char* icon;
    float scale;
    const char* field;
};
constexpr std::array<Ranking, 3> kRankings{{
    {"竞技榜", "积分", "我的积分", "home/icon_50.png", 0.5f, "home/icon_50.png", 0.5f, "rank_score"},
    {"战力榜", "战力", "我的战力", "home/ico_basic_satk.png", 1, "home/ico_zhan.png", 1, "t_atk"},
    {"杀敌榜", "杀敌数", "我的杀敌数", "home/ico_mail_2.png", 1, "home/ico_mail_2.png", 1, "kill_nums"},
}};
const Ranking& ranking(int tab) { return kRankings.at(static_cast<std::size_t>(tab - 1)); }

constexpr Size kBoard{760, 410};
constexpr float kRow = 65, kRank = 60, kFace = 140, kValue = 430, kButtons = 640;

}  // namespace

ArenaRankListCtrl::ArenaRankListCtrl() : TabPopup("ArenaRankListCtrl") {
    const Window window =
        setTabs({I18N(kRankings[0].tab), I18N(kRankings[1].tab), I18N(kRankings[2].tab)}, {.title = I18N("排行榜")});
    window_ = window.window;
    window_->add<qvButton>(
        Vec2{36, window_->size().h - 22},
        ButtonOptions{.normalPath = "home/btn_info.png", .clickCallback = [this] { showRules(); }});
    addList(*window.content);
    addOwn(*window.content);
}

void ArenaRankListCtrl::addList(Node& content) {
    const Size size = content.size();
    Node* board = place(content, qvdisplay::createScale9Back2(kBoard), {size.w / 2, size.h - 15}, kByTop);
    const float line = kBoard.h - kRow / 2;
    const auto heading = [&](const std::string& text, float x) {
        return place(*board, qvdisplay::newLabel2(text, fontSize20, darkColor), {x, line});
    };
    heading(I18N("排名"), kRank);
    heading(I18N("玩家名称"), 270);
    column_ = heading("", kValue + 40);
    list_ = board->add<List>(
        Size{kBoard.w - 10, kBoard.h - kRow - 5},
        Rows{
            .height = kRow,
            .fill = [this](Node& cell, std::size_t row) { fill(cell, players_.at(row)); },
            .stripes = Stripes::FirstRow});
    list_->setPosition({5, 5});
}

void ArenaRankListCtrl::addOwn(Node& content) {
    constexpr float kLine = 36;
    constexpr Size kBox{265, 40};
    auto* face = place<FaceButton>(content, {70, kLine}, kByMiddle, USER_DATA["face"], FaceOptions{.noTips = true});
    face->setScale(0.6f);
    const auto box = [&](float left) {
        return place(content, qvdisplay::createScale9Back2(kBox), {left, kLine}, kByLeft);
    };
    const auto label = [&](Node& parent, const std::string& text, Colour colour, float x, Vec2 by) {
        return place(parent, qvdisplay::newLabel2(text, fontSize18, colour), {x, kBox.h / 2}, by);
    };
    Node* first = box(130);
    place<Sprite>(*first, {24, kBox.h / 2}, kByMiddle, "home/icon_77.png")->setScale(0.5f);
    label(*first, I18N("我的排名"), yellowColor, 48, kByLeft);
    rank_ = label(*first, "", whiteColor, kBox.w - 12, kByRight);
    Node* second = box(430);
    icon_ = place<Sprite>(*second, {24, kBox.h / 2}, kByMiddle);
    caption_ = label(*second, "", yellowColor, 48, kByLeft);
    value_ = label(*second, "", whiteColor, kBox.w - 12, kByRight);
}

void ArenaRankListCtrl::onTab(int tab, bool) {
    ask(serverApi::top_rank_list, Value{{"type", tab}}, [this](const Value& data) { show(data); });
}

void ArenaRankListCtrl::show(const Value& data) {
    shown_ = tab();
    const Ranking& kind = ranking(shown_);
    const Value own = data["arena_data"];
    players_ = data["list"];
    rules_ = data["tips"];
    list_->show(players_.size());
    column_->setText(I18N(kind.column));
    caption_->setText(I18N(kind.caption));
    icon_->setPicture(kind.ownIcon);
    icon_->setScale(kind.ownScale);
    rank_->setText(own["my_rank"].text());
    value_->setText(own[kind.field].text());
}

void ArenaRankListCtrl::fill(Node& cell, const Value& player) {
    const Size size = cell.size();
    const float y = size.h / 2;
    const Ranking& kind = ranking(shown_);
    if (player["isme"].is(1))
        place(cell, qvdisplay::scale9BgCustom("home/bg_chose_0.png", {}, {20, 20, 20, 20}, size), {size.w / 2, y});
    const Value number = player["no"];
    if (number.num() <= 3)
        place(cell, qvdisplay::newLabelAtals(number, "home/ranknum_4.png", {40, 54}), {kRank, y});
    else
        place(cell, qvdisplay::newLabel2(number, fontSize24, yellowColor), {kRank, y});
    auto* face =
        place<FaceButton>(cell, {kFace, y}, kByMiddle, player["face"], FaceOptions{.noTips = true, .boxNode = list_});
    face->setScale(0.63f);
    constexpr float kName = kFace + 40, kIcon = 50;
    auto name = qvdisplay::createNicknameLabel(player["face"]["sort"].integer(), player["nickname"], fontSize20);
    fit(*place(cell, std::move(name), {kName, y}, kByLeft), kValue - kIcon - kName);
    place<Sprite>(cell, {kValue, y}, kByRight, kind.icon)->setScale(kind.scale);
    auto value = qvdisplay::newLabelAtals(player[kind.field], "icon/numatk_1.png", {22, 30});
    fit(*place(cell, std::move(value), {kValue + 8, y}, kByLeft), kButtons - 30 - kValue - 8);

    const auto button = [&](float x, const char* picture, std::function<void()> pressed) {
        cell.add<qvButton>(
            Vec2{x, y},
            ButtonOptions{
                .normalPath = picture, .swallowTouches = false, .boxNode = list_, .clickCallback = std::move(pressed)});
    };
    if (shown_ == 1)
        button(kButtons, "home/btn_sx_7.png", [player] {
            pushScreen("ObjTeamLineupCtrl", Value{{"id", player["id"]}, {"uid", player["uid"]}});
        });
    button(kButtons + 65, "home/btn_sx_6.png", [this, player] { showPlayerInfo(*this, player["uid"]); });
}

void ArenaRankListCtrl::showRules() {
    if (rules_.size() == 0) return;
    constexpr float kWidth = 375, kText = 330;
    Column column(kWidth);
    column.skip(10);
    for (const Value& section : rules_.rows()) {
        column.add(
            qvdisplay::newRichText({kText, 0}, section["title"], {.size = fontSize20, .color = yellowColor}),
            AlignX::Middle);
        column.add(qvdisplay::newRichText({kText, 0}, section["txt"], {.size = fontSize18}), AlignX::Middle, 5);
        column.skip(10);
    }
    Node* layer = openTipLayer(kUI_ZORDER_TIPS_66666);
    if (!layer) return;
    auto text = column.finish();
    Node* back = place(
        *layer, qvdisplay::createScale9Back11(text->size()),
        layer->fromScreen(window_->toScreen({60, window_->size().h - 40})), kByTopLeft);
    place(*back, std::move(text), {0, 0}, kByBottomLeft);
}

}  // namespace qv
