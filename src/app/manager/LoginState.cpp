#include "app/manager/LoginState.h"

#include "app/mitlib/init.h"

namespace qv {

LoginState::LoginState() {
    clearTables();
    global_.init();
}

LoginState::~LoginState() {
    layers_.reInit();
    scenes_.freeMemory();
}

}  // namespace qv
