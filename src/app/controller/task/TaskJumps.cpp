#include "app/controller/task/TaskJumps.h"

#include "app/constant/gameSys.h"
#include "app/constant/serverApi.h"
#include "app/manager/Screens.h"
#include "app/manager/qvHttpRequestManager.h"
#include "app/manager/qvSceneManager.h"
#include "app/mitlib/init.h"
#include "app/view/alert/Choices.h"

namespace qv {

namespace {

void toScene(const char* name, const Value& argument = {}) { gqvSceneManager().replaceSceneWithName(name, argument); }

void toStages(int type) { toScene("StageScene", Value::record({{"stage_type", type}})); }

void toWorld() {
    gqvHttpRequestManager().send(0, serverApi::world_init_map, {}, [](const Value& reply) {
        gqvSceneManager().replaceSceneWithName("WorldScene", reply, {.sceneLoading = true});
    });
}

void toGuild() {
    if (USER_DATA["gid"].num() <= 0) {
        pushScreen("UnionList");
        return;
    }
    gqvHttpRequestManager().send(0, serverApi::guild_index, {},
                                 [](const Value& reply) { toScene("UnionScene", reply["data"]); });
}

}  // namespace

void goToTask(const Value& number) {
    if (!number.isNumber()) return;
    switch (number.whole()) {
        case 1:
            return toStages(gameSys::STAGE_TYPE_NORMAL);
        case 2:
            return toStages(gameSys::STAGE_TYPE_COPY);
        case 3:
            return toScene("ArenaScene");
        case 4:
            return toScene("RecruitHeroScene");
        case 5:
            pushScreen("PublicPopCtrl", Value::record({{"type", "LoginAward"}}));
            return;
        case 6:
            return toScene("LuckyDrawScene");
        case 7:
            pushScreen("BuidPopCtrl");
            return;
        case 8:
            return toScene("ResearchScene");
        case 9:
            return toScene("RecruitArmyScene");
        case 10:
            return toScene("BlackSmithScene");
        case 11:
            pushScreen("MysteryShopCtrl");
            return;
        case 12:
            return toScene("FindBoxScene");
        case 13:
            return alert::createExamView();
        case 14:
        case 15:
            return toWorld();
        case 16:
            pushScreen("ShopCtrl");
            return;
        case 17:
        case 18:
            return toGuild();
        default:
            return;
    }
}

}  // namespace qv
