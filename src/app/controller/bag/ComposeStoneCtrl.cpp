#include "app/controller/bag/ComposeStoneCtrl.h"

#include "app/player/qvCacheManager.h"
#include "constant/I18N.h"
#include "constant/cacheSys.h"
#include "constant/serverApi/others.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace cacheSys;

namespace {

constexpr Size kContent{800, 500}, kKinds{150, 465}, kGems{550, 465};
constexpr std::size_t kInRow = 4;
constexpr float kFirst = 62, kBetween = 142;  // middles of the gems
enum Button { kNone, kCanCompose, kLacks };   // `btn_status`

}  // namespace

ComposeStoneCtrl::ComposeStoneCtrl(std::function<void()> composed)
    : PopCtrl("ComposeStoneCtrl", {.size = kContent}), composed_(std::move(composed)) {}

void ComposeStoneCtrl::onQVEnter() {
    const Window window = setBackGroundType(2, {.title = I18N("宝石融合")});
    Node& content = *window.content;
    constexpr Vec2 kInset{4, 3};
    const auto panel = [&](Size size, float left) {
        place(content, qvdisplay::createScale9Back2(size), {left, kContent.h - 16}, kByTopLeft);
        return Vec2{left + kInset.x, kContent.h - 16 - kInset.y};
    };
    kindList_ = place<List>(
        content, panel(kKinds, 40), kByTopLeft, Size{kKinds.w - 2 * kInset.x, kKinds.h - 2 * kInset.y},
        Rows{.height = 65, .fill = [this](Node& cell, std::size_t row) { addKind(cell, row); }});
    gemList_ = place<List>(
        content, panel(kGems, 210), kByTopLeft, Size{kGems.w - 2 * kInset.x, kGems.h - 2 * kInset.y},
        Rows{.height = 170, .fill = [this](Node& cell, std::size_t row) { addGems(cell, row); }});
    info_ = place<Node>(*this, {size().w / 2, 30}, kByMiddle);
    const auto kept = qvCacheManager::readDataWithVersion(KEY_CARD_STONE_VERSION, KEY_CARD_STONE_TEXT);
    ask(serverApi::stone, Value{{"cli_ver", kept.version}}, [this, kept](const Value& data) {
        if (data["ser_ver"].present() && data["list"].present())
            qvCacheManager::saveDataWithVersion(
                Value{{"ser_ver", data["ser_ver"]}, {"list", data["list"]}}, KEY_CARD_STONE_VERSION,
                KEY_CARD_STONE_TEXT);
        kinds_ = data["list"].present() ? data["list"] : kept.data["list"];
        accept(data);
    });
}

void ComposeStoneCtrl::popCallback() {
    if (hasComposed_ && composed_) composed_();
}

void ComposeStoneCtrl::accept(const Value& data) {
    owned_ = data["my_stone"];
    info_->removeChildren();
    if (data["info"].present())
        place(
            *info_, qvdisplay::onBand(qvdisplay::newLabel2(data["info"], gameSys::fontSize18, gameSys::redColor)), {});
    refresh();
}

void ComposeStoneCtrl::refresh() {
    kindList_->refresh(kinds_.size());
    gemList_->refresh((gems().size() + kInRow - 1) / kInRow);
}

void ComposeStoneCtrl::addKind(Node& cell, std::size_t row) {
    const Value kind = kinds_.at(row);
    int ready = 0;
    for (const Value& gem : kind["right"].rows()) ready += owned(gem)["btn_status"].is(kCanCompose) ? 1 : 0;
    auto* button = cell.add<qvButton>(
        Vec2{cell.size().w / 2, cell.size().h / 2},
        ButtonOptions{
            .normalPath = row == chosen_ ? "home/btn_bbl_1.png" : "home/btn_bbl_0.png",
            .text = kind["info"].text(),
            .fontsize = gameSys::fontSize18,
            .swallowTouches = false,
            .boxNode = kindList_,
            .clickCallback = [this, row] {
                chosen_ = row;
                kindList_->refresh();
                gemList_->show((gems().size() + kInRow - 1) / kInRow);
            }});
    button->setTouchEnabled(row != chosen_);
    button->showRedDot(ready, {.offset = {-10, -8}, .scale = 0.75f});
}

void ComposeStoneCtrl::addGems(Node& cell, std::size_t row) {
    const Value gems = this->gems();
    for (std::size_t i = 0; i < kInRow && row * kInRow + i < gems.size(); ++i)
        addGem(cell, gems.at(row * kInRow + i), kFirst + kBetween * static_cast<float>(i));
}

void ComposeStoneCtrl::addGem(Node& cell, const Value& gem, float x) {
    const Value own = owned(gem), state = own["btn_status"];
    Value shown = gem.copy();
    shown.set("num", own["num"].num());
    auto face = std::make_unique<FaceButton>(shown, FaceOptions{.boxNode = gemList_});
    face->setNumMethod(own["num"].num());
    place(cell, std::move(face), {x, cell.size().h - 49});
    fit(*place(
            cell, qvdisplay::createNicknameLabel(gem["sort"].integer(), gem["name"], gameSys::fontSize16),
            {x, cell.size().h - 107}),
        kBetween - 20);
    if (!state.is(kCanCompose) && !state.is(kLacks)) return;
    cell.add<qvButton>(
        Vec2{x, 20}, ButtonOptions{
                         .look = state.is(kCanCompose) ? Look::Go : Look::Main,
                         .scale = 0.85f,
                         .text = I18N("合 成"),
                         .fontsize = gameSys::fontSize24,
                         .swallowTouches = false,
                         .boxNode = gemList_,
                         .clickCallback = [this, gem] { compose(gem); }});
}

void ComposeStoneCtrl::compose(const Value& gem) {
    hasComposed_ = true;
    const auto composed = [this](const Value& data) {
        if (!data["my_stone"].present()) return;
        owned_ = data["my_stone"];
        refresh();
    };
    act(serverApi::stone_combin, Value{{"cid", gem["cid"]}}, composed, {}, {.oneAtATime = true});
}

}  // namespace qv
