#include "app/jumps.h"

#include "app/constant/I18N.h"
#include "app/constant/gameSys.h"
#include "app/constant/serverApi.h"
#include "app/guide/TaskEngine.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"

namespace qv {

using namespace gameSys;

namespace {

void enterGuild(const Value& data, std::function<void()> then = {}) {
    const bool isGuild = data["fmt_name"].present() || data["id"].num() > 0;
    gqvSceneManager().replaceSceneWithName("UnionScene", isGuild ? Value{{"data", data}} : Value(),
                                           {.delayCallback = std::move(then)});
}

void showGuildScience() {
    const bool inGuild = gqvSceneManager().getCureSceneName() == "UnionScene";
    if (inGuild && gqvLayerManager().popByName("UnionScience")) return;
    const auto open = [] {
        gqvHttpRequestManager().send(0, serverApi::guild_guild_science_panel, {},
                                     [](const Value& reply) { pushScreen("UnionScience", reply["data"]); });
    };
    inGuild ? open() : enterGuild({}, open);
}

}  // namespace

void registerJumps() {
    onJump(kJump_Action_81, showGuildScience);
    onJump(kJump_Action_83, [](const Value& parm) { pushScreen("UnionWarDetail", parm); });
    onJump(kJump_Action_106, [](const Value&, const JumpOptions& options) { enterGuild(options.data); });
    onJump(kJump_Action_207, [] { pushScreen("UnionWar"); });
    for (const int task :
         {kJump_Action_500, kJump_Action_600, kJump_Action_601, kJump_Action_602, kJump_Action_700, kJump_Action_800})
        onJump(task, [](const Value& parm) { TaskEngine::get().exeTask(parm); });
}

}  // namespace qv
