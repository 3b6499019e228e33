#include "app/controller/guild/join/FindGuildView.h"

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/pop/UnionDetailPop.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/qvLayerManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/UnionLogo.h"
#include "kit/list/List.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kRow = 86, kTop = 40;

}  // namespace

FindGuildView::FindGuildView(Size size) {
    setSize(size);
    const float line = size.h - kTop;
    place(*this, qvdisplay::newLabel2(I18N("公会名称或简称"), fontSize20, darkColor), {30, line}, kByLeft);
    field_ = addField(*this, {370, line}, {340, 50}, {.hint = I18N("请点击输入")});
    add<qvButton>(
        Vec2{size.w - 100, line}, ButtonOptions{.text = I18N("查 找"), .clickCallback = [this] { search(); }});
    const Size board{size.w - 30, size.h - 2 * kTop - 10};
    Node* back = place(*this, qvdisplay::createScale9Back2(board), {size.w / 2, 15}, kByBottom);
    list_ = back->add<List>(
        Size{board.w - 10, board.h - 10},
        Rows{
            .height = kRow,
            .fill = [this](Node& cell, std::size_t row) { fill(cell, row); },
            .tapped =
                [this](std::size_t row) {
                    gqvLayerManager().push(std::make_unique<UnionDetailPop>(
                        guilds_.items().at(row), [view = Weak(this)](const Value& reply) {
                            if (view) view.get()->changed(reply["data"]["info"]);
                        }));
                },
            .lastShown = [this] { nextPage(); },
            .stripes = Stripes::SecondRow});
    list_->setPosition({5, 5});
    nobody_ = place(*back, qvdisplay::newLabel2("", fontSize24), {board.w / 2, board.h / 2});
    restart({});
}

void FindGuildView::search() {
    if (field_->text().empty()) return gqvAlertManager().createAlertView1(I18N("请输入查找公会的名称"));
    restart(field_->text());
}

void FindGuildView::restart(std::string name) {
    name_ = std::move(name);
    guilds_.restart();
    list_->show(0);
    nobody_->setText("");
    request(1);
}

void FindGuildView::nextPage() {
    if (const int page = guilds_.nextPage()) request(page);
}

void FindGuildView::request(int page) {
    Value parm = Value::record();
    if (page > 1) parm.set("p", page);
    if (!name_.empty()) parm.set("name", name_);
    const auto answered = [this, ticket = guilds_.ticket()](const Value& data) {
        if (!guilds_.accept(ticket, Value{{"list", data["list"]}, {"page_num", data["page_total"]}})) return;
        list_->refresh(guilds_.items().size());
        nobody_->setText(data["msg"].text());
    };
    ask(*this, name_.empty() ? serverApi::guild_guild_list : serverApi::guild_find_guild, parm, answered,
        [this, ticket = guilds_.ticket()] {
            guilds_.failed(ticket);
            list_->tellLastAgain();
        });
}

void FindGuildView::fill(Node& cell, std::size_t row) {
    const Value guild = guilds_.items().at(row);
    const float y = cell.size().h / 2;
    place<UnionLogo>(cell, {56, y}, kByMiddle, guild["face"]["flag"], guild["face"]["logo"])->setScale(0.78f);
    place(cell, guildNameLabel(guild["fmt_name"], 220), {110, y}, kByLeft);
    constexpr float kRoom = 95;
    const auto value = [&](float x, const char* picture, const std::string& text) {
        place<Sprite>(cell, {x, y}, kByMiddle, picture)->setScale(0.8f);
        fit(*place(cell, qvdisplay::newLabel2(text, fontSize18), {x + 22, y}, kByLeft), kRoom);
    };
    value(355, "home/ico_ghr.png", guild["num"].text("0") + "/" + guild["total_num"].text("0"));
    value(485, "home/ico_ghz.png", qvdisplay::stringFormatUnit(guild["t_atk"]));
    addButton(cell, guild);
}

void FindGuildView::addButton(Node& cell, const Value& guild) {
    const Vec2 at{cell.size().w - 75, cell.size().h / 2};
    const auto button = [&](const char* text, Look look, const char* way) {
        cell.add<qvButton>(
            at, ButtonOptions{.look = look, .text = I18N(text), .boxNode = list_, .clickCallback = [this, guild, way] {
                                  enter(way, guild);
                              }});
    };
    switch (guild["btn"].integer()) {
        case kMayApply:
            return button("申 请", Look::Main, serverApi::guild_apply_guild.data());
        case kMayJoin:
            return button("加 入", Look::Go, serverApi::guild_join_guild.data());
        case kApplied:
            place(cell, qvdisplay::newLabel2(I18N("已申请"), fontSize20, yellowColor), at);
            break;
        default:
            break;
    }
}

void FindGuildView::enter(const char* way, const Value& guild) {
    act(*this, way, Value{{"gid", guild["gid"]}}, [this](const Value& data) { changed(data["info"]); });
}

void FindGuildView::changed(const Value& info) {
    if (!info["btn"].is(kMayApply) && !info["btn"].is(kApplied)) return;
    for (Value guild : guilds_.items().rows())
        if (guild["gid"].sameText(info["gid"])) guild.set("btn", info["btn"]);
    list_->refresh();
}

}  // namespace qv
