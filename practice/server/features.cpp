#include "practice/server/features.h"

namespace qv {

void everything(Server& server) {
    accounts(server);
    central(server);
    login(server);
}

}  // namespace qv
