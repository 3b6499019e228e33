#include "app/controller/guild/member/UnionJoin.h"

#include "app/controller/guild/GuildParts.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{800, 500};
constexpr float kLine = kWindow.h - 40;

}  // namespace

UnionJoin::UnionJoin() : PopCtrl("UnionJoin", {.size = kWindow}) {
    Node& content = *setBackGroundType(2, {.title = I18N("公会邀请")}).content;
    place(content, qvdisplay::newLabel2(I18N("玩家名字"), fontSize20, darkColor), {40, kLine}, kByLeft);
    field_ = addField(content, {330, kLine}, {360, 50}, {.hint = I18N("请点击输入")});
    field_->sentBy(content.add<qvButton>(
        Vec2{kWindow.w - 110, kLine},
        ButtonOptions{.text = I18N("查 找"), .clickCallback = [this] { restart(true); }}));
    const auto fill = [this](Node& cell, std::size_t row) {
        for (int column = 0; column < 2; ++column) {
            const Value lord = lords_.items().at(2 * row + static_cast<std::size_t>(column));
            if (!lord.present()) return;
            const auto invite = [this, uid = lord["uid"]] {
                act(serverApi::guild_guild_invite_check, Value{{"uid", uid}});
            };
            addPerson(cell, column, lord, *list_, {.tapped = invite});
        }
    };
    const auto goOn = [this] {
        if (const int page = lords_.nextPage()) request(page);
    };
    list_ = content.add<List>(
        Size{kWindow.w - 20, kWindow.h - 90}, Rows{.height = kPersonTile.h + 8, .fill = fill, .lastShown = goOn});
    list_->setPosition({10, 10});
    words_ = place(content, qvdisplay::newLabel2("", fontSize24), {kWindow.w / 2, kWindow.h / 2 - 30});
    restart(false);
}

void UnionJoin::restart(bool byName) {
    byName_ = byName;
    name_ = field_->text();
    lords_.restart();
    list_->show(0);
    request(1);
}

void UnionJoin::request(int page) {
    Value parm = Value{{"p", page}};
    if (byName_) parm.set("name", name_);
    ask(
        byName_ ? serverApi::guild_find_user : serverApi::guild_guild_invite, parm,
        [this, ticket = lords_.ticket()](const Value& data) {
            if (lords_.accept(ticket, data)) show(data);
        },
        [this, ticket = lords_.ticket()] {
            lords_.failed(ticket);
            list_->tellLastAgain();
        });
}

void UnionJoin::show(const Value& data) {
    words_->setText(data["msg"].text());
    if (data["list"].size() > 0) list_->tellLastAgain();  // a short page may bring no new row
    list_->refresh((lords_.items().size() + 1) / 2);
}

}  // namespace qv
