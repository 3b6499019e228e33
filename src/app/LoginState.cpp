#include "app/LoginState.h"

#include "app/player/PlayerTables.h"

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
