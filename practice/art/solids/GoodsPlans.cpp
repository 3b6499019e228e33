// Goods: one solid serves as icon, bag picture and award. All are drawn 188 wide and shown at 94 or smaller.
#include "Site.h"

namespace art {

using namespace masonry;

namespace {

const Paint kGold(Metal, 0xE8A92E), kSilver(Metal, 0xB9C2CC), kWood(Plank, 0x8A5A32, 0x4A2F1A, 0.5f),
    kPaper(Plain, 0xE6D3A2), kGlass(Metal, 0xDCE8F0), kDark(Plain, 0x2A2030);

void good(Plans& plans, const std::string& name, float scale, float oy, std::function<void(Site&)> make) {
    plans["i_" + name] = {188, 188, scale, 94, oy, std::move(make)};
}

void resources(Plans& plans) {
    good(plans, "gold", 30, 118, [](Site& site) {
        for (int pile = 0; pile < 5; ++pile) {
            float x[] = {-1.1f, 0.5f, -0.4f, 1.3f, 0.9f}, y[] = {-0.4f, -1.1f, 0.9f, 0.5f, 1.7f};
            int high[] = {6, 8, 4, 5, 2};
            for (int i = 0; i < high[pile]; ++i)
                site.round(
                    x[pile] + hash(i, pile) * 0.12f, y[pile] + hash(i, pile, 1) * 0.12f, i * 0.24f, 0.66f, 0.66f, 0.2f,
                    kGold);
            site.round(x[pile], y[pile], high[pile] * 0.24f - 0.04f, 0.42f, 0.42f, 0.05f, Paint(Metal, 0xFFD36A));
        }
    });
    good(plans, "gem", 42, 132, [](Site& site) {
        Paint paint = Paint(Metal, 0x2F8FE8);
        paint.second = rgb(0x2F8FE8);
        site.hip(0, 0, 1.35f, 2.7f, 2.7f, 0.62f, 1.6f, 1.6f, paint, 0.3f);
        site.poly(
            {0, 0, 0}, 0.3f,
            {{{1, 0, -1}, 0},
             {{-1, 0, -1}, 0},
             {{0, 1, -1}, 0},
             {{0, -1, -1}, 0},
             {{0, 0, 1}, 1.36f},
             {{0.72f, 0.72f, -1}, 0.02f},
             {{-0.72f, 0.72f, -1}, 0.02f},
             {{0.72f, -0.72f, -1}, 0.02f}},
            {1.4f, 1.4f, 0}, 1.36f, paint);
        site.ball(-0.2f, 0.9f, 1.75f, 0.12f, Paint(Glow, 0xFFFFFF));
    });
    good(plans, "wood", 31, 116, [](Site& site) {
        int k = 0;
        for (int r = 0; r < 3; ++r)
            for (int i = 0; i < 3 - r; ++i, k++)
                for (int j = 0; j < 14; ++j) {
                    float y = -1.5f + j * 0.24f;
                    site.ball(
                        -1.15f + i * 1.1f + r * 0.55f, y, 0.52f + r * 0.92f, 0.55f,
                        j == 13 ? Paint(Plain, 0xD9A868) : kWood.size(0.3f), 1);
                }
    });
    good(plans, "stone", 32, 112, [](Site& site) {
        Paint block = Paint(Rock, 0xAFAA9E, 0xC9C4B6);
        site.box(-0.8f, -0.6f, 0, 1.5f, 1.4f, 1.0f, block, 0.15f);
        site.box(0.9f, -0.5f, 0, 1.4f, 1.4f, 1.05f, block, -0.2f);
        site.box(0, 1.1f, 0, 1.6f, 1.1f, 0.95f, block, 0.1f);
        site.box(0, -0.3f, 1.02f, 1.5f, 1.3f, 0.95f, block, 0.5f);
    });
    good(plans, "iron", 33, 112, [](Site& site) {
        Paint bar = Paint(Metal, 0x8FA0B4);
        for (int r = 0; r < 2; ++r)
            for (int i = 0; i < 3 - r; ++i)
                site.hip(-1.15f + i * 1.12f + r * 0.56f, 0, r * 0.66f, 1.04f, 2.9f, 0.62f, 0.72f, 2.5f, bar);
    });
    good(plans, "mithril", 34, 126, [](Site& site) {
        Paint paint = Paint(Glow, 0x58B8D8);
        paint.material = Metal;
        paint.colour = rgb(0x7FE0F0);
        site.crystal(0, 0, 0, 1.05f, paint);
        site.crystal(1.2f, 0.2f, 0, 0.62f, paint);
        site.crystal(-0.4f, 1.3f, 0, 0.55f, paint);
        site.crystal(-1.1f, -0.4f, 0, 0.7f, paint);
        site.rock(0, 0.4f, -0.2f, 1.7f, 0.55f, 4, Paint(Rock, 0x6A7080, 0x8890A0));
    });
    good(plans, "food", 33, 132, [](Site& site) {
        Paint grain = Paint(Plain, 0xE8B83E), stalk = Paint(Plain, 0xC08A2A);
        for (int i = 0; i < 26; ++i) {
            float turn = hash(i, 1) * 6.28f, r = 0.2f + hash(i, 2) * 0.55f, length = 1.6f;
            for (int j = 0; j < 9; ++j) {
                float up = j / 8.0f, off = r * (up < 0.4f ? 1.2f - up * 1.6f : 0.56f + (up - 0.4f) * 2.0f);
                site.ball(
                    std::cos(turn) * off, std::sin(turn) * off, 0.15f + up * length * 1.8f, j > 5 ? 0.17f : 0.07f,
                    j > 5 ? grain : stalk, 1.4f);
            }
        }
        site.round(0, 0, 1.05f, 0.5f, 0.5f, 0.34f, Paint(Plain, 0xB03A2E));
    });
}

// Of four ranks, closed and open.
void chests(Plans& plans) {
    for (int rank = 0; rank < 4; ++rank)
        for (int open = 0; open < 2; ++open)
            good(plans, "chest" + std::to_string(rank + 1) + (open ? "o" : ""), 33, 118, [rank, open](Site& site) {
                Paint body = rank == 0   ? kWood
                             : rank == 1 ? Paint(Plank, 0x3F6E8E, 0, 0.5f)
                             : rank == 2 ? Paint(Plank, 0x8E2E34, 0, 0.5f)
                                         : Paint(Plank, 0x5A2F86, 0, 0.5f),
                      rim = rank == 0   ? Paint(Metal, 0x8C6A4A)
                            : rank == 1 ? kSilver
                                        : kGold;
                site.box(0, 0, 0, 3.2f, 2.1f, 1.35f, body);
                for (float x : {-1.5f, 0.0f, 1.5f}) site.box(x, 0, -0.02f, 0.3f, 2.24f, 1.4f, rim);
                site.box(0, 0, 1.2f, 3.34f, 2.24f, 0.2f, rim);
                if (open) {
                    site.box(0, -1.25f, 1.35f, 3.2f, 0.3f, 1.5f, body);
                    site.box(0, -1.2f, 2.75f, 3.3f, 0.4f, 0.2f, rim);
                    for (int i = 0; i < 26; ++i)
                        site.ball(
                            -1.3f + hash(i, 1) * 2.6f, -0.7f + hash(i, 2) * 1.4f, 1.35f + hash(i, 3) * 0.35f, 0.25f,
                            i % 5 ? kGold : Paint(Glow, i & 1 ? 0xE0503A : 0x48B0E8), 0.5f);
                } else {
                    for (int i = 0; i < 9; ++i) {
                        float turn = 3.1416f * (i + 0.5f) / 9;
                        site.box(
                            0, std::cos(turn) * 0.95f, 1.35f + std::sin(turn) * 0.72f - 0.12f, 3.2f, 0.5f, 0.26f, body);
                        for (float x : {-1.5f, 0.0f, 1.5f})
                            site.box(
                                x, std::cos(turn) * 1.0f, 1.38f + std::sin(turn) * 0.78f - 0.12f, 0.3f, 0.5f, 0.28f,
                                rim);
                    }
                    site.box(0, 1.16f, 0.85f, 0.62f, 0.16f, 0.75f, kGold);
                    site.ball(0, 1.25f, 1.25f, 0.12f, kDark);
                }
            });
}

void potions(Plans& plans) {
    const std::uint32_t liquid[] = {0xE0342E, 0x2E7FE0, 0x43B83A, 0xE8B02A, 0xA64AE0, 0x3AD0C8};
    for (int i = 0; i < 6; ++i) {
        const std::uint32_t tone = liquid[i];
        good(plans, "potion" + std::to_string(i + 1), 37, 134, [tone](Site& site) {
            Paint paint = Paint(Metal, tone);
            paint.second = paint.colour;
            site.ball(0, 0, 1.05f, 1.1f, paint, 0.95f);
            site.round(0, 0, 1.9f, 0.42f, 0.36f, 0.75f, kGlass);
            site.round(0, 0, 2.6f, 0.52f, 0.52f, 0.16f, kGlass);
            site.round(0, 0, 2.72f, 0.33f, 0.38f, 0.42f, Paint(Plank, 0xA87848, 0, 0.3f));
            site.round(0, 0, 2.0f, 0.5f, 0.5f, 0.14f, kGold);
            site.ball(-0.1f, 0.82f, 1.5f, 0.17f, Paint(Glow, 0xFFFFFF), 1);
            site.ball(-0.35f, 0.93f, 1.0f, 0.08f, Paint(Glow, 0xFFFFFF), 1);
        });
    }
}

void books(Plans& plans) {
    const std::uint32_t cover[] = {0x8E2E2A, 0x2A5A8E, 0x3A7A3A, 0x7A3A8E, 0xB07A2A, 0x2A2A38};
    for (int i = 0; i < 6; ++i) {
        const std::uint32_t tone = cover[i];
        good(plans, "book" + std::to_string(i + 1), 34, 112, [tone](Site& site) {
            float turn = 0.35f;
            Paint leather = Paint(Plain, tone);
            site.box(0, 0, 0, 2.9f, 2.2f, 0.16f, leather, turn);
            site.box(0.05f, 0, 0.16f, 2.7f, 2.0f, 0.62f, kPaper, turn);
            for (int leaf = 0; leaf < 4; ++leaf)
                site.box(0.05f, 0, 0.24f + leaf * 0.14f, 2.72f, 2.02f, 0.03f, Paint(Plain, 0xB89A64), turn);
            site.box(0, 0, 0.78f, 2.9f, 2.2f, 0.18f, leather, turn);
            site.box(0, 0, 0.95f, 2.3f, 1.6f, 0.03f, kGold, turn);
            site.box(0, 0, 0.97f, 2.15f, 1.45f, 0.03f, leather, turn);
            site.ball(0, 0, 1.0f, 0.42f, kGold, 0.35f);
            site.ball(0, 0, 1.1f, 0.24f, Paint(Glow, tone ^ 0x604020), 0.6f);
            for (int right : {-1, 1})
                for (int back : {-1, 1})
                    site.box(
                        (right * 1.28f) * std::cos(turn) - back * 0.93f * std::sin(turn),
                        (right * 1.28f) * std::sin(turn) + back * 0.93f * std::cos(turn), 0.74f, 0.42f, 0.42f, 0.26f,
                        kGold, turn);
        });
    }
}

void things(Plans& plans) {
    good(plans, "scroll", 35, 112, [](Site& site) {
        for (int i = 0; i < 26; ++i) {
            float x = -1.45f + i * 0.116f;
            site.ball(x, -0.5f, 0.5f, 0.5f, i < 2 || i > 23 ? Paint(Plain, 0x9A6A3A) : kPaper, 1);
        }
        site.box(0, 0.5f, 0.12f, 2.5f, 1.9f, 0.08f, kPaper);
        for (int k = 0; k < 4; ++k)
            site.box(-0.1f, 0.25f + k * 0.36f, 0.2f, 1.9f - (k == 3) * 0.8f, 0.09f, 0.02f, Paint(Plain, 0x7A5A34));
        site.round(0.8f, 1.15f, 0.2f, 0.34f, 0.34f, 0.1f, Paint(Plain, 0xC0302A));
    });
    good(plans, "hourglass", 37, 138, [](Site& site) {
        site.round(0, 0, 0, 1.05f, 1.05f, 0.26f, kGold);
        site.round(0, 0, 3.05f, 1.05f, 1.05f, 0.26f, kGold);
        site.round(0, 0, 0.26f, 0.82f, 0.14f, 1.4f, Paint(Metal, 0x9FD0E8));
        site.round(0, 0, 1.66f, 0.14f, 0.82f, 1.4f, Paint(Metal, 0x9FD0E8));
        site.round(0, 0, 0.27f, 0.86f, 0.2f, 0.75f, Paint(Plain, 0xF0B23A));
        for (int i = 0; i < 3; ++i) {
            float turn = i * 2.094f + 0.5f;
            site.round(std::cos(turn) * 0.92f, std::sin(turn) * 0.92f, 0.2f, 0.09f, 0.09f, 2.9f, kGold);
        }
    });
    good(plans, "sack", 34, 124, [](Site& site) {
        Paint hemp = Paint(Plain, 0xB98E58);
        site.ball(0, 0, 0.95f, 1.25f, hemp, 0.85f);
        site.round(0, 0, 1.8f, 0.5f, 0.42f, 0.3f, hemp);
        site.round(0, 0, 2.0f, 0.34f, 0.75f, 0.55f, hemp);
        site.round(0, 0, 1.95f, 0.47f, 0.47f, 0.16f, Paint(Plain, 0x8E2E2A));
        for (int i = 0; i < 7; ++i)
            site.round(1.0f + hash(i, 1) * 0.9f, 0.8f + hash(i, 2) * 0.8f, 0, 0.36f, 0.36f, 0.14f, kGold);
        site.round(0.62f, 0.95f, 0.85f, 0.01f, 0.01f, 0.01f, kGold);
    });
    good(plans, "anvil", 34, 118, [](Site& site) {
        Paint steel = Paint(Metal, 0x7A8494);
        site.box(0, 0, 0, 2.0f, 1.2f, 0.42f, steel);
        site.box(0, 0, 0.42f, 1.0f, 0.8f, 0.8f, steel);
        site.box(0.1f, 0, 1.2f, 2.7f, 1.1f, 0.62f, steel);
        site.round(-1.5f, 0, 1.35f, 0.1f, 0.1f, 0.1f, steel);
        site.box(0.2f, 0.1f, 1.85f, 0.35f, 0.3f, 0.3f, kWood);
        site.box(0.5f, 0.4f, 2.0f, 2.2f, 0.2f, 0.2f, kWood, 0.5f);
        site.box(-0.35f, -0.05f, 1.85f, 0.6f, 1.1f, 0.6f, Paint(Metal, 0xB8C2CE), 0.5f);
    });
    good(plans, "orb", 38, 128, [](Site& site) {
        site.round(0, 0, 0, 0.95f, 0.6f, 0.5f, kGold);
        Paint paint = Paint(Metal, 0x7A3AD8);
        paint.second = paint.colour;
        site.ball(0, 0, 1.55f, 1.15f, paint);
        site.ball(-0.3f, 0.8f, 2.0f, 0.2f, Paint(Glow, 0xF0D8FF));
        for (int i = 0; i < 5; ++i)
            site.ball(
                hash(i, 1) * 1.2f - 0.1f, 0.7f + hash(i, 3) * 0.3f, 1.1f + hash(i, 2) * 0.9f, 0.06f,
                Paint(Glow, 0xE8C8FF));
    });
}

// Of eight colours: round, cut, and set in gold.
void gems(Plans& plans) {
    const std::uint32_t tones[] = {0xE0302A, 0x2F7FE8, 0x35B84A, 0xE8A828, 0xB048E0, 0x38C8D8, 0xE8E8F0, 0xE8602A};
    for (int i = 0; i < 8; ++i)
        for (int rank = 0; rank < 3; ++rank) {
            const std::uint32_t tone = tones[i];
            good(
                plans, "stone" + std::to_string(i + 1) + static_cast<char>('a' + rank), 40, 124,
                [tone, rank](Site& site) {
                    Paint paint = Paint(Metal, tone);
                    if (rank == 0) {
                        site.ball(0, 0, 1.0f, 1.25f, paint, 0.8f);
                    } else if (rank == 1)
                        site.crystal(0, 0, -0.3f, 1.25f, paint);
                    else {
                        site.crystal(0, 0, -0.1f, 1.15f, paint);
                        for (int k = 0; k < 12; ++k)
                            site.ball(std::cos(k * 0.5236f) * 1.3f, std::sin(k * 0.5236f) * 1.3f, 0.3f, 0.17f, kGold);
                        site.round(0, 0, 0, 1.35f, 1.2f, 0.25f, kGold);
                    }
                    site.ball(-0.25f, 0.72f, rank == 2 ? 2.0f : 1.45f, 0.12f, Paint(Glow, 0xFFFFFF));
                });
        }
}

// Of the workshop, in four grades each.
void materials(Plans& plans) {
    static const std::uint32_t bars[] = {0xB87333, 0x4F7396, 0xE8C060, 0x8A6AE0},
                               cloths[] = {0xB89A70, 0x4E8E5A, 0x3F74B8, 0xB04A8A},
                               ores[] = {0xA0643A, 0x7A8A98, 0x4AB0C8, 0xC05AE0},
                               hides[] = {0x9A6A42, 0x6E4A34, 0x4E5A40, 0x5A3A60};
    for (int grade = 0; grade < 4; ++grade) {
        const std::string number = std::to_string(grade + 1);
        good(plans, "ingot" + number, 33, 116, [grade](Site& site) {
            const Paint b = Paint(Metal, bars[grade]);
            for (int i = 0; i < 3; ++i) site.hip(-1.2f + i * 1.2f, 0.3f, 0, 0.95f, 2.6f, 0.62f, 0.62f, 2.2f, b);
            for (int i = 0; i < 2; ++i) site.hip(-0.6f + i * 1.2f, 0.2f, 0.62f, 0.95f, 2.6f, 0.62f, 0.62f, 2.2f, b);
            site.hip(0, 0.1f, 1.24f, 0.95f, 2.6f, 0.62f, 0.62f, 2.2f, b);
        });
        good(plans, "cloth" + number, 34, 122, [grade](Site& site) {
            const Paint c = Paint(Plain, cloths[grade]), band = Paint(Metal, 0xE8A92E);
            for (int i = 0; i < 3; ++i) {
                const float x = -1.0f + i * 1.0f, z = i == 1 ? 0.85f : 0;
                for (int k = 0; k < 22; ++k) site.ball(x * 0.7f, -1.5f + k * 0.14f, 0.55f + z, 0.56f, c);
                for (float y : {-0.8f, 0.8f}) site.ball(x * 0.7f, y, 0.55f + z, 0.6f, band, 1);
            }
        });
        good(plans, "ore" + number, 34, 116, [grade](Site& site) {
            const Paint vein = Paint(Glow, ores[grade]), rock = Paint(Rock, 0x7E766C, 0x8E867A);
            site.rock(-0.5f, -0.4f, 0, 1.5f, 1.8f, 3 + grade, rock);
            site.rock(1.1f, 0.3f, 0, 1.1f, 1.2f, 8 + grade, rock);
            site.rock(-0.3f, 1.3f, 0, 0.9f, 0.8f, 12 + grade, rock);
            for (int i = 0; i < 9; ++i)
                site.crystal(
                    -1.0f + hash(i, grade) * 2.4f, 0.5f + hash(i, grade, 1) * 1.3f, 0.2f + hash(i, grade, 2) * 0.7f,
                    0.26f + 0.2f * hash(i, grade, 3), vein);
        });
        good(plans, "hide" + number, 34, 118, [grade](Site& site) {
            const Paint h = Paint(Plain, hides[grade]), cord = Paint(Plain, 0xE0C890);
            for (int i = 0; i < 4; ++i)
                site.hip(0.05f * i, 0, i * 0.34f, 2.9f - 0.1f * i, 2.3f, 0.34f, 2.6f, 2.0f, h, 0.06f * i);
            site.box(0, 0, 0, 3.0f, 0.2f, 1.42f, cord);
            site.box(0, 0, 0, 0.2f, 2.4f, 1.42f, cord);
            site.ball(0, 0, 1.5f, 0.26f, cord);
        });
        good(plans, "dust" + number, 36, 126, [grade](Site& site) {
            site.round(0, 0, 0, 1.2f, 1.35f, 0.9f, Paint(Plain, hides[(grade + 1) % 4]));
            site.round(0, 0, 0.9f, 1.35f, 0.55f, 0.8f, Paint(Plain, hides[(grade + 1) % 4]));
            site.round(0, 0, 1.65f, 0.6f, 0.6f, 0.14f, Paint(Metal, 0xE8A92E));
            site.round(0, 0, 1.78f, 0.5f, 0.95f, 0.4f, Paint(Plain, hides[(grade + 1) % 4]));
            for (int i = 0; i < 12; ++i)
                site.ball(
                    std::cos(static_cast<float>(i)) * 0.6f, std::sin(static_cast<float>(i)) * 0.6f, 2.15f, 0.24f,
                    Paint(Glow, ores[grade]));
        });
        good(plans, "plank" + number, 33, 116, [grade](Site& site) {
            static const std::uint32_t woods[] = {0xB08050, 0x8A5A32, 0x5E3A2A, 0x9AA0A8};
            for (int i = 0; i < 5; ++i)
                site.box(
                    -0.2f + 0.1f * (i % 2), -1.1f + (i % 3) * 1.0f, i < 3 ? 0 : 0.4f, 3.2f, 0.85f, 0.36f,
                    Paint(Plank, woods[grade], 0x3A2414, 0.5f), 0.05f * i);
        });
    }
}

}  // namespace

void goodsPlans(Plans& plans) {
    resources(plans);
    chests(plans);
    potions(plans);
    books(plans);
    things(plans);
    gems(plans);
    materials(plans);
}

}  // namespace art
