#include "app/manager/Jumps.h"

#include <string>

#include "app/constant/I18N.h"
#include "app/constant/eventSys.h"
#include "app/constant/gameSys.h"
#include "app/constant/serverApi.h"
#include "app/controller/model/BaseCtrl.h"
#include "app/manager/Screens.h"
#include "app/manager/TaskEngine.h"
#include "app/manager/qvAlertManager.h"
#include "app/manager/qvLayerManager.h"
#include "app/manager/qvSceneManager.h"
#include "app/manager/qvTipManager.h"
#include "base/Loop.h"

namespace qv {

namespace {

constexpr int kWorldSize = 1024;  // tiles in a row

// On that scene, at once if the player is there already.
void onScene(std::string_view scene, std::function<void()> then, const Value& argument = {}) {
    if (gqvSceneManager().getCureSceneName() == scene) return then();
    gqvSceneManager().replaceSceneWithName(scene, argument, {.delayCallback = std::move(then)});
}

// On a screen of the stack; what lies above it goes.
void showPage(std::string_view screen, int mode, const Value& parm = {}) {
    if (BaseCtrl* page = gqvLayerManager().popByName(screen)) page->showJumpPage(mode, parm);
}

void showStage(int type, const Value& parm) {
    gqvSceneManager().replaceSceneWithName("StageScene", Value{{"stage_type", type}, {"jumpParm", parm}});
}

// The research map of the right kind, then its pop-up (1) or its queue (2).
void showResearch(int mode, const Value& parm) {
    BaseCtrl* map = gqvLayerManager().popByName("ResearchMapCtrl");
    if (!map || !map->shownKind().sameText(parm["type"])) {
        showPage("ResearchCtrl", parm["type"].integer(), parm);
        map = gqvLayerManager().popByName("ResearchMapCtrl");
    }
    if (map) map->showJumpPage(mode, parm);
}

void showWorldPlace(const Value& parm) {
    const int x = parm["x"].integer(), y = parm["y"].integer();
    if (x < 1 || y < 1 || x > kWorldSize || y > kWorldSize)
        return gqvAlertManager().createAlertView1(I18N("错误坐标,坐标范围[1-%d]", kWorldSize));
    const auto show = [parm] { showPage("WorldCtrl", gameSys::kJump_Action_99, parm); };
    if (gqvSceneManager().getCureSceneName() == "WorldScene") return show();
    const auto enter = [show](const Value& reply) {
        gqvSceneManager().replaceSceneWithName("WorldScene", reply, {.sceneLoading = true, .delayCallback = show});
    };
    gqvHttpRequestManager().send(0, serverApi::world_init_map, Value{{"id", (y - 1) * kWorldSize + x}}, enter);
}

void enterGuild(const Value& data, std::function<void()> then = {}) {
    const auto enter = [then](const Value& guild) {
        gqvSceneManager().replaceSceneWithName("UnionScene", guild, {.delayCallback = then});
    };
    const auto isGuild = [](const Value& guild) { return guild["id"].num() > 0; };
    if (data["fmt_name"].present() || isGuild(data)) return enter(data);
    gqvHttpRequestManager().send(0, serverApi::guild_index, {}, [=](const Value& reply) {
        if (isGuild(reply["data"])) enter(reply["data"]);
    });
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

void jump(const Value& code, const Value& parm, const JumpOptions& options) {
    if (!code.isNumber()) return;
    const bool withQueue = parm["queue_status"].is(1);
    switch (code.integer()) {
        case gameSys::kJump_Action_1:
            pushScreen("ShopCtrl");
            break;
        case gameSys::kJump_Action_10:
            pushScreen("PayCtrl");
            break;
        case gameSys::kJump_Action_19:
            pushScreen("UserCenterCtrl");
            break;
        case gameSys::kJump_Action_20:
            gqvSceneManager().replaceSceneWithName("HomeScene");
            break;
        case gameSys::kJump_Action_40:
            showStage(gameSys::STAGE_TYPE_NORMAL, parm);
            break;
        case gameSys::kJump_Action_41:
            showStage(gameSys::STAGE_TYPE_COPY, parm);
            break;
        case gameSys::kJump_Action_63:
            gqvSceneManager().replaceSceneWithName("SplitRebornScene");
            break;
        case gameSys::kJump_Action_70:
            onScene("HomeScene", [] { showPage("HeroFunctionCtrl", 5); });
            break;
        case gameSys::kJump_Action_71:
            Loop::get().events.dispatch(eventSys::QUALITY_EVENT, Value{{"data", options.data}});
            break;
        case gameSys::kJump_Action_81:
            showGuildScience();
            break;
        case gameSys::kJump_Action_83:
            pushScreen("UnionWarDetail", parm);
            break;
        case gameSys::kJump_Action_91:
            onScene(
                "HomeScene", [parm] { showPage("HomeMapCtrl", 1, parm); }, 2);
            break;
        case gameSys::kJump_Action_92:
            onScene("ResearchScene", [parm] { showResearch(1, parm); });
            break;
        case gameSys::kJump_Action_93:
            onScene("RecruitArmyScene", [withQueue] {
                if (withQueue) showPage("RecruitArmyCtrl", 0);
            });
            break;
        case gameSys::kJump_Action_94:
            onScene("HomeScene", [] { showPage("HomeMapCtrl", 2); });
            break;
        case gameSys::kJump_Action_95:
            onScene("ResearchScene", [parm, withQueue] {
                if (withQueue) showResearch(2, parm);
            });
            break;
        case gameSys::kJump_Action_96:
            onScene("BlackSmithScene", [parm, withQueue] {
                if (withQueue) showPage("BlackSmithCtrl", 0, parm);
            });
            break;
        case gameSys::kJump_Action_97: {
            const int wasThere = gqvSceneManager().getCureSceneName() == "ResBuildScene";
            onScene("ResBuildScene", [parm, wasThere] { showPage("ResBuildCtrl", wasThere, parm); });
            break;
        }
        case gameSys::kJump_Action_99:
            showWorldPlace(parm);
            break;
        case gameSys::kJump_Action_101:
            pushScreen("WorldBZCtrl", Value{{"param", parm}, {"request_type", 1}, {"view_type", 1}});
            break;
        case gameSys::kJump_Action_102:
            pushScreen("QueuePopCtrl", std::string(gameSys::kBUILD_QUEUE_TYPE2));
            break;
        case gameSys::kJump_Action_103:
            pushScreen("QueuePopCtrl", std::string(gameSys::kBUILD_QUEUE_TYPE3));
            break;
        case gameSys::kJump_Action_104:
            pushScreen("QueuePopCtrl", std::string(gameSys::kBUILD_QUEUE_TYPE4));
            break;
        case gameSys::kJump_Action_106:
            enterGuild(options.data);
            break;
        case gameSys::kJump_Action_107:
            gqvSceneManager().replaceSceneWithName("LuckyDrawScene");
            break;
        case gameSys::kJump_Action_201:
            pushScreen("PublicPopCtrl", Value{{"type", "chatAward"}, {"data", parm}});
            break;
        case gameSys::kJump_Action_203:
            pushScreen("ShareBrower", parm);
            break;
        case gameSys::kJump_Action_205:
            if (Node* piece = options.clickItem.get()) gqvTipManager().showTipWithRequest(parm, *piece);
            break;
        case gameSys::kJump_Action_207:
            pushScreen("UnionWar");
            break;
        case gameSys::kJump_Action_500:
        case gameSys::kJump_Action_600:
        case gameSys::kJump_Action_601:
        case gameSys::kJump_Action_602:
        case gameSys::kJump_Action_700:
        case gameSys::kJump_Action_800:
            TaskEngine::get().exeTask(parm);
            break;
        default:
            break;
    }
}

void returnHomeMap(std::function<void()> arrived) {
    if (gqvSceneManager().getCureSceneName() == "HomeScene") return arrived();
    if (BaseCtrl* page = gqvLayerManager().getTopPage()) page->showGuildBackView([arrived] { returnHomeMap(arrived); });
}

}  // namespace qv
