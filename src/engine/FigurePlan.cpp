#include "engine/FigurePlan.h"

#include <algorithm>

#include "base/Log.h"
#include "base/WholeFile.h"
#include "engine/Files.h"

namespace qv {

namespace {

template <class List>
int find(const List& list, std::string_view name) {
    const auto found = std::find_if(list.begin(), list.end(), [name](const auto& entry) { return entry.name == name; });
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

float number(const Value& value, double otherwise = 0) { return static_cast<float>(value.num(otherwise)); }

// One reading of one file: knows where it is when something is wrong.
class Reader {
public:
    Reader(FigurePlan& plan, const Sheet& atlas, std::string_view file) : plan_(plan), atlas_(atlas), file_(file) {}

    void read(const Value& skeleton) {
        for (std::size_t i = 0; i < skeleton["bones"].size(); ++i) readBone(skeleton["bones"].at(i));
        if (plan_.bones.empty()) plan_.bones.push_back({.name = "root"});
        for (std::size_t i = 0; i < skeleton["slots"].size(); ++i) readSlot(skeleton["slots"].at(i));
        for (const std::string& name : skeleton["skins"].keys()) readSkin(name, skeleton["skins"][name]);
        for (const std::string& name : skeleton["animations"].keys()) readAnimation(name, skeleton["animations"][name]);
    }

private:
    void complain(const std::string& text) const { warDebug_errorlog(file_ + ": " + text); }

    int picture(const std::string& name) {
        const auto found = std::find(plan_.pictures.begin(), plan_.pictures.end(), name);
        if (found != plan_.pictures.end()) return static_cast<int>(found - plan_.pictures.begin());
        plan_.pictures.push_back(name);
        return static_cast<int>(plan_.pictures.size()) - 1;
    }

    void readBone(const Value& row) {
        FigurePlan::Bone bone{
            .name = row["name"].text(),
            .parent = find(plan_.bones, row["parent"].text()),
            .place = {number(row["x"]), number(row["y"])},
            .turn = number(row["turn"])};
        if (bone.parent < 0 && row["parent"].present()) complain("bone " + bone.name + " stands before its parent");
        if (row["scale"].present()) bone.scale = {number(row["scale"].at(0), 1), number(row["scale"].at(1), 1)};
        plan_.bones.push_back(std::move(bone));
    }

    void readSlot(const Value& row) {
        const int bone = find(plan_.bones, row["bone"].text());
        if (bone < 0) complain("slot " + row["name"].text() + " has no bone");
        plan_.slots.push_back(
            {row["name"].text(), std::max(bone, 0), row["picture"].present() ? picture(row["picture"].text()) : -1});
    }

    void readSkin(const std::string& name, const Value& skin) {
        FigurePlan::Skin pictures;
        for (const std::string& slotName : skin.keys()) {
            const int slot = find(plan_.slots, slotName);
            if (slot < 0) complain("skin " + name + " dresses an unknown slot " + slotName);
            for (const std::string& pictureName : skin[slotName].keys()) {
                std::vector<FigurePlan::Drawing>& drawings = pictures[{slot, picture(pictureName)}];
                const Value rows = skin[slotName][pictureName];
                for (std::size_t i = 0; i < rows.size(); ++i) readDrawing(rows.at(i), drawings);
            }
        }
        plan_.skins.emplace_back(name, std::move(pictures));
    }

    void readDrawing(const Value& row, std::vector<FigurePlan::Drawing>& drawings) {
        const std::string name = row["frame"].text();
        const auto place = std::lower_bound(atlas_.names.begin(), atlas_.names.end(), name);
        if (place == atlas_.names.end() || *place != name) return complain("no frame " + name + " in the atlas");
        const Value at = row["at"];
        drawings.push_back(
            {number(row["from"]),
             atlas_.frames[static_cast<std::size_t>(place - atlas_.names.begin())],
             {number(at.at(0)), number(at.at(1)), number(at.at(2)), number(at.at(3))}});
    }

    void readAnimation(const std::string& name, const Value& row) {
        FigurePlan::Animation animation{.time = std::max(row["time"].num(), 0.0)};
        for (std::size_t i = 0; i < row["tracks"].size(); ++i) readTrack(name, row["tracks"].at(i), animation);
        for (std::size_t i = 0; i < row["events"].size(); ++i) {
            const Value event = row["events"].at(i);
            animation.events.push_back({std::clamp(event.at(0).num(), 0.0, animation.time), event.at(1).text()});
        }
        std::stable_sort(animation.events.begin(), animation.events.end(), [](const auto& a, const auto& b) {
            return a.time < b.time;
        });
        plan_.animations[name] = std::move(animation);
    }

    void readTrack(const std::string& name, const Value& row, FigurePlan::Animation& animation) {
        using What = FigurePlan::What;
        const std::string what = row["what"].text();
        const bool ofSlot = what == "alpha" || what == "picture";
        FigurePlan::Track track{
            .target = ofSlot ? find(plan_.slots, row["slot"].text()) : find(plan_.bones, row["bone"].text())};
        if (what == "move")
            track.what = What::Move;
        else if (what == "turn")
            track.what = What::Turn;
        else if (what == "scale")
            track.what = What::Scale;
        else if (what == "alpha")
            track.what = What::Alpha;
        else if (what == "picture")
            track.what = What::Picture;
        else
            return complain("animation " + name + " has an unknown track " + what);
        if (track.target < 0) return complain("animation " + name + " moves what is not there");
        const Value keys = row["keys"];
        for (std::size_t i = 0; i < keys.size(); ++i) {
            const Value key = keys.at(i);
            const float first =
                track.what == What::Picture ? static_cast<float>(picture(key.at(1).text())) : number(key.at(1));
            track.keys.push_back({number(key.at(0)), {first, number(key.at(2), first)}});
        }
        if (!track.keys.empty()) animation.tracks.push_back(std::move(track));
    }

    FigurePlan& plan_;
    const Sheet& atlas_;
    const std::string file_;
};

}  // namespace

FigurePlan FigurePlan::read(const Value& skeleton, const Sheet& atlas, std::string_view file) {
    FigurePlan plan;
    Reader(plan, atlas, file).read(skeleton);
    return plan;
}

const FigurePlan::Skin* FigurePlan::skin(std::string_view name) const {
    for (const auto& [own, skin] : skins)
        if (own == name) return &skin;
    return nullptr;
}

const FigurePlan::Animation* FigurePlan::animation(std::string_view name) const {
    const auto found = animations.find(name);
    return found == animations.end() ? nullptr : &found->second;
}

FigurePlanRef FigurePlans::load(std::string_view folder) {
    const std::string name = std::string(folder) + "skeleton.json";
    const auto path = Files::get().pathOf(name);
    if (!path) {
        Textures::get().miss(name);
        return nullptr;
    }
    std::weak_ptr<const FigurePlan>& known = plans_[*path];
    if (FigurePlanRef plan = known.lock()) return plan;
    std::string error;
    const auto skeleton = Value::parse(readWholeFile(*path).value_or(""), &error);
    if (!skeleton || !skeleton->isRecord()) {
        warDebug_errorlog("broken figure: " + *path + " " + error);
        return nullptr;
    }
    const SheetRef atlas = Sheets::get().loadApart(std::string(folder) + "skeleton.atlas");
    const auto plan = std::make_shared<const FigurePlan>(FigurePlan::read(*skeleton, *atlas, *path));
    known = plan;
    return plan;
}

}  // namespace qv
