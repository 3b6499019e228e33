// Another lord's team in the arena, to be looked at before he is challenged.
//     pushScreen("ObjTeamLineupCtrl", {{"id", rival["id"]}, {"uid", rival["uid"]}, {"fight", 1}});
// `fight` 1: he can be challenged from here.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class ObjTeamLineupCtrl : public PopCtrl {
public:
    explicit ObjTeamLineupCtrl(const Value& rival);

private:
    void showLord(const Value& data);
    void showTeam(const Value& data);

    bool canFight_;
    Node *content_, *head_, *board_;
};

}  // namespace qv
