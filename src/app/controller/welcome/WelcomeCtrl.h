// The first page: logs the player in to the platform, offers the game servers and enters the chosen one.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class Label;
class qvButton;

class WelcomeCtrl : public PageCtrl {
public:
    WelcomeCtrl();

private:
    void addControls();
    void addSky();
    void login();
    void requestServerList();
    void chooseServer(const Value& server);
    void showServers();
    void showAnnounce();
    void start();
    void enter(const Value& reply);

    qvButton *startBtn_ = nullptr, *chooseBtn_ = nullptr;
    Label* serverName_ = nullptr;
    Weak<Node> servers_;     // the open list of them
    Value serverListData_;   // absent until the list has come
    std::string listedFor_;  // the account that it was asked for: its login counts only there
};

}  // namespace qv
