#include "app/controller/lord/RenameCtrl.h"

#include "app/parts/TextField.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/login.h"
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{500, 505}, kName{460, 150}, kCost{460, 220};

Value nameCard() { return Value{{"type", faceKind::kItem}, {"sort", 4}, {"ico", 10030}}; }

}  // namespace

RenameCtrl::RenameCtrl() : PopCtrl("RenameCtrl", {.size = kWindow}) {
    Node* content = setBackGroundType(1, {}).content;
    ask(serverApi::bag_rename_panl, {}, [this, content](const Value& data) { createView(*content, data); });
}

void RenameCtrl::createView(Node& content, const Value& cost) {
    addName(*place(content, qvdisplay::createScale9Back2(kName), {kWindow.w / 2, kWindow.h - 24}, kByTop));
    addCost(*place(content, qvdisplay::createScale9Back2(kCost), {kWindow.w / 2, kWindow.h - 184}, kByTop), cost);
    name_->sentBy(content.add<qvButton>(
        Vec2{kWindow.w / 2, 50}, ButtonOptions{.text = I18N("修 改"), .clickCallback = [this] { rename(); }}));
}

void RenameCtrl::addName(Node& section) {
    place(
        section, qvdisplay::newLabel2(I18N("修改名字"), gameSys::fontSize22, gameSys::yellowColor),
        {kName.w / 2, kName.h - 32});
    name_ = section.add<TextField>(
        Vec2{kName.w / 2 - 24, 56}, fieldLook(Size{320, 56}),
        TextFieldOptions{.hint = I18N("请输入要修改的名字"), .maxlength = gameSys::kLongestName});
    name_->setText(USER_DATA["nickname"].text());
    section.add<qvButton>(
        Vec2{kName.w / 2 + 174, 56},
        ButtonOptions{.normalPath = "register/btn_random.png", .quick = true, .clickCallback = [this] {
                          ask(serverApi::randname, {}, [this, before = name_->text()](const Value& data) {
                              if (name_->text() == before) name_->setText(data["nickname"].text());
                          });
                      }});
}

void RenameCtrl::addCost(Node& section, const Value& cost) {
    const auto text = [&](const std::string& words, Vec2 at, Vec2 point) {
        return place(section, qvdisplay::newLabel2(words, gameSys::fontSize20, gameSys::darkColor), at, point);
    };
    text(I18N("所需消耗"), {kCost.w / 2, kCost.h - 30}, kByMiddle);
    place(section, std::make_unique<FaceButton>(nameCard(), FaceOptions{.noTips = true}), {kCost.w / 2, kCost.h - 100});
    const auto* owned = text(I18N("已拥有"), {kCost.w / 2 + 8, 52}, kByRight);
    cards_ = place(section, qvdisplay::newLabel2("", gameSys::fontSize20), owned->position() + Vec2{8, 0}, kByLeft);
    price_ = place(
        section,
        createMoneyText(moneySys::kGems, cost["need_money"], {.fontSize = gameSys::fontSize20, .iconScale = 0.5f}),
        {kCost.w / 2, 22});
    showCards(cost["item_num"]);
}

void RenameCtrl::rename() {
    act(serverApi::bag_rename, Value{{"name", name_->text()}},
        [this](const Value& data) { showCards(data["item_num"]); });
}

void RenameCtrl::showCards(const Value& number) {
    cards_->setText(number.text("0"));
    price_->setVisible(number.num() == 0);
}

}  // namespace qv
