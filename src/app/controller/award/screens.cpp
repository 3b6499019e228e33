#include "app/controller/award/screens.h"

#include "app/controller/award/PublicPopCtrl.h"
#include "app/manager/Screens.h"

namespace qv {

void registerAwardScreens() {
    addScreen("PublicPopCtrl", [](const Value& pop) {
        return makePublicPop({.type = pop["type"].text(),
                              .data = pop["data"],
                              .id = pop["id"],
                              .aid = pop["aid"],
                              .title = pop["title"].text()});
    });
}

}  // namespace qv
