// The scene in which the game starts, and to which a logout leads back: first the look for updates, then the login.
#pragma once

#include "app/navigation/QVScene.h"

namespace qv {

class WelcomeScene : public QVScene {
public:
    explicit WelcomeScene(bool afterUpdate) : QVScene("WelcomeScene"), afterUpdate_(afterUpdate) {}
    void onEnter() override;

private:
    void updated(bool changed);

    bool afterUpdate_;
    Node* update_ = nullptr;
};

}  // namespace qv
