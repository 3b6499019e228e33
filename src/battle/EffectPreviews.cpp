// What a monster on the world map shows of its great attack, on its own view and at nobody.
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "battle/EffectPlan.h"

namespace qv::fight {

namespace {

// Everything at one place plays like a layer of the table: see EffectTable.h.
struct Piece {
    int skill;
    std::string_view file;
    Point at;  // from the middle of the view
    double scale, anchorX, anchorY, z, start, delay;
    int copies = 1;  // in the same place
};
// clang-format off
constexpr Piece kPieces[] = {
    {3040, "3040/ani_hyn_bp",   {0, -20}, 3.5, 0.5,    0.5,    -1,  0, 1.25},
    {3130, "3130/ani_kds_cc",   {0, 0},   2,   0.5,    0.5,    -10, 0, 1, 3},
    {3130, "3130/ani_kds_xzx",  {0, 0},   2,   0.5182, 0.23,   0,   4, 1, 3},
    {3130, "3130/ani_kds_ks",   {0, -128}, 2,  0.5,    0,      0,   0, 1, 3},
    {3160, "3160/ani_gzdg_dz",  {0, 0},   3,   0.5,    0.5,    -10, 0, 1},
    {3160, "3160/ani_gzdg_xt",  {0, 0},   2,   0.5182, 0.23,   0,   4, 1},
    {3160, "3160/ani_gzdg_jh",  {0, 0},   2,   0.5,    0,      0,   0, 1},
    {3170, "3170/ani_egzs_gj",  {0, -34}, 1.2, 1,      0.19,   34,  0, 1},
    {3170, "3170/ani_egzs_gj",  {0, -34}, -1.2, 1,     0.19,   34,  0, 1},  // below 0: mirrored
    {3170, "3170/ani_egzs_gj",  {0, -34}, 1.2, 1,      0.19,   34,  4, 1},
    {3170, "3170/ani_egzs_gj",  {0, -34}, -1.2, 1,     0.19,   34,  4, 1},
    {3170, "3170/ani_egzs_gj",  {0, -34}, 1.2, 1,      0.19,   34,  8, 1},
    {3170, "3170/ani_egzs_gj",  {0, -34}, -1.2, 1,     0.19,   34,  8, 1},
    {3330, "3330/ani_dlzs_fz",  {0, 0},   2.2, 0.5,    0.5867, 100, 0, 1},
    {4070, "4070/ani_dyah_bq",  {0, 0},   3,   0.5,    0.5,    0,   0, 1},
    {4070, "4070/ani_dyah_ah",  {0, 0},   2,   0.5182, 0.23,   0,   4, 1},
};
// clang-format on

// The same all around the monster, one after the other as chance has it.
struct Ring {
    int skill, points;
    int waits;              // up to so many tenths of a second
    std::string_view file;  // ".png": a still picture
    double scale;
    double falls;           // comes down from so far to the left; 0: appears where it belongs
    double turn;            // of its picture, beside that of the fall
    std::string_view then;  // at the same point, once the first has ended
    double radius = 0;      // 0: just within the view
};
constexpr Ring kRings[] = {
    {3080, 12, 10, "3080/ani_mfzs_hq", 1.2, 200, -90, "3080/ani_mfzs_dl"},
    {3100, 8, 8, "3100/ani_yxss_j", 1.2, 0, 0, "3100/ani_yxss_j"},
    {3120, 12, 10, "3120/bz.png", 1.2, -200, 0, "3120/ani_hbnf_bp"},
    {3140, 12, 10, "3140/ani_fnzn_j", 1.2, 300, 0, "3140/ani_fnzn_dl"},
    {3200, 5, 1, "3200/ani_yjem_yh", 1.6, 0, 0, "", 138},
    {3290, 8, 8, "3100/ani_yxss_j", 1.2, 0, 0, "3100/ani_yxss_j"},
    {3310, 12, 10, "3310/ani_aygs_j", 1.2, 200, 0, "3310/ani_aygs_dl"},
    {4010, 8, 8, "4010/ani_cqys_p", 1.2, 0, 0, "4010/ani_cqys_z"},
    {4080, 6, 8, "4080/ani_swfb_fb", 1.8, 0, 0, ""},
};
constexpr double kUnit = 0.08, kFall = 0.3, kInwards = 30;
constexpr int kSteady = 3040;  // its frames keep their time, too

FxSprite spriteOf(std::string_view file) {
    return {.on = FxSprite::Caster, .file = file, .play = file.ends_with(".png") ? FxSprite::Still : FxSprite::Once};
}

// Plans point at their sprites, so these stay for good.
struct Sprites {
    std::array<FxSprite, std::size(kPieces)> pieces;
    std::array<FxSprite, std::size(kRings)> first, then;

    Sprites() {
        for (std::size_t i = 0; i < pieces.size(); ++i) {
            pieces[i] = spriteOf(kPieces[i].file);
            pieces[i].anchorX = kPieces[i].anchorX;
            pieces[i].anchorY = kPieces[i].anchorY;
        }
        for (std::size_t i = 0; i < first.size(); ++i)
            first[i] = spriteOf(kRings[i].file), then[i] = spriteOf(kRings[i].then);
    }
};

void addRing(FxPlan& plan, const Ring& ring, const FxSprite& first, const FxSprite& then, const FxPreview& view) {
    const double unit = kUnit / view.speed;
    const double radius = ring.radius > 0 ? ring.radius : view.width / 2 - kInwards;
    const double plays = first.play == FxSprite::Still ? kFall : unit * view.framesOf(first.file);
    const double thenPlays = ring.then.empty() ? 0 : unit * view.framesOf(then.file);
    for (int i = 1; i <= ring.points; ++i) {
        const double angle = i * 2 * std::numbers::pi / ring.points;
        const Point at{view.width / 2 + radius * std::cos(angle), view.height / 2 + radius * std::sin(angle)};
        FxShown s{.sprite = &first, .frame = unit, .from = at, .to = at, .scaleX = ring.scale, .scaleY = ring.scale};
        s.z = view.height / 2 - at.y;
        s.start = view.chance(ring.waits) / 10.0;
        s.end = s.start + plays;
        if (ring.falls != 0) {
            s.from = {at.x - ring.falls, view.sky};
            s.degrees = -std::atan2(at.y - s.from.y, at.x - s.from.x) * 180 / std::numbers::pi + ring.turn;
            s.changes.push_back({FxChange::Fly, s.start, kFall});
            s.hit = s.start + kFall;
            s.end = std::max(s.end, s.hit);  // nothing vanishes in the air
        }
        plan.sprites.push_back(s);
        if (ring.then.empty()) continue;
        FxShown after{.sprite = &then, .frame = unit, .from = at, .to = at, .z = s.z};
        after.start = s.end;
        after.end = after.start + thenPlays;
        plan.sprites.push_back(after);
    }
}

}  // namespace

FxPlan planPreview(int skill, const FxPreview& view) {
    static const Sprites sprites;
    FxPlan plan;
    const double unit = skill == kSteady ? kUnit : kUnit / view.speed;
    for (std::size_t i = 0; i < std::size(kPieces); ++i) {
        const Piece& piece = kPieces[i];
        if (piece.skill != skill) continue;
        FxShown s{.sprite = &sprites.pieces[i], .start = piece.start * unit, .frame = piece.delay * unit};
        s.end = s.start + s.frame * view.framesOf(piece.file);
        s.from = s.to = {view.width / 2 + piece.at.x, view.height / 2 + piece.at.y};
        s.scaleX = piece.scale, s.scaleY = std::abs(piece.scale);
        s.z = piece.z;
        plan.sprites.insert(plan.sprites.end(), static_cast<std::size_t>(piece.copies), s);
    }
    for (std::size_t i = 0; i < std::size(kRings); ++i)
        if (kRings[i].skill == skill) addRing(plan, kRings[i], sprites.first[i], sprites.then[i], view);
    return plan;
}

}  // namespace qv::fight
