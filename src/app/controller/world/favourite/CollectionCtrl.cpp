#include "app/controller/world/favourite/CollectionCtrl.h"

#include "app/navigation/Screens.h"
#include "app/world/PlaceParts.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/room.h"
#include "constant/serverApi/world.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

CollectionCtrl::CollectionCtrl(Callback<const Value&> visit) : TabPopup("CollectionCtrl") {
    const Window window = setTabs({I18N("全部"), I18N("标记"), I18N("朋友"), I18N("敌人")}, {.title = I18N("收 藏")});
    const Size room{window.content->size().w - 20, window.content->size().h - 20};
    auto* frame = place(*window.content, qvdisplay::createScale9Back2(room), {10, 10}, kByBottomLeft);
    message_ =
        place(*frame, qvdisplay::newLabel2("", gameSys::fontSize22, gameSys::yellowColor), {room.w / 2, room.h / 2});
    list_ = frame->add<List>(
        Size{room.w - 10, room.h - 10},
        Rows{
            .height = LikeCell::kHeight,
            .fill =
                [this](Node& cell, std::size_t row) { cell.add<LikeCell>(cell.size().w, likeList_.at(row), actions_); },
            .stripes = Stripes::FirstRow});
    list_->setPosition({5, 5});
    actions_ = {
        .forget = [this](const Value& place) { forget(place); },
        .edit =
            [this](const Value& place) {
                const Value parm{{"id", place["id"]}};
                askToShow(
                    *this, serverApi::world_show_fav, parm, [](const Value& data) { pushScreen("LikeView", data); });
            },
        .share =
            [this](const Value& place) {
                const Value parm{{"share_type", kSharesPlace}, {"loc_id", place["id"]}, {"name", place["name"]}};
                act(serverApi::room_do_share, parm);
            },
        .visit =
            [this, visit](const Value& place) {
                if (!visit) return;
                closeSelf();
                visit(place);
            },
        .boxNode = list_};
}

void CollectionCtrl::onTab(int tab, bool) { onRequest(tab - 1); }

void CollectionCtrl::onRequest(int kind) {
    const auto show = [this](const Value& data) {
        likeList_ = data["list"];
        message_->setText(likeList_.size() == 0 ? data["info"].text() : "");
        list_->show(likeList_.size());
    };
    show({});
    ask(serverApi::world_fav, Value{{"type", kind}}, show);
}

void CollectionCtrl::forget(const Value& place) {
    const Value fid = place["fid"];
    act(serverApi::world_delfav, Value{{"id", fid}}, [this, fid](const Value&) {
        for (std::size_t i = likeList_.size(); i > 0; --i)
            if (likeList_.at(i - 1)["fid"].sameText(fid)) likeList_.eraseAt(i - 1);
        list_->refresh(likeList_.size());
    });
}

}  // namespace qv
