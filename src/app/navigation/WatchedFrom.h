// Where the player was when he began to watch a battle that has been fought already: there he reads on.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class BaseCtrl;

class WatchedFrom : public Single<WatchedFrom> {
public:
    void keep();                // the present scene, which he leaves for the battle, and the popup over it
    void keepMap(Value place);  // what he has seen of the world
    bool comeBack();            // false: there is no such scene

private:
    void reopenPopup();

    std::string scene_ = "WorldScene";
    Value place_;  // absent: he was not on the map
    std::function<std::unique_ptr<BaseCtrl>()> popup_;
};

}  // namespace qv
