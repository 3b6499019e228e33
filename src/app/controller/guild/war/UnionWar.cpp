#include "app/controller/guild/war/UnionWar.h"

#include "app/controller/guild/war/UnionWarDetail.h"
#include "app/controller/guild/war/WarInfoCell.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/AppSocket.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/world.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{860, 500};

}  // namespace

UnionWar::UnionWar(bool fromGuild) : PopCtrl("UnionWar", {.size = kWindow}) {
    const Window window = setBackGroundType(2, {.title = I18N("战斗信息")});
    if (!fromGuild)
        window.window->add<qvButton>(
            Vec2{110, window.window->size().h - 24},
            ButtonOptions{
                .look = Look::Quiet, .text = I18N("进入公会"), .fontsize = gameSys::fontSize20, .clickCallback = [] {
                    gqvSceneManager().replaceSceneWithName("UnionScene");
                }});
    list_ = window.content->add<List>(
        Size{kWindow.w - 24, kWindow.h - 20},
        Rows{
            .fill = [this](Node& cell, std::size_t row) { fill(cell, row); },
            .heightOf = [this](std::size_t row) { return WarInfoCell::heightOf(wars_.at(row)); }});
    list_->setPosition({12, 10});
    info_ = place(*window.content, qvdisplay::newLabel2("", gameSys::fontSize24), {kWindow.w / 2, kWindow.h / 2});
    scope().on(eventSys::PROPSLIST_USED, [this](const Value&) { requestData(); });
    onPush(serverApi::PK_PushWorldMassNotify, [this](const Value& notice) {
        if (notice["data"]["war_list"].is(1)) requestData();
    });
    AppSocket::get().send(serverApi::PK_ClientGuildMassIn);
    everySecond(*window.content, [this] {
        if (steps_.count()) requestData();
    });
    requestData();
}

void UnionWar::freeMemory() {
    PopCtrl::freeMemory();
    AppSocket::get().send(serverApi::PK_ClientGuildMassOut);
}

void UnionWar::requestData() {
    ask(serverApi::world_war_list, {}, [this](const Value& data) { upDateTableView(data); });
}

void UnionWar::upDateTableView(const Value& data) {
    wars_ = data["list"].present() ? data["list"] : Value::list();
    steps_.take(wars_);
    if (wars_.size() > 0 || data["info"].present()) info_->setText(data["info"].text());
    list_->refresh(wars_.size());
}

void UnionWar::fill(Node& cell, std::size_t row) {
    cell.add<WarInfoCell>(
        cell.size().w, wars_.at(row),
        WarInfoActions{
            .details = [this](const Value& war) { openDetail(war); },
            .act = [this](const Value& war) { press(war); },
            .boxNode = list_});
}

void UnionWar::openDetail(const Value& record) {
    const auto ended = [screen = Weak(this)](const Value& rally) {
        if (screen) screen.get()->remove(rally);
    };
    gqvLayerManager().push(std::make_unique<UnionWarDetail>(record["queue_id"], ended, true));
}

void UnionWar::press(const Value& record) {
    const Value action = record["btn"];
    if (!action["action"].is(1) || !action["url"].present()) return;
    askToShow(*this, action["url"].text(), action["parm"], [](const Value& data) { pushScreen("WorldBZCtrl", data); });
}

void UnionWar::remove(const Value& rally) {
    for (std::size_t i = wars_.size(); i > 0; --i)
        if (wars_.at(i - 1)["queue_id"].num() == rally.num()) wars_.eraseAt(i - 1);
    if (wars_.size() == 0) info_->setText(I18N("目前没有战斗!"));
    list_->refresh(wars_.size());
}

}  // namespace qv
