#include "app/controller/guild/join/UnionCreate.h"

#include "app/controller/guild/GuildParts.h"
#include "app/controller/guild/join/CreateGuildView.h"
#include "app/controller/guild/join/FindGuildView.h"
#include "constant/I18N.h"
#include "constant/serverApi/guild.h"

namespace qv {

namespace {

constexpr int kFind = 1, kCreate = 2;

}  // namespace

UnionCreate::UnionCreate(const Value& options) : TabPopup("UnionCreate") {
    followIntoGuild(*this);
    const bool creates = options["jump_type"].is(kCreate);
    window_ = setTabs(
        {I18N("加 入"), I18N("创 建")},
        {.title = creates ? I18N("创建公会") : I18N("加入公会"), .tabs = {.defaultTag = creates ? kCreate : kFind}});
}

void UnionCreate::topCallback() { enterIfMember(*this); }

void UnionCreate::onTab(int tab, bool first) {
    if (view_) view_->remove();
    view_ = nullptr;
    if (tab == kFind) {
        window_.updateTitle(I18N("加入公会"));
        view_ = window_.content->add<FindGuildView>(window_.content->size());
        return;
    }
    const auto show = [this](const Value& panel) {
        window_.updateTitle(I18N("创建公会"));
        view_ = window_.content->add<CreateGuildView>(window_.content->size(), panel["need_money"]);
    };
    ask(serverApi::guild_create_guild_panel, {}, show, [this, first] {
        if (first) closeSelf();  // he may not found one yet, and has come for nothing else
    });
}

}  // namespace qv
