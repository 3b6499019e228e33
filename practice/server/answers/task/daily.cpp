// The tasks of every day: their points fill boxes, which midnight empties.
#include <algorithm>

#include "constant/gameSys.h"
#include "constant/serverApi/main.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/items/Claims.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

Value daily() { return practiceData("tasks")["daily"]; }

int pointsToday(const Call& call) {
    int points = 0;
    for (const Value& task : daily()["tasks"].rows()) {
        if (doneToday(call.lord, task["deed"].text(), call.now) >= task["need"].num())
            points += task["point"].integer();
    }
    return points;
}

Claim boxOf(const Call& call, std::size_t number) {
    const Value box = daily()["boxes"].at(number - 1);
    return {
        marksOf(call.lord), "daily box " + std::to_string(number), pointsToday(call) >= box["point"].num(),
        box["award"], dayOf(call.now)};
}

Value boxes(const Call& call) {
    Value rows = Value::list();
    for (std::size_t i = 1; i <= daily()["boxes"].size(); ++i)
        rows.push(
            {{"box_id", i},
             {"point", daily()["boxes"].at(i - 1)["point"]},
             {"status", static_cast<int>(boxOf(call, i).state())}});
    return rows;
}

Value page(Call& call) {
    Value rows = Value::list(), finished = Value::list();
    for (const Value& entry : daily()["tasks"].rows()) {
        const Value task = forPeople(entry, isUndead(call.lord)), shown = task["face"];
        const int need = task["need"].integer();
        const int have = std::min(need, doneToday(call.lord, task["deed"].text(), call.now));
        Value row = Value{
            {"face", face(shown.at(0).integer(), shown.at(1).integer(), "")},
            {"do_num", have},
            {"need_num", need},
            {"status", have >= need ? 1 : 0},
            {"btn", jump(task["jump"].integer())}};
        for (const char* field : {"title", "describe", "point"}) row.set(field, task[field]);
        (have >= need ? finished : rows).push(row);
    }
    for (const Value& row : finished.rows()) rows.push(row);
    return reply(
        {{"task_point", pointsToday(call)},
         {"max_point", daily()["most"]},
         {"task_list", rows},
         {"box_list", boxes(call)}});
}

Value box(Call& call) {
    const Value row = boxes(call).at(call.parm["box_id"].integer() - 1);
    if (!row.present()) return refuse("没有这只宝箱");
    return reply(
        {{"award_list", awardFaces(daily()["boxes"].at(row["box_id"].integer() - 1)["award"])},
         {"button_status", row["status"]},
         {"box_point", row["point"]}});
}

Value takeBox(Call& call) {
    const auto number = static_cast<std::size_t>(call.parm["box_id"].num());
    const Claim box = boxOf(call, number);
    if (box.state() == Claim::Shut) return refuse("新的一天，宝箱要重新攒满");  // it was full when he saw it
    const Value refusal = claim(call, box);
    return refusal.present() ? refusal : reply({{"box_list", boxes(call)}});
}

}  // namespace

void dailyTasks(Server& server) {
    server.afterRequest([](Call& call) {
        int ready = 0;
        for (std::size_t i = 1; i <= daily()["boxes"].size(); ++i)
            ready += boxOf(call, i).state() == Claim::Open ? 1 : 0;
        remind(call.lord, gameSys::kREDDOT_TASK_DAY, ready);
    });
    server.on(serverApi::main_task_list, page);
    server.on(serverApi::main_task_point_box, box);
    server.on(serverApi::main_task_point_award, takeBox);
}

}  // namespace qv
