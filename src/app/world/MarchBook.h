// The player's own marches and the battles that they fight, without a picture: what the server says goes in through
// apply(), and once a second due() tells what has to happen now. An army whose arrival was lost with the connection is
// asked for again, and a battle's result counts once, after the battle has been seen.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Value.h"

namespace qv {

class MarchBook {
public:
    static constexpr double kBattleShown = 5;  // seconds

    // `queue`, `queue_info` and `fight` of a `world` record. The march that now fights, if one does.
    Value apply(const Value& world, double now);

    struct Due {
        std::vector<Value> arrived{};  // to be reported to the server
        std::vector<Value> results{};  // of battles: `world` records, to be applied one after another
        bool changed = false;          // marches have left the list
    };
    Due due(double now);

    // Changes the result into a `world` record of this moment: its `queue` loses nothing that was sent out meanwhile.
    void settle(Value result);

    const Value& marches() const { return marches_; }  // by id; changed in place
    Value find(const Value& idOrKey) const;            // absent: none of the player's own

private:
    struct Asked {
        Value march{};  // the record for which it was asked
        double at = 0;
        int times = 0;
    };
    struct Battle {
        Value result{}, shown{};  // the march as it stands there fighting
        double due = 0;
        int changes = 0;  // of the list, when the result came
    };

    enum class Ask { Wait, Now, GiveUp };
    Ask ask(const std::string& id, const Value& march, double now);
    Value findRally(const Value& key) const;  // his own march in it

    Value marches_ = Value::record();
    std::map<std::string, Asked> asked_;
    std::map<std::string, Battle> battles_;
    int changes_ = 0;
};

}  // namespace qv
