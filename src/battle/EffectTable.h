// The great attacks of the heroes as data: one row for each skill, and one for each sprite that it draws.
// The rules take from it when the damage lands (EffectTimes.h), whoever draws the whole course (EffectPlan.h).
//
// clang-format off
// Columns of the casts (EffectCasts.cpp)
//   begin   glow on the caster: a colour, "storm", "dragon" or none; "+dark" darkens the ground 0.4 s later
//   course  inline: the damage lands when everything of group I has ended; launch: when the glow has ended.
//           "inline, launch": the targets are struck at T0, the damage lands with the end of group I.
//           "U": units of 0.1 s. Everywhere else a unit is 0.08 s.
//   T0      when the targets are struck, one every 0.12 s
//   list    at whom it is drawn: "skill" where the target rule says, "damage" at those who are hurt
//   holder  scale / most scale of the node before the caster; "foot" orders it by his feet
//   sound, shake   group and moments; *3: three at once; key: the sound of another skill
//   light   when the ground is bright again
//
// Columns of the layers (EffectLayers.cpp); values between ";" make several sprites, the k-th values together
//   l, g    letter of the layer; group: I part of the cast, L after the launch, T for every target
//   on      H holder, K caster itself (with its most scale), C F caster's middle and feet, E enemy's middle,
//           R caster's middle without the art's own scale, P target's point, T target itself, a small letter: a layer
//   play    once (x3: passes; hide: stays hidden after it), loop (1-5: these frames), img a still picture, node
//   position, to   fx fy dx dy: share of the box and points. To "to" a sprite flies, from
//           "up 300" straight above, "fall 300" above and aslant, "air 300" the same but across from the target's
//           point, "A dx dy" the caster's middle, measured in the target
//   turn    degrees clockwise; slant: 60 or 120; aim: along its flight
//   depth   own, self (with perspective), foot, head, top, bottom of the screen, P, to, tofoot, selffoot; z: plain order
//   start   units; end(a), hit(a), pass(a): when layer a has ended, arrives, begins each pass
//   delay   units a frame
//   steps   a number waits; show, hidden before; in, out: fade; fly: points a second; move: in this time;
//           swell: grow to this scale meanwhile; grow: to a scale in a time; put: jump to "to", turned; del; stay;
//           with a, with all: lives as long; until hit(a); min: lasts at least so long; fade: after a time, in a time
//   ~       turned round when the caster stands right of his enemy; ^ the same for each target
// clang-format on
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace qv::fight {

extern const std::string_view kFxCasts, kFxLayers;

enum class FxGroup : std::uint8_t { Inline, Launched, Target };

struct FxNumber {
    enum Turns : std::uint8_t { Never, WithEnemy, WithTarget };
    double value = 0;
    Turns turns = Never;
    double plus = 0;  // the same on both sides
};

struct FxMoment {
    enum From : std::uint8_t { Start, End, Hit, Pass } from = Start;
    char layer = 0;
    double units = 0;
};

struct FxPlace {
    enum From : std::uint8_t { Box, Up, Fall, Air, Caster } from = Box;
    double fx = 0, fy = 0;  // share of the box
    FxNumber dx;
    double dy = 0;  // points; the height of a fall
};

struct FxStep {
    enum Kind : std::uint8_t { Wait, Show, In, Out, Fly, Move, Swell, Grow, Put, Del, Stay, With, Until, Min, Fade };
    Kind kind = Wait;
    double value = 0, time = 0;
    FxMoment moment;  // of With and Until; With without a layer: with all its children
};

struct FxDepth {
    enum By : std::uint8_t { Order, Own, Self, SelfFoot, Foot, Head, Top, Bottom, Target, To, ToFoot, Middle };
    By by = Order;
    bool plain = false;  // an order among its parent's children, not a place on the field
    double plus = 0;
};

struct FxSprite {
    enum On : std::uint8_t { Holder, Caster, Centre, Feet, Enemy, Reference, TargetPoint, Target, Sprite };
    enum Play : std::uint8_t { Once, Loop, Still, Node };
    enum Turn : std::uint8_t { Fixed, Slant, Aim };
    enum Size : std::uint8_t { Plain, OfCaster, AgainstParent };

    char layer = 0;
    int number = 0;  // among the equal sprites of its layer
    FxGroup group = FxGroup::Inline;
    On on = Holder;
    char parent = 0;       // layer that carries it
    double mostScale = 3;  // on the caster itself
    std::string_view file;
    Play play = Once;
    int passes = 1, firstFrame = 0, lastFrame = 0;  // 0: all frames
    bool hides = false;
    FxPlace from;
    std::optional<FxPlace> to;
    double anchorX = 0.5, anchorY = 0.5;
    Size size = Plain;
    FxNumber scaleX{1}, scaleY{1};
    Turn turn = Fixed;
    FxNumber degrees;
    FxDepth depth;
    FxMoment start;
    double delay = 0;
    std::vector<FxStep> steps;
};

struct FxCue {
    FxGroup group = FxGroup::Inline;
    FxMoment at;
    int times = 1;
    std::string_view key;   // of the sound; empty: the skill's own
    bool sideways = false;  // a shake away from the caster
};

struct FxCast {
    enum Begin : std::uint8_t { None, Red, Purple, Green, Blue, Storm, Dragon };

    int id = 0;
    std::string_view name;
    Begin begin = None;
    bool dark = false;
    bool inlined = false, launched = false;
    double unit = 0.08;               // seconds
    std::optional<FxMoment> targets;  // when they are struck
    bool atDamaged = false;
    double holderScale = 1, holderMost = 3;
    bool holderAtFoot = false;
    std::vector<FxCue> sounds, shakes;
    std::optional<FxCue> light;
    bool lightAfterTargets = false;  // counted from their start
    std::vector<FxSprite> sprites;
};

const FxSprite* beginEffect(FxCast::Begin);  // the glow in the caster's middle; empty without one

// The file of a sound: `key` as in the table, empty for the skill's own.
std::string_view effectSound(int skill, std::string_view key = {});

const FxCast* findCast(int skill);  // empty: no effect, the damage lands at once
const std::vector<FxCast>& allCasts();
std::vector<std::string> effectFiles(int skill);  // pictures and sheets below "skill/", each once
const std::vector<std::string>& effectFaults();   // what the tables say that nobody can read

}  // namespace qv::fight
