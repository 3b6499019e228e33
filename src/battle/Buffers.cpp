#include "battle/Buffers.h"

#include <algorithm>
#include <vector>

namespace qv::fight {

namespace {

using enum Act;
using F = BufferField;

// clang-format off
constexpr BufferKind kBuffers[] = {
    // Soldiers of the holder's army
    {"force",    Lasting, {F{"r_final_demage", Mod::FinalDemage}}, Reach::Soldiers, "finaldemage_1"},
    {"tenacity", Lasting, {F{"r_tenacity", Mod::Tenacity}},        Reach::Soldiers, "tenacity_1"},
    {"radical",  Radical, {F{"r_attack_speed", Mod::AttackSpeed}}, Reach::Soldiers, "attackspeed_1"},
    {"broken",   Lasting, {F{"r_broken", Mod::Broken}},            Reach::Soldiers, "broken_1"},
    {"block",    Lasting, {F{"r_block", Mod::Block}},              Reach::Soldiers, "block_1"},
    {"patk",     Lasting, {F{"r_atk", Mod::Atk}},                  Reach::Soldiers, "atk_1"},
    {"defence",  Lasting, {F{"r_def", Mod::Def}},                  Reach::Soldiers, "defence_1"},
    {"hit",      Lasting, {F{"r_hit", Mod::Hit}},                  Reach::Soldiers, "hit_1"},
    {"dodge",    Lasting, {F{"r_dodge", Mod::Dodge}},              Reach::Soldiers, "dodge_1"},
    {"nimble",   Lasting, {F{"r_block", Mod::Block}, F{"r_dodge", Mod::Dodge}}, Reach::Soldiers, "nimble"},
    {"parmor",   Lasting, {F{"r_pdef", Mod::Pdef}},                Reach::AllSoldiers, "pdef_1"},
    {"butcher",  Lasting, {F{"r_butcher_atk", Mod::ButcherAtk}},   Reach::Soldiers},
    {"recovery", Lasting, {F{"r_recovery_blood", Mod::RecoveryBlood}}, Reach::Soldiers},
    {"dfight",   DFight,  {F{"r_dfight_atk", Mod::DFightAtk}, F{"r_dfight_def", Mod::DFightDef}}, Reach::Soldiers, "dfight"},
    {"pblood",   Pblood,  {F{"r_pblood"}},                         Reach::Soldiers, "pblood"},
    {"crazy",    Crazy,   {F{"r_crazy_blood", Mod::CrazyBlood}, F{"r_crazy_atk", Mod::CrazyAtk}, F{"r_crazy_def", Mod::CrazyDef}}, Reach::Soldiers},
    {"physique", Lasting, {F{"r_physique_blood", Mod::PhysiqueBlood}}, Reach::Army, "physique"},

    // The army's hero, and the holder itself
    {"psdemage",   Lasting, {F{"r_super_add_final_demage", Mod::SuperAddFinalDemage}}, Reach::Hero, "psdemage_1"},
    {"ssdemage",   Lasting, {F{"r_super_sub_final_demage", Mod::SuperSubFinalDemage}}, Reach::Hero, "ssdemage_1"},
    {"sharp",      Lasting, {F{"r_atk", Mod::Atk}},                Reach::Holder, "atk_1"},
    {"armor",      Lasting, {F{"r_def", Mod::Def}},                Reach::Holder, "defence_1"},
    {"frozen",     Lasting, {F{"r_dodge", Mod::Dodge}},            Reach::Holder, "dodge_1"},
    {"hdodge",     Lasting, {F{"r_dodge", Mod::Dodge}},            Reach::Holder, "dodge_1"},
    {"hblock",     Lasting, {F{"r_block", Mod::Block}},            Reach::Holder, "block_1"},
    {"marmor",     Lasting, {F{"r_mdef", Mod::Mdef}},              Reach::Holder, "mdef_1"},
    {"crit",       Lasting, {F{"r_crit", Mod::Crit}},              Reach::Holder, "crit_1"},
    {"critdemage", Lasting, {F{"r_crit_demage", Mod::CritDemage}}, Reach::Holder, "critdemage_1"},
    {"ademage",    Lasting, {F{"r_add_final_demage", Mod::AddFinalDemage}}, Reach::Holder, "finaldemage_1"},
    {"sdemage",    Lasting, {F{"r_sub_final_demage", Mod::SubFinalDemage}}, Reach::Holder, "subfinaldemage_1"},
    {"rsdemage",   Lasting, {F{"r_restrain_add_final_demage", Mod::RestrainAddFinalDemage}}, Reach::Holder, "rsdemage_1"},
    {"dsdemage",   Lasting, {F{"r_restrain_sub_final_demage", Mod::RestrainSubFinalDemage}}, Reach::Holder, "dsdemage_1"},
    {"psrand",     Lasting, {F{"r_super_rand", Mod::SuperRand}},   Reach::Holder, "psdemage_1"},
    {"trap",       Lasting, {F{"r_trap_demage", Mod::TrapDemage}}, Reach::Holder},
    {"rest",       Lasting, {F{"r_rest_blood", Mod::RestBlood}},   Reach::Holder, "rest"},
    {"alone",      Lasting, {F{"r_alone_def", Mod::AloneDef}, F{"r_alone_rebound", Mod::AloneRebound}}, Reach::Holder},
    {"bloodthirsty", Bloodthirsty, {F{"r_bloodthirsty_blood", Mod::BloodthirstyBlood}, F{"r_bloodthirsty_crit", Mod::BloodthirstyCrit}}, Reach::Holder},

    // Great attacks against stronger and weaker foes
    {"beheaded",   Replacing, {F{"r_beheaded_final_demage", Mod::BeheadedFinalDemage}}},
    {"backwater",  Replacing, {F{"r_backwater_final_demage", Mod::BackwaterFinalDemage}}},
    {"suppress",   Replacing, {F{"r_suppress_final_demage", Mod::SuppressFinalDemage}}},
    {"brokenaxe",  Replacing, {F{"r_brokenaxe_final_demage", Mod::BrokenaxeFinalDemage}}},
    {"beheaded2",  Replacing, {F{"r_beheaded2_crit", Mod::Beheaded2Crit}}},
    {"backwater2", Replacing, {F{"r_backwater2_crit", Mod::Backwater2Crit}}},
    {"suppress2",  Replacing, {F{"r_suppress2_crit", Mod::Suppress2Crit}}},
    {"brokenaxe2", Replacing, {F{"r_brokenaxe2_crit", Mod::Brokenaxe2Crit}}},
    {"beheaded3",  Replacing, {F{"r_beheaded3_crit_demage", Mod::Beheaded3CritDemage}}},
    {"backwater3", Replacing, {F{"r_backwater3_crit_demage", Mod::Backwater3CritDemage}}},
    {"suppress3",  Replacing, {F{"r_suppress3_crit_demage", Mod::Suppress3CritDemage}}},
    {"brokenaxe3", Replacing, {F{"r_brokenaxe3_crit_demage", Mod::Brokenaxe3CritDemage}}},
    {"beheaded4",  Replacing, {F{"r_beheaded4_block", Mod::Beheaded4Block}}},
    {"backwater4", Replacing, {F{"r_backwater4_block", Mod::Backwater4Block}}},
    {"suppress4",  Replacing, {F{"r_suppress4_block", Mod::Suppress4Block}}},
    {"brokenaxe4", Replacing, {F{"r_brokenaxe4_dodge", Mod::Brokenaxe4Dodge}}},
    {"oilfire",    Replacing, {F{"r_oilfire_final_demage", Mod::OilfireFinalDemage}}},
    {"frostice",   Replacing, {F{"r_frostice_final_demage", Mod::FrosticeFinalDemage}}},

    // Control, damage over time, immunity and cleansing
    {"paralysis", Control, {F{"", Mod::Paralysis, 1}}, {}, {}, Marker::Paralysis},
    {"seal",      Control, {F{"", Mod::Seal, 1}},      {}, {}, Marker::Seal},
    {"ice",       Control, {F{"", Mod::Ice, 1}},       {}, {}, Marker::Ice},
    {"dizzy",     Control, {F{"", Mod::Dizzy, 1}},     {}, {}, Marker::Dizzy},
    {"poison", OverTime, {F{"r_per_demage"}}, {}, "poison", Marker::Poison, Mark::Avpoison},
    {"fire",   OverTime, {F{"r_per_demage"}}, {}, "fire",   Marker::Fire,   Mark::Avfire},
    {"avpoison",    Immunity, {}, {}, {}, {}, Mark::Avpoison},
    {"avfire",      Immunity, {}, {}, {}, {}, Mark::Avfire},
    {"avdizzy",     Immunity, {}, {}, {}, {}, Mark::Avdizzy},
    {"avice",       Immunity, {}, {}, {}, {}, Mark::Avice},
    {"avseal",      Immunity, {}, {}, {}, {}, Mark::Avseal},
    {"avparalysis", Immunity, {}, {}, {}, {}, Mark::Avparalysis},
    {"avweak",      Immunity, {}, {}, {}, {}, Mark::Avweak},
    {"clearpf", Clearing, {}, {}, "clearpf", {}, {}, {Marker::Poison, Marker::Fire}},
    {"cleardi", Clearing, {}, {}, "cleardi", {}, {}, {Marker::Dizzy, Marker::Ice}},
    {"clearsp", Clearing, {}, {}, "clearsp", {}, {}, {Marker::Seal, Marker::Paralysis}},
    {"clear",   Clearing, {}, {}, "clear",   {}, {}, {Marker::Poison, Marker::Fire, Marker::Dizzy, Marker::Ice, Marker::Seal, Marker::Paralysis}},

    // Timed states of heroes
    {"strong",  HeroState,  {F{"", Mod::Strong, 1}}, {}, {}, Marker::Strong},
    {"strong2", HeroStates, {F{"", Mod::Strong, 1}}, {}, {}, Marker::Strong2},
    {"smdef",   HeroState,  {F{"r_smdef_def", Mod::SMDef}}, {}, {}, Marker::Smdef},
    {"smdef2",  HeroStates, {F{"r_smdef_def", Mod::SMDef}}, {}, {}, Marker::Smdef2},
    {"satk",    HeroState,  {F{"r_satk_atk", Mod::SAtk}}, {}, {}, Marker::Satk},
    {"satk2",   HeroStates, {F{"r_satk_atk", Mod::SAtk}}, {}, {}, Marker::Satk2},
    {"invinshield",  HeroState,  {F{"", Mod::Invinshield, 1}, F{"invinshield_demage", Mod::InvinshieldDemage}}, {}, {}, Marker::Invinshield},
    {"invinshield2", HeroStates, {F{"", Mod::Invinshield, 1}, F{"invinshield_demage", Mod::InvinshieldDemage}}, {}, {}, Marker::Invinshield2},
    {"nodie",   HeroState,  {F{"", Mod::Nodie, 1}, F{"nodie_blood", Mod::NodieBlood, 0}}, {}, {}, Marker::Nodie},
    {"nodie2",  HeroStates, {F{"", Mod::Nodie, 1}, F{"nodie_blood", Mod::NodieBlood, 1}}, {}, {}, Marker::Nodie2},
    {"acrit",   HeroState,  {F{"", Mod::ACrit, 1}}, {}, {}, Marker::Acrit},
    {"acrit2",  HeroStates, {F{"", Mod::ACrit, 1}}, {}, {}, Marker::Acrit2},
    {"sdodge",  HeroState,  {F{"r_sdodge_dodge", Mod::SDodge}}, {}, {}, Marker::Sdodge},
    {"sdodge2", HeroStates, {F{"r_sdodge_dodge", Mod::SDodge}}, {}, {}, Marker::Sdodge2},
    {"blockshield",  HeroState,  {F{"r_blockshield_demage", Mod::BlockShield}}, {}, {}, Marker::Blockshield},
    {"blockshield2", HeroStates, {F{"r_blockshield_demage", Mod::BlockShield}}, {}, {}, Marker::Blockshield2},

    // Timed effects on an army or on the targets
    {"lighthouse", Lighthouse, {F{"r_lighthouse_demage"}}, {}, {}, Marker::Lighthouse},
    {"chains",     Chains,     {F{"r_chains_def"}, F{"r_chains_atk"}}, {}, "chains", Marker::Chains},
    {"puncture",   Puncture,   {F{"r_puncture_def", Mod::PunctureDef}}, {}, {}, Marker::Puncture},
    {"thickskin",  Thickskin,  {F{"r_thickskin_shield"}}, {}, {}, Marker::Thickskin},
    {"qiaobu",     Qiaobu,     {F{"r_qiaobu_atk"}, F{"r_qiaobu_def"}}, {}, {}, Marker::Qiaobu},

    // At once
    {"rlife",     Rlife,     {F{"r_rlife_blood"}}, {}, "rlife"},
    {"suckblood", Suckblood, {}, {}, "suckblood"},
    {"scure",     Scure,     {F{"r_scure_blood"}}, {}, "scure"},
    {"gpunish",   Gpunish,   {F{"r_gpunish_damage"}, F{"r_gpunish_sub_demage"}}, {}, "gpunish"},
    {"deadall",   Deadall,   {F{"r_deadall_blood"}}, {}, "deadall"},
    {"light",     Light,     {F{"r_rlife_blood"}}},

    // For one attack
    {"aim",         Aim},
    {"clife",       Clife,       {F{"clife_blood", Mod::None, 1}}},
    {"thornshield", Thornshield, {F{"r_thornshield_block"}, F{"r_thornshield_rebound"}}, {}, "thornshield"},
    {"invinaura",   Invinaura,   {F{"r_invinaura_rebound_demage"}}},
};

using enum MarkerLook::Kind;
using enum MarkerLook::Place;

constexpr MarkerLook kMarkers[] = {
    {},
    {"poison",       "ef_poison.plist",      {}, Frames, Middle},
    {"fire",         "ef_fire.plist",        {}, Frames, Middle},
    {"paralysis",    "ef_paralysis.png",     {Mod::Paralysis}, Still, Head, 0.5, 0},
    {"seal",         "ef_seal.png",          {Mod::Seal}, Still, Head, 0.5, 0},
    {"ice",          "ef_ice.plist",         {Mod::Ice}, Frames, Feet, 0.5, 0},
    {"dizzy",        "ef_dizzy.plist",       {Mod::Dizzy}, Frames, Head},
    {"strong",       "ef_strong.png",        {Mod::Strong}, Still, Head, 0.5, 0},
    {"strong2",      "ef_strong.png",        {Mod::Strong}, Still, Head, 0.5, 0},
    {"smdef",        "ef_smdef.png",         {Mod::SMDef}, Still, Head, 0.5, 0},
    {"smdef2",       "ef_smdef.png",         {Mod::SMDef}, Still, Head, 0.5, 0},
    {"satk",         "ef_satk.png",          {Mod::SAtk}, Still, Head, 0.5, 0},
    {"satk2",        "ef_satk.png",          {Mod::SAtk}, Still, Head, 0.5, 0},
    {"invinshield",  "ef_invin_ani.png",     {Mod::Invinshield, Mod::InvinshieldDemage}, Blinking, Middle},
    {"invinshield2", "ef_invin_ani.png",     {Mod::Invinshield, Mod::InvinshieldDemage}, Blinking, Middle},
    {"nodie",        "ef_nodie.png",         {Mod::Nodie, Mod::NodieBlood}, Still, Head, 0.5, 0},
    {"nodie2",       "ef_nodie.png",         {Mod::Nodie, Mod::NodieBlood}, Still, Head, 0.5, 0},
    {"acrit",        "ef_acrit.png",         {Mod::ACrit}, Still, Head, 0.5, 0},
    {"acrit2",       "ef_acrit.png",         {Mod::ACrit}, Still, Head, 0.5, 0},
    {"sdodge",       "ef_sdodge.png",        {Mod::SDodge}, Still, Head, 0.5, 0},
    {"sdodge2",      "ef_sdodge.png",        {Mod::SDodge}, Still, Head, 0.5, 0},
    {"blockshield",  "ef_block_ani.png",     {Mod::BlockShield}, Blinking, Middle},
    {"blockshield2", "ef_block_ani.png",     {Mod::BlockShield}, Blinking, Middle},
    {"lighthouse",   "ef_lighthouse.png",    {Mod::Lighthouse, Mod::LighthouseDemage}, Still, Head, 0.5, 0},
    {"puncture",     "ef_puncture.png",      {Mod::PunctureDef}, Still, Head, 0.5, 0.2},
    {"thickskin",    "ef_thickskin_ani.png", {Mod::ThickskinShield}, Blinking, Middle},
    {"qiaobu",       "ef_qiaobu.png",        {Mod::QiaobuNatk, Mod::QiaobuSatk, Mod::QiaobuPdef, Mod::QiaobuMdef}, Still, Head, 0.5, 0},
    {"chains",       "ef_sdef.png",          {Mod::ChainsDef}, Still, Head, 0.5, 0},
    {"chains_atk",   "ef_atk_2.png",         {Mod::ChainsAtk}, Still, Head, 0.5, 0},
};
// clang-format on

static_assert(std::size(kMarkers) == static_cast<std::size_t>(Marker::Count));

}  // namespace

const BufferKind* findBuffer(std::string_view key) {
    static const std::vector<const BufferKind*> sorted = [] {
        std::vector<const BufferKind*> all;
        for (const BufferKind& kind : kBuffers) all.push_back(&kind);
        std::ranges::sort(all, {}, &BufferKind::key);
        return all;
    }();
    const auto found = std::ranges::lower_bound(sorted, key, {}, &BufferKind::key);
    return found != sorted.end() && (*found)->key == key ? *found : nullptr;
}

std::span<const BufferKind> allBuffers() { return kBuffers; }

const MarkerLook& markerLook(Marker marker) { return kMarkers[static_cast<std::size_t>(marker)]; }

}  // namespace qv::fight
