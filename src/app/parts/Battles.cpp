#include "app/parts/Battles.h"

#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"

namespace qv {

bool askForBattle(BaseCtrl& page, std::string_view path, const Value& parm, Use begins, std::function<void()> refused) {
    Scope& scope = page.scope();
    return gqvHttpRequestManager().send(
        gqvSceneManager().getCurScene()->scope().number(), path, parm, scope.wrap(takesData(std::move(begins))),
        scope.wrap(takesNothing(std::move(refused))), {.oneAtATime = true});
}

}  // namespace qv
