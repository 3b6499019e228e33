#include "app/controller/lineup/screens.h"

#include "app/controller/lineup/AramyInfoCtrl.h"
#include "app/controller/lineup/FightLineupTeamCtrl.h"
#include "app/controller/lineup/LineupTeamCtrl.h"
#include "app/controller/lineup/ObjTeamLineupCtrl.h"
#include "app/navigation/PageScene.h"

namespace qv {

void registerLineupScreens() {
    addScene("LineupScene", [](const Value& team) {
        return std::make_unique<PageScene>("LineupScene", "LineupTeamCtrl", Value{{"team_type", team}});
    });
    addScreen("LineupTeamCtrl", [](const Value& arguments) { return std::make_unique<LineupTeamCtrl>(arguments); });
    addScreen("FightLineupTeamCtrl", [](const Value& stage) { return std::make_unique<FightLineupTeamCtrl>(stage); });
    addScreen("ObjTeamLineupCtrl", [](const Value& rival) { return std::make_unique<ObjTeamLineupCtrl>(rival); });
    addScreen("AramyInfoCtrl", [](const Value&) { return std::make_unique<AramyInfoCtrl>(); });
}

}  // namespace qv
