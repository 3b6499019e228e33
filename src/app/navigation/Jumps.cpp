#include "app/navigation/Jumps.h"

#include <map>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"

namespace qv {

namespace {

std::map<int, Callback<const Value&, const JumpOptions&>> ways;

}  // namespace

void onJump(int code, Callback<const Value&, const JumpOptions&> way) { ways[code] = std::move(way); }

void jump(const Value& code, const Value& parm, const JumpOptions& options) {
    if (!code.isNumber()) return;
    const auto way = ways.find(code.integer());
    if (way == ways.end()) return;
    way->second(parm, options);
}

void onScene(std::string_view scene, std::function<void()> then, const Value& argument) {
    if (gqvSceneManager().getCureSceneName() == scene) return then();
    gqvSceneManager().replaceSceneWithName(scene, argument, {.delayCallback = std::move(then)});
}

void showPage(std::string_view screen, int mode, const Value& parm) {
    if (BaseCtrl* page = gqvLayerManager().popByName(screen)) page->showJumpPage(mode, parm);
}

void returnHomeMap(std::function<void()> arrived) {
    if (gqvSceneManager().getCureSceneName() == "HomeScene") return arrived();
    if (BaseCtrl* page = gqvLayerManager().getTopPage()) page->showGuildBackView([arrived] { returnHomeMap(arrived); });
}

}  // namespace qv
