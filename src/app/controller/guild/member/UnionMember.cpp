#include "app/controller/guild/member/UnionMember.h"

#include <algorithm>

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/pop/UnionMemberPop.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "base/TextTools.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{800, 500};
constexpr float kTitleRow = 70, kMemberRow = 130;

}  // namespace

UnionMember::UnionMember(const Value& members)
    : PopCtrl("UnionMember", {.size = kWindow}), data_(members), open_(members["list"].size(), false) {
    const Window window = setBackGroundType(2, {.title = I18N("公会成员")});
    window.window->add<qvButton>(
        Vec2{36, window.window->size().h - 22},
        ButtonOptions{.normalPath = "home/btn_info.png", .clickCallback = [this] {
                          askToShow(*this, serverApi::guild_get_guild_authority_table, {}, [](const Value& data) {
                              pushScreen("UnionLevelChmodList", data);
                          });
                      }});
    list_ = window.content->add<List>(
        Size{kWindow.w - 20, kWindow.h - 20},
        Rows{
            .fill = [this](Node& cell, std::size_t row) { fill(cell, rows_[row]); },
            .tapped = [this](std::size_t row) { tapped(row); },
            .heightOf = [this](std::size_t row) { return rows_[row].kind == Kind::Pair ? kMemberRow : kTitleRow; }});
    list_->setPosition({10, 10});
    if (!open_.empty()) open_[0] = true;
    reloadData(false);
}

void UnionMember::reloadData(bool keep) {
    rows_.clear();
    for (std::size_t group = 0; group < data_["list"].size(); ++group) {
        rows_.push_back({Kind::Title, group});
        if (!open_[group]) continue;
        const std::size_t members = data_["list"].at(group)["list"].size();
        if (members == 0) rows_.push_back({Kind::Nobody, group});
        for (std::size_t first = 0; first < members; first += 2) rows_.push_back({Kind::Pair, group, first});
    }
    keep ? list_->refresh(rows_.size()) : list_->show(rows_.size());
}

void UnionMember::fill(Node& cell, const Row& row) {
    if (row.kind == Kind::Title) return addTitle(cell, row.group);
    if (row.kind == Kind::Nobody) {
        place(
            cell, qvdisplay::newLabel2(I18N("当前等阶无成员"), fontSize20, grayColor),
            {cell.size().w / 2, cell.size().h / 2});
        return;
    }
    addMember(cell, row, 0);
    addMember(cell, row, 1);
}

void UnionMember::addTitle(Node& cell, std::size_t group) {
    const Value rank = data_["list"].at(group);
    const Size size{cell.size().w - 8, kTitleRow - 10};
    const float y = cell.size().h / 2;
    place(cell, qvdisplay::scale9BgCustom("home/gh_tbj_2.png", {}, {20, 20, 18, 18}, size), {cell.size().w / 2, y});
    place<Sprite>(cell, {46, y}, kByMiddle, "home/gh_hy_" + std::to_string(group + 1) + ".png");
    place(cell, qvdisplay::newLabel2(oneLine(rank["title"].text()), fontSize22, darkColor), {90, y}, kByLeft);
    place<Sprite>(cell, {cell.size().w - 160, y}, kByMiddle, "home/ico_ghr.png");
    place(cell, qvdisplay::newLabel2(rank["num"], fontSize20), {cell.size().w - 132, y}, kByLeft);
    place<Sprite>(cell, {cell.size().w - 44, y}, kByMiddle, "home/btn_nextpage.png")
        ->setRotation(open_[group] ? 90 : 0);
}

void UnionMember::addMember(Node& cell, const Row& row, int column) {
    const Value member = data_["list"].at(row.group)["list"].at(row.first + static_cast<std::size_t>(column));
    if (!member.present()) return;
    Node* tile = addPerson(
        cell, column, member, *list_, {.back = "home/shop_back.png", .tapped = [this, member] { openMember(member); }});
    fit(*place(*tile, qvdisplay::newLabel2(member["stat_msg"], fontSize16, yellowColor), {120, 60}, kByLeft),
        kPersonTile.w - 130);
}

void UnionMember::tapped(std::size_t row) {
    const auto [kind, group, first] = rows_[row];
    if (kind != Kind::Title) return;
    open_[group] = !open_[group];
    reloadData(true);
    list_->reveal(row, static_cast<std::size_t>(std::ranges::count(rows_, group, &Row::group)) - 1);
}

void UnionMember::openMember(const Value& member) {
    const auto changed = [screen = Weak(this)](const Value& data) {
        if (!screen) return;
        UnionMember& self = *screen.get();
        self.data_ = data;
        self.open_.resize(data["list"].size(), false);
        self.reloadData(true);
    };
    gqvLayerManager().push(std::make_unique<UnionMemberPop>(member, data_["btn"], changed));
}

}  // namespace qv
