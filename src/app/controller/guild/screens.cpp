#include "app/controller/guild/screens.h"

#include "app/controller/guild/UnionCtrl.h"
#include "app/controller/guild/UnionInfo.h"
#include "app/controller/guild/boss/UnionBossCtrl.h"
#include "app/controller/guild/boss/UnionBossPopCtrl.h"
#include "app/controller/guild/box/UnionBoxCtrl.h"
#include "app/controller/guild/box/UnionBoxSpeedCtrl.h"
#include "app/controller/guild/join/UnionCreate.h"
#include "app/controller/guild/join/UnionList.h"
#include "app/controller/guild/member/UnionJoin.h"
#include "app/controller/guild/member/UnionMember.h"
#include "app/controller/guild/member/UnionMemberAudit.h"
#include "app/controller/guild/pop/UnionDetailPop.h"
#include "app/controller/guild/science/UnionDonateList.h"
#include "app/controller/guild/science/UnionScience.h"
#include "app/controller/guild/settings/UnionLevelChmodList.h"
#include "app/controller/guild/shop/UnionMall.h"
#include "app/controller/guild/war/UnionWar.h"
#include "app/controller/guild/war/UnionWarDetail.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/PageScene.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"

namespace qv {

using namespace gameSys;

namespace {

void enterGuild(const Value& data, std::function<void()> then = {}) {
    const bool isGuild = data["fmt_name"].present() || data["id"].num() > 0;
    gqvSceneManager().replaceSceneWithName(
        "UnionScene", isGuild ? Value{{"data", data}} : Value(), {.delayCallback = std::move(then)});
}

void showScience() {
    const bool inGuild = gqvSceneManager().getCureSceneName() == "UnionScene";
    if (inGuild && gqvLayerManager().popByName("UnionScience")) return;
    const auto open = [] {  // who comes from the shop opens that anew, with his honour
        if (auto* page = dynamic_cast<UnionCtrl*>(gqvLayerManager().popByName("UnionCtrl"))) page->openScience();
    };
    inGuild ? open() : enterGuild({}, open);
}

void registerJumps() {
    onJump(kJump_Action_81, showScience);
    onJump(kJump_Action_83, [](const Value& parm) { pushScreen("UnionWarDetail", parm); });
    onJump(kJump_Action_106, [](const Value&, const JumpOptions& options) { enterGuild(options.data); });
    onJump(kJump_Action_207, [] { pushScreen("UnionWar"); });
}

}  // namespace

void registerGuildScreens() {
    // Who is in no guild stays where he is.
    addScene("UnionScene", serverApi::guild_index, [](const Value& reply) -> std::unique_ptr<QVScene> {
        if (reply["data"]["id"].num() <= 0) return nullptr;
        return std::make_unique<PageScene>("UnionScene", "UnionCtrl", reply["data"]);
    });
    addScreen("UnionCtrl", [](const Value& guild) { return std::make_unique<UnionCtrl>(guild); });
    addScreen("UnionList", [](const Value&) { return std::make_unique<UnionList>(); });
    addScreen("UnionCreate", [](const Value& options) { return std::make_unique<UnionCreate>(options); });
    // Its other forms hand back what was chosen, so their openers make them.
    addScreen("UnionPop", [](const Value& record) -> std::unique_ptr<BaseCtrl> {
        if (record["type"].text() != "AddUnion") return nullptr;
        return std::make_unique<UnionDetailPop>(record["data"], [](const Value&) {});
    });
    addScreen("UnionInfo", [](const Value&) { return std::make_unique<UnionInfo>(); });
    addScreen("UnionMember", [](const Value& members) { return std::make_unique<UnionMember>(members); });
    addScreen("UnionMemberAudit", [](const Value&) { return std::make_unique<UnionMemberAudit>(); });
    addScreen("UnionJoin", [](const Value&) { return std::make_unique<UnionJoin>(); });
    addScreen("UnionScience", [](const Value& panel) { return std::make_unique<UnionScience>(panel); });
    addScreen("UnionDonateList", [](const Value&) { return std::make_unique<UnionDonateList>(); });
    addScreen("UnionMall", [](const Value&) { return std::make_unique<UnionMall>(); });
    addScreen("UnionBoxCtrl", [](const Value&) { return std::make_unique<UnionBoxCtrl>(); });
    addScreen("UnionBoxSpeedCtrl", [](const Value& panel) { return std::make_unique<UnionBoxSpeedCtrl>(panel); });
    addScreen("UnionBossPopCtrl", [](const Value& info) { return std::make_unique<UnionBossPopCtrl>(info); });
    addScreen("UnionBossCtrl", [](const Value& record) { return std::make_unique<UnionBossCtrl>(record); });
    addScreen("UnionWar", [](const Value& fromGuild) { return std::make_unique<UnionWar>(fromGuild.is(1)); });
    addScreen("UnionWarDetail", [](const Value& rally) {
        return std::make_unique<UnionWarDetail>(
            rally["queue_id"], [](const Value&) {}, false);
    });
    addScreen("UnionLevelChmodList", [](const Value& table) { return std::make_unique<UnionLevelChmodList>(table); });
    registerJumps();
}

}  // namespace qv
