// Ground of the city layers and of the battlefield.
#include "Site.h"

namespace art {

using namespace masonry;

std::map<std::string, Land> lands() {
    std::map<std::string, Land> m;
    auto wave = [](float base, float amp, float len, int seed) {
        return [=](float x) {
            return base - amp * (noise(x / len, 1, seed) * .75f + noise(x / len * 2.7f, 2, seed) * .25f);
        };
    };
    Land far;
    far.w = 2675, far.h = 330, far.seed = 3, far.scale = 7, far.edge = wave(96, 84, 210, 4), far.hazeTop = .46f,
    far.hazeBottom = .16f, far.dryness = .2f;
    m["g_city2"] = far;
    Land mid;
    mid.w = 3473 + 2 * 60,  // its layer may be drawn a little too far
        mid.h = 560, mid.seed = 11, mid.scale = 15.5f, mid.edge = wave(58, 46, 300, 9), mid.hazeTop = .10f,
    mid.hazeBottom = 0;
    for (int i = 0; i < 8; i++) {
        float x = 60 + i * 470.f, y = 292 + 36 * ((i * 7) % 3 - 1.f), X = x + 470,
              Y = 292 + 36 * ((i * 7 + 7) % 3 - 1.f);
        mid.roads.push_back({x, y, X, Y, 30});
        mid.roads.push_back({x + 190, y - 4, x + 120.f + (i % 2) * 190, 560, 26});
        mid.roads.push_back({x + 300, y, x + 250.f + (i % 3) * 60, 110, 20});
    }
    m["g_city3"] = mid;
    Land front;
    front.w = 2326, front.h = 230, front.seed = 23, front.scale = 18, front.edge = wave(46, 34, 240, 17),
    front.dryness = .36f;
    m["g_city5"] = front;
    for (std::string n : {"g_city2", "g_city3", "g_city5"}) {  // the same strips for the undead city
        Land d = m[n];
        d.low = rgb(0x333C3C), d.mid = rgb(0x4C5958), d.high = rgb(0x747E82), d.dry = rgb(0x5E566C),
        d.stone = rgb(0x7C788A), d.joint = rgb(0x34363C), d.haze = rgb(0x8E8CB8), d.cool = 1;
        m[n + "_2"] = d;
    }
    Land field;
    field.w = 1400, field.h = 760, field.seed = 31, field.scale = 17, field.dryness = .46f,
    field.edge = wave(34, 26, 260, 5), field.hazeTop = .22f;
    field.roads = {};
    m["g_field1"] = field;
    return m;
}

}  // namespace art
