#include "app/controller/forge/ForgePanel.h"

#include <algorithm>

#include "app/economy/qvGlobalManager.h"
#include "app/player/PlayerTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/shop.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/CountPicker.h"
#include "kit/Fit.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/Veil.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{550, 530}, kMaterials{515, 213}, kCount{518, 100};
constexpr float kMiddle = kWindow.w / 2, kRow = 45;
constexpr float kName = 62, kNeed = 215, kMark = 380, kWay = 455;  // columns, from the left

bool isResource(const Value& condition) { return condition["type"].is(faceKind::kProp); }
int mostOf(const Value& recipe) { return std::max(1, recipe["card_info"]["num"].integer()); }

}  // namespace

ForgePanel::ForgePanel(const Value& recipe, std::function<void(int count)> forge)
    : cid_(recipe["card_info"]["cid"]), seconds_(recipe["build_time"].num()) {
    const Size view = Stage::get().view();
    setSize(view);
    addVeil(*this);
    const Window window = createWindow1(*this, kWindow, {.callback = [this] { remove(); }});
    window.window->setAnchor({0.5f, 0.5f});
    window.window->setPosition({view.w / 2, view.h / 2});
    const Value piece = recipe["card_info"];
    addPiece(*window.content, piece);
    addMaterials(*window.content, recipe["condition"]);
    addCount(*window.content, mostOf(recipe));
    forge_ = window.content->add<qvButton>(
        Vec2{kMiddle, 38}, ButtonOptions{
                               .normalPath = "home/btn_bz_1.png",
                               .text = I18N("锻 造"),
                               .clickCallback = [this, forge = std::move(forge)] { forge(count_); }});
    const auto goodsChanged = [this](const Value&) {
        for (Material& need : needs_)
            if (need.isResource && USER_DATA["r_money" + need.cid.text()].present())
                need.own = gqvGlobalManager().getResValueByCid(need.cid);
        show(count_);
    };
    scope().on(eventSys::NAME_USERDATA, goodsChanged);
    scope().on(eventSys::NAME_USERRESDATA, goodsChanged);
    scope().on(eventSys::KEY_SHOPBUY_EVENT, [this](const Value& purchase) {
        for (Material& need : needs_)
            if (!need.isResource && need.cid.sameText(purchase["info"]["cid"])) need.own = purchase["mynum"].num();
        show(count_);
    });
}

void ForgePanel::askAnew() {
    ask(*this, serverApi::building_equip_forge_info, Value{{"cid", cid_}}, [this](const Value& recipe) {
        for (const Value& condition : recipe["condition"].rows())
            for (Material& need : needs_)
                if (need.cid.sameText(condition["cid"]) && need.isResource == isResource(condition))
                    need.own = condition["own_num"].num();
        picker_->reset(mostOf(recipe), 1, count_);
        show(picker_->count());
    });
}

void ForgePanel::addPiece(Node& window, const Value& piece) {
    constexpr float kFace = 94, kTexts = 140, kTop = kWindow.h - 30;
    auto face = std::make_unique<FaceButton>(piece);
    face->setNumVisibleMethod(false);
    face->setLevelVisibleMethod(false);
    place(window, std::move(face), {30, kWindow.h - 22 - kFace / 2}, kByLeft);
    auto name = qvdisplay::createNicknameLabel(piece["sort"].integer(), piece["name"], fontSize22);
    fit(*place(window, std::move(name), {kTexts, kTop - 6}, kByLeft), kWindow.w - kTexts - 50);
    const Value lines = piece["base"];
    const std::size_t below = lines.size() > 4 ? 3 : 2;  // each other; further ones stand beside them
    const auto columns = static_cast<float>((lines.size() + below - 1) / below);
    const float step = below == 2 ? 30 : 22,
                width = std::min(190.f, (kWindow.w - kTexts - 20) / std::max(columns, 1.f));
    for (std::size_t i = 0; i < lines.size(); ++i) {
        auto line = std::make_unique<Node>();
        const Node* title =
            place(*line, qvdisplay::newLabel2(lines.at(i)["title"], fontSize18, darkColor), {0, 12}, kByLeft);
        const float value = std::max(90.f, title->size().w + 12);
        const Node* content =
            place(*line, qvdisplay::newLabel2(lines.at(i)["content"], fontSize18), {value, 12}, kByLeft);
        line->setSize({value + content->size().w, 24});
        fit(*line, width - 8);
        place(
            window, std::move(line),
            {kTexts + width * static_cast<float>(i / below), kTop - 40 - step * static_cast<float>(i % below)},
            kByLeft);
    }
}

// Materials ---------------------------------------------------------------------------------------------------------

void ForgePanel::addMaterials(Node& window, const Value& conditions) {
    constexpr float kHead = 34;
    materials_ = place(window, qvdisplay::createScale9Back2(kMaterials), {kMiddle, 290});
    place(*materials_, qvdisplay::newLabel2(I18N("类别"), fontSize18, darkColor), {kName, kMaterials.h - 19}, kByLeft);
    place(*materials_, qvdisplay::newLabel2(I18N("条件"), fontSize18, darkColor), {kNeed, kMaterials.h - 19}, kByLeft);
    const Size view{kMaterials.w - 10, kMaterials.h - kHead - 6};
    const auto rows = static_cast<float>(conditions.size());
    auto* scroll = place<ScrollView>(*materials_, {5, 6}, kByBottomLeft, view);
    scroll->setInnerSize({view.w, kRow * rows}, true);
    for (std::size_t i = 0; i < conditions.size(); ++i) {
        auto* row = place<Node>(scroll->inner(), {0, kRow * (rows - static_cast<float>(i) - 1)}, kByBottomLeft);
        row->setSize({view.w, kRow});
        if (i % 2 == 0) place(*row, qvdisplay::createStripe(row->size()), {view.w / 2, kRow / 2});
        addMaterial(*row, conditions.at(i), *scroll);
    }
}

void ForgePanel::addMaterial(Node& row, const Value& condition, Node& view) {
    const float y = kRow / 2;
    auto face = std::make_unique<FaceButton>(condition, FaceOptions{.noLevel = true, .boxNode = &view});
    face->setNumVisibleMethod(false);
    face->setScale(0.4f);
    place(row, std::move(face), {30, y});
    fit(*place(row, qvdisplay::newLabel2(condition["name"], fontSize18), {kName - 5, y}, kByLeft), kNeed - kName - 8);
    Material need{
        .cid = condition["cid"],
        .isResource = isResource(condition),
        .own = condition["own_num"].num(),
        .cost = condition["cost_num"].num()};
    need.stock = place<StockLine>(row, {kNeed - 5, y}, kByLeft, kMark - 20 - kNeed);
    if (!condition["btn_invis"].is(1)) {
        need.mark = place<Sprite>(row, {kMark, y}, kByMiddle, "home/checked.png");
        need.mark->setScale(0.5f);
        const auto getMore = [this, condition] {
            askToShow(
                *this, serverApi::shop_click_add_guide_source,
                Value{{"type", condition["type"]}, {"cid", condition["cid"]}});
        };
        need.way = row.add<qvButton>(
            Vec2{kWay, y}, ButtonOptions{
                               .normalPath = "home/btn_info_jia.png",
                               .scale = 0.8f,
                               .swallowTouches = false,
                               .boxNode = &view,
                               .clickCallback = getMore});
    }
    needs_.push_back(need);
}

// How many ----------------------------------------------------------------------------------------------------------

void ForgePanel::addCount(Node& window, int most) {
    constexpr float kLine = kCount.h - 26;
    Node* panel = place(window, qvdisplay::createScale9Back2(kCount), {kMiddle, 125});
    const Node* title =
        place(*panel, qvdisplay::newLabel2(I18N("选择锻造数量"), fontSize18, darkColor), {16, kLine}, kByLeft);
    number_ = place(*panel, qvdisplay::newLabel2("1", fontSize20), {26 + title->size().w, kLine}, kByLeft);
    time_ = place(*panel, qvdisplay::newLabel2("", fontSize18), {kCount.w - 108, kLine}, kByLeft);
    auto* clock = place<Sprite>(*panel, {kCount.w - 126, kLine}, kByMiddle, "home/icon_time.png");
    clock->setScale(26 / clock->size().h);
    place(*panel, qvdisplay::newLabel2(I18N("锻造花费时间"), fontSize18, darkColor), {kCount.w - 146, kLine}, kByRight);
    picker_ = place<CountPicker>(
        *panel, {kCount.w / 2, 32}, kByMiddle,
        CountPickerOptions{.maxNum = most, .changed = [this](int count) { show(count); }});
}

void ForgePanel::show(int count) {
    count_ = count;
    number_->setText(std::to_string(count));
    time_->setText(qvdisplay::formatTime(seconds_ * count));
    for (const Material& need : needs_) {
        const double wanted = need.cost * count;
        const bool enough = need.own >= wanted;
        need.stock->show(numberText(need.own), wanted, enough);
        if (!need.mark) continue;
        need.mark->setPicture(enough ? "home/checked.png" : "home/failed.png");
        need.way->setVisible(!enough);
    }
}

}  // namespace qv
