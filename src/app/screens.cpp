#include "app/screens.h"

#include "app/controller/activity/screens.h"
#include "app/controller/altar/screens.h"
#include "app/controller/arena/screens.h"
#include "app/controller/army/screens.h"
#include "app/controller/bag/screens.h"
#include "app/controller/battle/screens.h"
#include "app/controller/campaign/screens.h"
#include "app/controller/chat/screens.h"
#include "app/controller/city/screens.h"
#include "app/controller/council/screens.h"
#include "app/controller/equip/screens.h"
#include "app/controller/fields/screens.h"
#include "app/controller/forge/screens.h"
#include "app/controller/guild/screens.h"
#include "app/controller/hero/screens.h"
#include "app/controller/hunt/screens.h"
#include "app/controller/library/screens.h"
#include "app/controller/lineup/screens.h"
#include "app/controller/lord/screens.h"
#include "app/controller/luck/screens.h"
#include "app/controller/mail/screens.h"
#include "app/controller/notice/screens.h"
#include "app/controller/pay/screens.h"
#include "app/controller/research/screens.h"
#include "app/controller/shop/screens.h"
#include "app/controller/task/screens.h"
#include "app/controller/test/screens.h"
#include "app/controller/wall/screens.h"
#include "app/controller/welcome/screens.h"
#include "app/controller/world/screens.h"
#include "app/debug/WarShowErrorLogCtrl.h"
#include "app/message/qvAlertManager.h"
#include "app/message/tips/register.h"
#include "app/navigation/Screens.h"
#include "app/parts/award/screens.h"
#include "app/player/PlayerTables.h"
#include "app/player/qvCacheManager.h"
#include "app/sdk/SDKManager.h"
#include "app/sdk/UmengManager.h"
#include "app/server/ReplyTables.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"

namespace qv {

void registerScreens() {
    takeReplyField("levelup", [](const Value&) {
        UmengManager::setUserLevelId(USER_DATA["v_level"]);
        SDKManager::get().setRoleLevel();
    });
    takeReplyField("data_version", qvCacheManager::updateVersion);
    takeReplyField("world", [](const Value& world) { worldSys::get().updateQueue(world); });
    onMissingScreen([](std::string_view) { gqvAlertManager().createAlertView1(I18N("暂未开放")); });
    registerWelcomeScreens();
    registerCityScreens();
    registerBagScreens();
    registerEquipScreens();
    registerForgeScreens();
    registerBattleScreens();
    registerAwardScreens();
    registerCampaignScreens();
    registerArenaScreens();
    registerArmyScreens();
    registerHuntScreens();
    registerNoticeScreens();
    registerTaskScreens();
    registerTestScreens();
    registerTips();
    registerAltarScreens();
    registerLineupScreens();
    registerLordScreens();
    registerMailScreens();
    registerChatScreens();
    registerWorldScreens();
    registerHeroScreens();
    registerGuildScreens();
    registerCouncilScreens();
    registerLibraryScreens();
    registerResearchScreens();
    registerWallScreens();
    registerFieldScreens();
    registerActivityScreens();
    registerShopScreens();
    registerPayScreens();
    registerLuckScreens();
    addScreen(
        "WarShowErrorLogCtrl", [](const Value& file) { return std::make_unique<WarShowErrorLogCtrl>(file.text()); });
}

}  // namespace qv
