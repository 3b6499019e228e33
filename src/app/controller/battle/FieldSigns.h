// What rises over the heads: blood lost and won, the names of effects and of great attacks. It is gathered so that it
// can be read: blows that fall within a moment on one hero, or on the soldiers of one army, are one number, what they
// all get at once is said once, and nothing is written over anything else, but names over what is gone in a moment.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/BattleSim.h"
#include "engine/Action.h"
#include "engine/Node.h"

namespace qv {

class FieldSigns : public Node {
public:
    explicit FieldSigns(const fight::BattleSim&);

    void addBlood(const fight::Event&, Vec2 head);
    void showWord(const fight::Event&, Vec2 body, float rise);
    void showCast(fight::UnitId, Vec2 head);  // who strikes a great attack, and its name
    void showFall(fight::UnitId, Vec2 head);  // of a whole army, over the last of it
    void showGathered(double seconds);        // once a frame, with the real seconds since the last

private:
    struct Tally {
        double sum = 0, since = 0;
        Vec2 heads;  // their sum
        int blows = 0;
    };
    enum Kind : std::uint8_t { Hurt, GreatHurt, Healed, Kinds };
    struct Word {
        fight::ArmyId army;
        std::string name;
        double at;
    };
    struct Waiting {
        fight::UnitId hero;
        std::string name;
        Vec2 body;  // above his feet
        float rise;
    };
    bool showNumber(const Tally&, Kind, std::size_t whose);
    bool writeWord(std::string_view name, Vec2 body, float rise);  // false: there is no room
    struct Room {
        Size size;
        float rise = 0;  // so far up it will go
    };
    // The nearest place where nothing is written, nor will be on its way; false: there is none within so many steps up
    // and down, and columns to both sides.
    bool findRoom(Vec2& middle, Room, int steps, int columns = 0);
    void write(std::unique_ptr<Node>, Vec2 at, Room, float z, Action course);

    const fight::BattleSim& battle_;
    double now_ = 0;                                 // real seconds: what is read needs the same time at every speed
    std::vector<std::array<Tally, Kinds>> tallies_;  // of each army: its hero, then its soldiers
    std::vector<Word> words_;                        // that soldiers were just seen to get
    std::vector<Waiting> waiting_;                   // words of heroes that have found no room yet
    struct Written {
        Weak<Node> node;
        Size size;
        float top;  // where its middle ends
    };
    std::vector<Written> written_;
};

}  // namespace qv
