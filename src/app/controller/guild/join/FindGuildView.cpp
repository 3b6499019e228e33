#include "app/controller/guild/join/FindGuildView.h"

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/pop/UnionDetailPop.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/UnionLogo.h"
#include "kit/list/List.h"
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
    field_->sentBy(add<qvButton>(
        Vec2{size.w - 100, line}, ButtonOptions{.text = I18N("查 找"), .clickCallback = [this] { search(); }}));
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
    find({});
}

void FindGuildView::search() {
    if (field_->text().empty()) return gqvAlertManager().createAlertView1(I18N("请输入查找公会的名称"));
    find(field_->text());
}

// Those of before stay until the answer is there.
void FindGuildView::find(const std::string& name) {
    wanted_ = name;
    const auto answered = [this, name](const Value& data) {
        if (name != wanted_) return;
        name_ = name;
        list_->show(0);
        take(guilds_.restart(), data);
    };
    request(name, 1, answered, [this, name] {
        if (name == wanted_) wanted_ = name_;
    });
}

void FindGuildView::nextPage() {
    const int page = guilds_.nextPage();
    if (page == 0) return;
    const int ticket = guilds_.ticket();
    request(
        name_, page, [this, ticket](const Value& data) { take(ticket, data); },
        [this, ticket] {
            guilds_.failed(ticket);
            list_->tellLastAgain();
        });
}

void FindGuildView::request(const std::string& name, int page, Use answered, std::function<void()> failed) {
    Value parm = Value::record();
    if (page > 1) parm.set("p", page);
    if (!name.empty()) parm.set("name", name);
    ask(*this, name.empty() ? serverApi::guild_guild_list : serverApi::guild_find_guild, parm, std::move(answered),
        std::move(failed));
}

void FindGuildView::take(int ticket, const Value& data) {
    if (guilds_.accept(ticket, Value{{"list", data["list"]}, {"page_num", data["page_total"]}}))
        list_->refresh(guilds_.items().size());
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
    value(485, "home/ico_ghz.png", guild["t_atk"].text());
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
