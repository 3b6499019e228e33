#include "app/parts/award/screens.h"

#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "app/parts/award/PublicPopCtrl.h"
#include "constant/gameSys.h"

namespace qv {

void registerAwardScreens() {
    addScreen("PublicPopCtrl", [](const Value& pop) {
        return makePublicPop(
            {.type = pop["type"].text(),
             .data = pop["data"],
             .id = pop["id"],
             .aid = pop["aid"],
             .title = pop["title"].text()});
    });
    onJump(gameSys::kJump_Action_201, [](const Value& parm) {
        pushScreen("PublicPopCtrl", Value{{"type", "chatAward"}, {"data", parm}});
    });
}

}  // namespace qv
