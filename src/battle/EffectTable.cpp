// Reads the two tables of effects, once, and keeps them.
#include "battle/EffectTable.h"

#include <algorithm>

#include "battle/TableCell.h"

namespace qv::fight {

namespace {

using Faults = std::vector<std::string>;
using Row = std::vector<std::string_view>;

constexpr Word<FxGroup> kGroups[] = {{"I", FxGroup::Inline}, {"L", FxGroup::Launched}, {"T", FxGroup::Target}};
constexpr Word<FxCast::Begin> kBegins[] = {
    {"none", FxCast::None}, {"red", FxCast::Red},     {"purple", FxCast::Purple}, {"green", FxCast::Green},
    {"blue", FxCast::Blue}, {"storm", FxCast::Storm}, {"dragon", FxCast::Dragon}};
constexpr Word<FxPlace::From> kPlaces[] = {
    {"up", FxPlace::Up}, {"fall", FxPlace::Fall}, {"air", FxPlace::Air}, {"A", FxPlace::Caster}};
constexpr Word<FxSprite::On> kParents[] = {
    {"H", FxSprite::Holder}, {"K", FxSprite::Caster},    {"C", FxSprite::Centre},      {"F", FxSprite::Feet},
    {"E", FxSprite::Enemy},  {"R", FxSprite::Reference}, {"P", FxSprite::TargetPoint}, {"T", FxSprite::Target}};
constexpr Word<FxSprite::Play> kPlays[] = {
    {"once", FxSprite::Once}, {"loop", FxSprite::Loop}, {"img", FxSprite::Still}, {"node", FxSprite::Node}};
constexpr Word<FxDepth::By> kDepths[] = {
    {"own", FxDepth::Own},   {"self", FxDepth::Self},  {"selffoot", FxDepth::SelfFoot}, {"foot", FxDepth::Foot},
    {"head", FxDepth::Head}, {"top", FxDepth::Top},    {"bottom", FxDepth::Bottom},     {"P", FxDepth::Target},
    {"to", FxDepth::To},     {"mid", FxDepth::Middle}, {"tofoot", FxDepth::ToFoot}};
constexpr Word<FxStep::Kind> kSteps[] = {{"show", FxStep::Show}, {"in", FxStep::In},     {"out", FxStep::Out},
                                         {"fly", FxStep::Fly},   {"move", FxStep::Move}, {"swell", FxStep::Swell},
                                         {"grow", FxStep::Grow}, {"put", FxStep::Put},   {"del", FxStep::Del},
                                         {"stay", FxStep::Stay}, {"with", FxStep::With}, {"until", FxStep::Until},
                                         {"min", FxStep::Min},   {"fade", FxStep::Fade}};

FxNumber readNumber(TableCell& cell) {
    FxNumber n;
    n.turns = cell.take("~") ? FxNumber::WithEnemy : cell.take("^") ? FxNumber::WithTarget : FxNumber::Never;
    n.value = cell.number();
    if (cell.take("+")) n.plus = cell.number();
    return n;
}

FxMoment readMoment(TableCell& cell) {
    FxMoment m;
    if (cell.take("end("))
        m.from = FxMoment::End;
    else if (cell.take("hit("))
        m.from = FxMoment::Hit;
    else if (cell.take("pass("))
        m.from = FxMoment::Pass;
    else
        return {.units = cell.numberOr(0)};
    m.layer = cell.letter();
    if (!cell.take(")")) cell.fault();
    if (cell.take("+")) m.units = cell.number();
    return m;
}

FxPlace readPlace(TableCell& cell) {
    if (cell.isNumber()) {
        const double fx = cell.number(), fy = cell.number();
        const FxNumber dx = readNumber(cell);
        return {FxPlace::Box, fx, fy, dx, cell.number()};
    }
    FxPlace place{.from = cell.one(kPlaces)};
    if (place.from == FxPlace::Caster) place.dx = readNumber(cell);
    place.dy = cell.number();
    return place;
}

// "T: 0 4*2 key 1030, I: hit(a)~"
std::vector<FxCue> readCues(std::string_view text, const std::string& place, Faults& faults) {
    std::vector<FxCue> cues;
    if (text.empty()) return cues;
    for (const std::string_view part : split(text, ',')) {
        TableCell cell(part, place, faults);
        const FxGroup group = cell.one(kGroups);
        if (!cell.take(":")) cell.fault();
        const std::size_t first = cues.size();
        while (cell.more() && !cell.take("key")) {
            FxCue cue{.group = group, .at = readMoment(cell)};
            if (cell.take("*")) cue.times = static_cast<int>(cell.number());
            cue.sideways = cell.take("~");
            cues.push_back(cue);
        }
        if (!cell.more()) continue;
        const std::string_view key = cell.word();
        for (std::size_t i = first; i < cues.size(); ++i) cues[i].key = key;
    }
    return cues;
}

FxCast readCast(const Row& row, Faults& faults) {
    enum { Id, Class, Begin, Course, Targets, List, Holder, Sound, Shake, Light };
    const auto place = [&](const char* column) { return std::string(row[Id]) + ", " + column; };
    FxCast cast;
    cast.id = static_cast<int>(TableCell(row[Id], place("id"), faults).number());
    cast.name = row[Class];
    {
        TableCell cell(row[Begin], place("begin"), faults);
        cast.begin = cell.one(kBegins);
        cast.dark = cell.take("+dark");
    }
    {
        TableCell cell(row[Course], place("course"), faults);
        cast.inlined = cell.take("inline");
        if (cast.inlined) cell.take(",");
        cast.launched = cell.take("launch");
        if (cell.take("U")) cast.unit = 0.1;
    }
    if (!row[Targets].empty()) {
        TableCell cell(row[Targets], place("T0"), faults);
        cast.targets = readMoment(cell);
    }
    cast.atDamaged = row[List] == "damage";
    if (!row[Holder].empty()) {
        TableCell cell(row[Holder], place("holder"), faults);
        cast.holderScale = cell.number();
        if (cell.take("/")) cast.holderMost = cell.number();
        cast.holderAtFoot = cell.take("foot");
    }
    cast.sounds = readCues(row[Sound], place("sound"), faults);
    cast.shakes = readCues(row[Shake], place("shake"), faults);
    cast.lightAfterTargets = row[Light].starts_with("T0");
    const std::string light =
        cast.lightAfterTargets ? "I" + std::string(row[Light].substr(2)) : std::string(row[Light]);
    if (const std::vector<FxCue> cues = readCues(light, place("light"), faults); !cues.empty()) cast.light = cues[0];
    return cast;
}

void readScale(TableCell& cell, FxSprite& sprite) {
    if (cell.take("m")) {
        sprite.size = FxSprite::OfCaster;
        return;
    }
    sprite.scaleX = sprite.scaleY = readNumber(cell);
    sprite.scaleY.turns = FxNumber::Never;
    if (cell.take("x")) sprite.scaleY = readNumber(cell);
    if (cell.take("/")) cell.letter(), sprite.size = FxSprite::AgainstParent;
}

FxDepth readDepth(TableCell& cell) {
    FxDepth depth{.plain = !cell.more() || cell.take("z")};
    if (cell.more() && !cell.isNumber()) depth.by = cell.one(kDepths);
    depth.plus = cell.numberOr(0);
    return depth;
}

std::vector<FxStep> readSteps(TableCell& cell) {
    std::vector<FxStep> steps;
    while (cell.more()) {
        FxStep& step = steps.emplace_back();
        if (!cell.isNumber()) step.kind = cell.one(kSteps);
        switch (step.kind) {
            case FxStep::Wait:
            case FxStep::In:
            case FxStep::Out:
            case FxStep::Move:
            case FxStep::Min:
                step.time = cell.number();
                break;
            case FxStep::Fly:
            case FxStep::Swell:
            case FxStep::Put:
                step.value = cell.number();
                break;
            case FxStep::Grow:
            case FxStep::Fade:
                step.value = cell.number();
                step.time = cell.number();
                break;
            case FxStep::With:
                if (!cell.take("all")) step.moment = {FxMoment::End, cell.letter()};
                break;
            case FxStep::Until:
                step.moment = readMoment(cell);
                break;
            case FxStep::Show:
            case FxStep::Del:
            case FxStep::Stay:
                break;
        }
    }
    return steps;
}

// The k-th of the equal sprites of a row takes the k-th value of every cell, or the only one.
FxSprite readSprite(const Row& row, std::size_t k, Faults& faults) {
    enum { Id, Layer, Group, On, File, Play, From, To, Anchor, Scale, Turn, Depth, Start, Delay, Steps };
    const auto read = [&](int column, const char* name, auto&& reader) {
        const std::vector<std::string_view> values = split(row[static_cast<std::size_t>(column)], ';');
        TableCell cell(
            values[std::min(k, values.size() - 1)], std::string(row[Id]) + " " + std::string(row[Layer]) + ", " + name,
            faults);
        reader(cell);
    };
    FxSprite s;
    s.number = static_cast<int>(k);
    s.file = row[File];
    read(Layer, "layer", [&](TableCell& cell) { s.layer = cell.letter(); });
    read(Group, "group", [&](TableCell& cell) { s.group = cell.one(kGroups); });
    read(On, "on", [&](TableCell& cell) {
        if (row[On][0] >= 'a') {
            s.on = FxSprite::Sprite;
            s.parent = cell.letter();
        } else {
            s.on = cell.one(kParents);
            s.mostScale = cell.numberOr(3);
        }
    });
    read(Play, "play", [&](TableCell& cell) {
        s.play = cell.one(kPlays);
        if (cell.take("x")) s.passes = static_cast<int>(cell.number());
        s.hides = cell.take("hide");
        if (!cell.isNumber()) return;
        s.firstFrame = static_cast<int>(cell.number());
        s.lastFrame = static_cast<int>(-cell.number());
    });
    read(From, "position", [&](TableCell& cell) { s.from = readPlace(cell); });
    read(To, "to", [&](TableCell& cell) {
        if (cell.more()) s.to = readPlace(cell);
    });
    read(Anchor, "anchor", [&](TableCell& cell) { s.anchorX = cell.number(), s.anchorY = cell.number(); });
    read(Scale, "scale", [&](TableCell& cell) { readScale(cell, s); });
    read(Turn, "turn", [&](TableCell& cell) {
        if (cell.take("slant"))
            s.turn = FxSprite::Slant;
        else if (cell.take("aim"))
            s.turn = FxSprite::Aim;
        else if (cell.more())
            s.degrees = readNumber(cell);
    });
    read(Depth, "depth", [&](TableCell& cell) { s.depth = readDepth(cell); });
    read(Start, "start", [&](TableCell& cell) { s.start = readMoment(cell); });
    read(Delay, "delay", [&](TableCell& cell) { s.delay = cell.numberOr(0); });
    read(Steps, "steps", [&](TableCell& cell) { s.steps = readSteps(cell); });
    return s;
}

// The rows of a table below its head; a row with another number of cells is a fault.
std::vector<Row> rows(std::string_view table, Faults& faults) {
    std::vector<Row> all;
    std::size_t columns = 0;
    for (const std::string_view line : split(table, '\n')) {
        if (line.empty()) continue;
        Row row = split(line, '|');
        if (columns == 0)
            columns = row.size();
        else if (row.size() == columns)
            all.push_back(std::move(row));
        else
            faults.push_back("a row with " + std::to_string(row.size()) + " cells: " + std::string(line.substr(0, 40)));
    }
    return all;
}

std::size_t countLayer(const FxCast& cast, char layer) {
    return static_cast<std::size_t>(std::ranges::count(cast.sprites, layer, &FxSprite::layer));
}

struct Tables {
    std::vector<FxCast> casts;
    Faults faults;

    Tables() {
        for (const Row& row : rows(kFxCasts, faults)) casts.push_back(readCast(row, faults));
        std::ranges::sort(casts, {}, &FxCast::id);
        for (const Row& row : rows(kFxLayers, faults)) {
            std::size_t sprites = 1;
            for (const std::string_view cell : row) sprites = std::max(sprites, split(cell, ';').size());
            const auto cast = std::ranges::find(casts, row[0], [](const FxCast& c) { return std::to_string(c.id); });
            if (cast == casts.end()) {
                faults.push_back(std::string(row[0]) + ": no such cast");
                continue;
            }
            for (std::size_t k = 0; k < sprites; ++k) {
                cast->sprites.push_back(readSprite(row, k, faults));
                const FxMoment& start = cast->sprites.back().start;  // every arrival has its own sprite
                if (start.from == FxMoment::Hit) sprites = std::max(sprites, countLayer(*cast, start.layer));
            }
        }
    }
};

const Tables& tables() {
    static const Tables all;
    return all;
}

}  // namespace

const FxSprite* beginEffect(FxCast::Begin begin) {
    const auto glow = [](std::string_view file, double scale = 0.8, double anchorY = 0.5) {
        return FxSprite{.on = FxSprite::Caster, .file = file, .anchorY = anchorY, .scaleX = {scale}, .scaleY = {scale}};
    };
    static const FxSprite effects[] = {
        {},
        glow("qs/ani_ggqs_hong"),
        glow("qs/ani_ggqs_zi"),
        glow("qs/ani_ggqs_lv"),
        glow("qs/ani_ggqs_lan"),
        glow("qs/ani_jrfb_qs", 1, 0.35),
        glow("qs/ani_qlqs_qs", 1)};
    return begin == FxCast::None ? nullptr : &effects[begin];
}

std::vector<std::string> effectFiles(int skill) {
    std::vector<std::string> files;
    const FxCast* cast = findCast(skill);
    if (!cast) return files;
    const auto note = [&](const FxSprite& sprite) {
        if (sprite.play == FxSprite::Node) return;
        std::string file = "skill/" + std::string(sprite.file) + (sprite.play == FxSprite::Still ? "" : ".plist");
        if (std::ranges::find(files, file) == files.end()) files.push_back(std::move(file));
    };
    for (const FxSprite& sprite : cast->sprites) note(sprite);
    if (const FxSprite* glow = beginEffect(cast->begin)) note(*glow);
    return files;
}

const std::vector<FxCast>& allCasts() { return tables().casts; }
const std::vector<std::string>& effectFaults() { return tables().faults; }

const FxCast* findCast(int skill) {
    const auto found = std::ranges::lower_bound(allCasts(), skill, {}, &FxCast::id);
    return found != allCasts().end() && found->id == skill ? &*found : nullptr;
}

}  // namespace qv::fight
