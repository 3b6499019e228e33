#include "app/controller/guild/science/UnionDonateList.h"

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{740, 490}, kBoard{710, 430};
constexpr float kRow = 50, kRank = 90, kName = 240, kHonour = 590;

}  // namespace

UnionDonateList::UnionDonateList() : TabPopup("UnionDonateList", {.size = kWindow}) {
    Node& content = *setTabs({I18N("今 天"), I18N("本 周"), I18N("历 史")}, {.title = I18N("捐献排名")}).content;
    Node* board = place(content, qvdisplay::createScale9Back2(kBoard), {kWindow.w / 2, kWindow.h - 12}, kByTop);
    const auto head = [&](float x, const char* text) {
        place(*board, qvdisplay::newLabel2(I18N(text), fontSize20, darkColor), {x, kBoard.h - 24});
    };
    head(kRank, "排名");
    head(kName + 50, "名称");
    head(kHonour, "荣誉");
    const auto fill = [this](Node& cell, std::size_t row) {
        const Value member = members_.at(row);
        const float y = kRow / 2;
        place(cell, qvdisplay::newLabel2(std::to_string(row + 1), fontSize20), {kRank, y});
        place<FaceButton>(cell, {kName, y}, kByMiddle, member["face"], FaceOptions{.boxNode = list_})->setScale(0.5f);
        fit(*place(
                cell, qvdisplay::createNicknameLabel(member["face"]["sort"].integer(), member["name"], fontSize20),
                {kName + 34, y}, kByLeft),
            kHonour - kName - 80);
        fit(*place(cell, qvdisplay::newLabel2(member["hornor"], fontSize20), {kHonour, y}),
            2 * (kBoard.w - kHonour) - 20);
    };
    list_ = board->add<List>(
        Size{kBoard.w - 8, kBoard.h - 52}, Rows{.height = kRow, .fill = fill, .stripes = Stripes::SecondRow});
    list_->setPosition({4, 5});
    msg_ = place(*board, qvdisplay::newLabel2("", fontSize24), {kBoard.w / 2, kBoard.h / 2});
    place(
        content,
        qvdisplay::newLabel2(
            I18N("*捐献排名奖励，每周天晚11点发放。根据结算时所在排名，给予相对应奖励。"), fontSize16, yellowColor2),
        {kWindow.w / 2, 26});
}

void UnionDonateList::onTab(int tab, bool) {
    members_ = {};
    list_->show(0);
    ask(serverApi::guild_scince_donate_rank, Value{{"type", tab - 1}}, [this](const Value& data) {
        members_ = data["list"];
        list_->show(members_.size());
        msg_->setText(data["msg"].text());
    });
}

}  // namespace qv
