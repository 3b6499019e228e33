// The treasure hunt: dice lead along the boards of the day; every day begins on the first one.
#include <algorithm>

#include "constant/gameSys.h"
#include "constant/serverApi/act.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

Value data() { return practiceData("fortune")["hunt"]; }
std::size_t boards() { return data()["boards"].size(); }

std::size_t boardNumber(const Value& place) { return static_cast<std::size_t>(place["board"].num()); }
Value boardOf(const Value& place) { return data()["boards"].at(std::min(boardNumber(place), boards() - 1)); }
bool isOver(const Value& place) { return boardNumber(place) >= boards(); }  // for today
bool prizeWaits(const Value& place) {
    return !isOver(place) && place["cell"].num() + 1 >= static_cast<double>(boardOf(place)["path"].size());
}

// Where the lord stands: the board and the cell. Nobody loses a prize that he has reached because the day ends: the new
// one begins when he has taken it.
Value standing(Call& call) {
    const Value place = call.lord["hunt"];
    if (!place["day"].is(dayOf(call.now)) && !prizeWaits(place))
        call.lord.set("hunt", Value{{"day", dayOf(call.now)}, {"board", 0}, {"cell", 0}});
    return call.lord["hunt"];
}

int freeThrows(const Call& call) {
    if (const Value place = call.lord["hunt"]; place["day"].is(dayOf(call.now)) && isOver(place)) return 0;
    return std::max(0, data()["throws"].integer() - doneToday(call.lord, "throw", call.now));
}

Value point(const Value& cell) { return Value{{"x", cell.at(0)}, {"y", cell.at(1)}}; }

Value board(Call& call, const Value& place) {
    const Value path = boardOf(place)["path"];
    Value cells = Value::list();
    for (std::size_t i = 0; i < path.size(); ++i) {
        Value cell = point(path.at(i));
        const Value marked = path.at(i).at(2), taken = place["taken"][std::to_string(i)];
        if (marked.present() || taken.present()) {
            Value award = awardFaces(Value::list({marked.present() ? marked : taken})).at(0);
            if (taken.present()) award.set("award_status", 1);
            cell.set("award", award);
        }
        cells.push(cell);
    }
    Value here = point(path.at(place["cell"].integer()));
    here.set("current", static_cast<int>(std::min(boardNumber(place) + 1, boards())));
    return Value{
        {"map", cells},
        {"act_duobao", here},
        {"stage_id", static_cast<int>(boardNumber(place)) + 1},
        {"stage_name", boardOf(place)["name"]},
        {"reset", "每日零点，星宫重排"},
        {"times", freeThrows(call)},
        {"t_times", data()["throws"]},
        {"need_money", data()["price"]},
        {"curr_day", place["day"]}};
}

Value prizeFace(const Value& prize) {
    const Value faces = awardFaces(prize);
    return faces.size() == 1 ? faces.at(0)
                             : Value{{"type", 98}, {"sort", 4}, {"name", "星宫宝箱"}, {"merge_face", faces}};
}

Value page(Call& call) {
    visited(call.lord, "duobao");
    const Value place = standing(call);
    Value prizes = Value::list(), shown = board(call, place);
    for (std::size_t i = 0; i < boards(); ++i) prizes.push(prizeFace(data()["boards"].at(i)["prize"]));
    shown.set("award", prizes);
    if (isOver(place)) shown.set("msg", "今天的星宫已经走完");
    return reply(shown);
}

Value stageClear(const Value& place) {
    const Value prize = boardOf(place)["prize"];
    return Value{
        {"title", boardOf(place)["name"].text() + " 已点亮"},
        {"face", prizeFace(prize)},
        {"button", prize.size() > 1 ? 1 : 2}};
}

Value go(Call& call) {
    Value place = standing(call);
    if (const Value day = call.parm["curr_day"]; day.present() && !day.sameText(place["day"]))
        return refuse("新的一天，星宫已经重排");
    if (isOver(place)) return refuse("今天的星宫已经走完，明日再来");
    const Value path = boardOf(place)["path"];
    const int last = static_cast<int>(path.size()) - 1, from = place["cell"].integer();
    Value answer = Value{{"t_times", data()["throws"]}};
    if (from < last) {
        const bool free = freeThrows(call) > 0;
        if (!free) {
            const double price = data()["price"].num();
            if (const Value asked = askForGems(call, serverApi::act_duobao_go, price, "继续投掷"); asked.present())
                return asked;
            pay(call.lord, moneySys::kGems, price);
            answer.set("const_money3", price);
        }
        did(call, "throw");
    }
    const int thrown = 1 + randomBelow(6), to = std::min(last, from + thrown);
    Value line = Value::list();
    for (int i = from + 1; i <= to; ++i) line.push(point(path.at(i)));
    place.set("cell", to);
    const Value cell = path.at(to);
    answer.merge(Value::record(
        {{"rand_num", thrown}, {"line", line}, {"act_duobao", point(cell)}, {"times", freeThrows(call)}}));
    // Where nothing is marked there is still a trifle to be found.
    const Value find = data()["finds"].at(randomBelow(static_cast<int>(data()["finds"].size())));
    if (const bool marked = cell.at(2).present(); marked || to < last) {
        const Value prize = marked ? cell.at(2) : Value::list({std::to_string(moneySys::kGold), find.at(1)});
        addGoods(call, Value::list({prize}));
        recordIn(place, "taken").set(std::to_string(to), prize);
        Value won = awardFaces(Value::list({prize})).at(0);
        const std::string words = "  " + won["name"].text() + "×" + won["num"].text();
        won.erase("num");  // the words tell it
        answer.set(
            "msg",
            Value{
                {"content", Value::list({Value::list(
                                {Value{{"type", 0}, {"content", marked ? "获得" : find.at(0).text() + "  "}},
                                 Value{{"type", 2}, {"content", won}}, Value{{"type", 0}, {"content", words}}})})}});
    }
    if (to == last) answer.set("stage_clear", stageClear(place));
    return reply(answer);
}

Value claim(Call& call) {
    Value place = standing(call);
    if (!prizeWaits(place)) return refuse("还没有走到终点");
    const Value prize = boardOf(place)["prize"];
    const Value won = Value::list({prize.at(randomBelow(static_cast<int>(prize.size())))});
    addGoods(call, won);
    place.set("board", place["board"].num() + 1);
    if (!isOver(place)) {  // the last board stays as he has left it
        place.set("cell", 0);
        place.erase("taken");
    }
    place = standing(call);
    Value answer = Value{{"award_list", awardFaces(prize)}, {"my_award", awardFaces(won).at(0)}};
    if (!isOver(place))
        answer.set("next_stage", board(call, place));
    else
        answer.set("status", 2);
    return reply(answer);
}

}  // namespace

void hunt(Server& server) {
    server.afterRequest([](Call& call) {
        remind(call.lord, gameSys::kREDDOT_FindBOX, freeThrows(call) + (prizeWaits(call.lord["hunt"]) ? 1 : 0));
    });
    server.on(serverApi::act_duobao, page);
    server.on(serverApi::act_duobao_go, go);
    server.on(serverApi::act_stage_clear_award, claim);
}

}  // namespace qv
