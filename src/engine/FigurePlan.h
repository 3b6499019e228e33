// What a skeletal figure is made of: bones, the slots on them, skins and animations. Read from a folder's
// `skeleton.json` and `skeleton.atlas` and shared by all figures of that folder.
// x to the right, y upwards, the origin where the feet stand; angles in degrees, clockwise.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "base/Single.h"
#include "base/Value.h"
#include "engine/Sheets.h"

namespace qv {

struct FigurePlan {
    struct Bone {
        std::string name;
        int parent = -1;  // always an earlier one
        Vec2 place;
        float turn = 0;
        Vec2 scale{1, 1};
    };
    struct Slot {
        std::string name;
        int bone = 0, picture = -1;
    };
    // One picture is drawn with more detail the larger it shows; `at` is the place of its full frame on the bone.
    struct Drawing {
        float from = 0;  // the least scale at which it is taken
        FrameRef frame;
        Rect at;
    };
    using Skin = std::map<std::pair<int, int>, std::vector<Drawing>>;  // by slot and picture

    enum class What : std::uint8_t { Move, Turn, Scale, Alpha, Picture };
    struct Key {
        float time = 0;
        Vec2 value;  // of one number: x
    };
    struct Track {
        What what = What::Move;
        int target = 0;  // bone or slot
        std::vector<Key> keys;
    };
    struct Event {
        double time = 0;
        std::string name;
    };
    struct Animation {
        double time = 0;
        std::vector<Track> tracks;
        std::vector<Event> events;  // by time
    };

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<std::string> pictures;
    std::vector<std::pair<std::string, Skin>> skins;
    std::map<std::string, Animation, std::less<>> animations;

    // What cannot be right is left out and told under the name of `file`.
    static FigurePlan read(const Value& skeleton, const Sheet& atlas, std::string_view file);

    const Skin* skin(std::string_view name) const;
    const Animation* animation(std::string_view name) const;
};

using FigurePlanRef = std::shared_ptr<const FigurePlan>;

class FigurePlans : public Single<FigurePlans> {
public:
    FigurePlanRef load(std::string_view folder);  // with "/" at its end; null when its skeleton is missing or broken

private:
    std::unordered_map<std::string, std::weak_ptr<const FigurePlan>> plans_;  // by full path
};

}  // namespace qv
