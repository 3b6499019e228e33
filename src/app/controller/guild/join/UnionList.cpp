#include "app/controller/guild/join/UnionList.h"

#include "app/controller/guild/GuildParts.h"
#include "app/navigation/Screens.h"
#include "constant/I18N.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{660, 430}, kBoard{630, 320};

}  // namespace

UnionList::UnionList() : PopCtrl("UnionList", {.size = kWindow}) {
    followIntoGuild(*this);
    Node& content = *setBackGroundType(2, {.title = I18N("加入公会")}).content;
    Node* board = place(content, qvdisplay::createScale9Back2(kBoard), {kWindow.w / 2, kWindow.h - 15}, kByTop);
    const std::string reasons[] = {
        I18N("集结战斗,协同防御,一同创造公会荣誉"), I18N("造访公会商店!换取独特实用的商品"),
        I18N("新增公会活动!取得更多奖励"), I18N("建立公会建筑!铸造归属感"), I18N("鼓励公会捐献,提升全员收益")};
    constexpr float kLine = 58;
    float y = kBoard.h - 44;
    for (const std::string& reason : reasons) {
        place<Sprite>(*board, {60, y}, kByMiddle, "home/ico_ghj.png");
        place(*board, qvdisplay::newLabel2(reason, gameSys::fontSize22), {100, y}, kByLeft);
        y -= kLine;
    }
    addWay(content, kWindow.w / 2 - 150, "创建我的公会", 2);
    Node* join = addWay(content, kWindow.w / 2 + 150, "立即加入公会", 1);
    place<Sprite>(*join, {30, join->size().h / 2 + 2}, kByMiddle, "home/ic_ghq.png")->setScale(0.8f);
}

Node* UnionList::addWay(Node& content, float x, const char* text, int tab) {
    constexpr Size kButton{240, 56};
    return content.add<qvButton>(
        Vec2{x, 48}, ButtonOptions{
                         .look = tab == 1 ? Look::Go : Look::Main,
                         .isScale9 = true,
                         .scale9Size = kButton,
                         .text = I18N(text),
                         .fontsize = gameSys::fontSize22,
                         .offset = {tab == 1 ? 16.0f : 0.0f, 0},
                         .clickCallback = [this, tab] {
                             closeSelf();
                             pushScreen("UnionCreate", Value{{"jump_type", tab}});
                         }});
}

}  // namespace qv
