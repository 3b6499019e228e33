#include "practice/server/worldmap/Onlookers.h"

#include <algorithm>
#include <cmath>

#include "constant/serverApi/pushes.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {
namespace {

constexpr double kSight = 26;  // steps

std::vector<Value> onlookers(const Call& call, int from, int to) {
    std::vector<Value> found;
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys())
        if (const Value lord = lords[key], place = lord["looks_at"]; place.present() && !lord["sees_fiend"].present() &&
                                                                     !lord.same(call.lord) &&
                                                                     passes(from, to, place.integer()))
            found.push_back(lord);
    return found;
}

void tellEach(Call& call, int from, int to, int packet, const std::function<Value(Call&)>& news) {
    for (const Value& lord : onlookers(call, from, to)) {
        Call there = call.server.callOf(lord);
        call.server.send(lord["userdata"]["uid"].integer(), packet, Value{{"data", news(there)}});
    }
}

}  // namespace

void lookAt(Call& call, int place) { call.lord.set("looks_at", place); }

bool passes(int from, int to, int place) {
    const Point start = pointOf(from), end = pointOf(to), here = pointOf(place);
    const double x = end.x - start.x, y = end.y - start.y, square = x * x + y * y;
    const double part =
        square > 0 ? std::clamp(((here.x - start.x) * x + (here.y - start.y) * y) / square, 0.0, 1.0) : 0;
    return std::hypot(start.x + part * x - here.x, start.y + part * y - here.y) <= kSight;
}

void tellOnlookers(Call& call, int from, int to, const std::function<Value(Call& onlooker)>& news) {
    tellEach(call, from, to, serverApi::socket_worldqueue_back, news);
}

void tellPlace(Call& call, int place) {
    const Value now = landRecord(call, place);
    also(call, "world", now.present() ? Value{{"new_build", now}} : Value{{"remove_id", place}});
}

void showToOthers(Call& call, int place) {
    tellEach(call, place, place, serverApi::socket_worldmovehome_back, [place](Call& there) {
        const Value now = landRecord(there, place);
        return now.present() ? Value{{"new_build", now}} : Value{{"remove_id", place}};
    });
}

}  // namespace qv
