// The house of the stars: a wheel of prizes, one of whose segments leads to nine cards.

#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/act.h"
#include "constant/serverApi/room.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

constexpr std::string_view kOpenCards = "/act/cards", kLeaveCards = "/act/leave_cards", kShuffle = "/act/shuffle_cards",
                           kRecord = "/act/card_record";
constexpr int kSegments = 12, kCards = 9;

const Value& data() { return practiceData("fortune"); }
int die() { return data()["die"].integer(); }

Value priceOf(const Call& call, double number) {
    Value price = itemRow(call.lord, die());
    price.merge({{"card_id", die()}, {"need_num", number}});
    return price;
}

bool payDice(Call& call, double number) {
    if (!hasEnough(call, die(), number)) return false;
    addItems(call.lord, die(), -static_cast<int>(number));
    return true;
}

Value gotten(const Value& prize) {
    const Value won = awardFaces(Value::list({prize})).at(0);
    return banner(won, "获得[color=#FFD65A]" + won["name"].text() + "×" + won["num"].text() + "[/color]");
}

// The cards ---------------------------------------------------------------------------------------------------------

void mix(Value rows) {
    for (int i = static_cast<int>(rows.size()) - 1; i > 0; --i) {
        const auto here = static_cast<std::size_t>(i), there = static_cast<std::size_t>(randomBelow(i + 1));
        const Value row = rows.at(here);
        rows.setAt(here, rows.at(there));
        rows.setAt(there, row);
    }
}

// Three kinds of cards lie under the nine: prizes, doubles, and the great prize that ends the game. It stays the same
// however often they are dealt.
void deal(Call& call) {
    const Value last = call.lord["cards"]["last"];
    Value cards = Value::list();
    const Value prizes = data()["cards"]["prizes"];
    const int doubles = data()["cards"]["doubles"].integer();
    const int first = randomBelow(static_cast<int>(prizes.size()));
    for (int i = 0; i < kCards; ++i)
        cards.push(i == 0 ? Value("last") : i <= doubles ? Value("double") : prizes.at((first + i) % prizes.size()));
    mix(cards);
    call.lord.set(
        "cards", Value{
                     {"cards", cards},
                     {"turned", Value::record()},
                     {"times", 1},
                     {"last", last.present() ? last : data()["cards"]["last"].at(randomBelow(3))}});
}

double cardPrice(const Call& call) { return data()["cardPrice"].at(call.lord["cards"]["turned"].keys().size()).num(); }

// Nobody pays for cards that he has not begun to turn.
double shufflePrice(const Value& game) { return game["turned"].size() > 0 ? 2 : 0; }

Value faceOf(const Value& table, std::size_t place) {
    const Value card = table["cards"].at(place);
    if (card.text() == "double") return face(faceKind::kGoods, 9720, "奖励翻倍", 4);
    Value shown = awardFaces(Value::list({card.text() == "last" ? table["last"] : card})).at(0);
    if (card.text() == "last") shown.set("show_spac", 1);
    const bool isGems =
        shown["type"].is(faceKind::kProp) && shown["ico"].is(moneySys::kGems);  // these show their number anyway
    if (shown["num"].num() > 1 && !isGems)
        shown.merge({{"ui_num", shown["num"]}, {"attr", 1}});  // stands on the picture
    return shown;
}

Value table(const Call& call) {
    const Value game = call.lord["cards"];
    Value cards = Value::list();
    for (std::size_t i = 0; i < kCards; ++i) {
        const bool turned = game["turned"][std::to_string(i + 1)].present();
        Value card = turned ? faceOf(game, i) : Value::record();
        card.set("state", turned || game["over"].is(1) ? 1 : 0);
        cards.push(card);
    }
    const std::string price = numberText(shufflePrice(game));
    Value shuffle = button(price == "0" ? "重新洗牌" : "洗牌 " + price + "枚", request(kShuffle), 1),
          leave = button("收 手", request(kLeaveCards), 2);
    shuffle.set("action", 0);
    return Value{
        {"action", 1},
        {"price", priceOf(call, cardPrice(call))},
        {"list", cards},
        {"button", Value::list({shuffle, button("奖励一览", request(kRecord), 3), leave})}};
}

Value turn(Call& call) {
    Value game = call.lord["cards"];
    const int number = call.parm["pos"].integer();
    const std::string place = std::to_string(number);
    if (!game.present() || number < 1 || number > kCards || game["turned"][place].present() || game["over"].is(1))
        return refuse("这张牌不能再翻了");
    if (!payDice(call, cardPrice(call))) return refuseItem(die());
    const Value card = game["cards"].at(number - 1);
    game["turned"].set(place, game["turned"].size() + 1);
    if (card.text() == "double") {
        game.set("times", game["times"].num() * 2);
        Value answer = table(call);
        answer.set(
            "msg",
            banner(faceOf(game, static_cast<std::size_t>(number) - 1), "翻倍！下一份奖励×" + game["times"].text()));
        return reply(answer);
    }
    Value prize = (card.text() == "last" ? game["last"] : card).copy();
    prize.setAt(1, prize.at(1).num() * game["times"].num());
    game.set("times", 1);
    addGoods(call, Value::list({prize}));
    if (card.text() == "last") game.set("over", 1);
    Value answer = table(call);
    if (card.text() != "last") {
        answer.set("msg", gotten(prize));
        return reply(answer);
    }
    const Value won = awardFaces(Value::list({prize})).at(0);
    answer.set(
        "msg", Value{
                   {"type", 0},
                   {"title", "巨额奖牌"},
                   {"content", "群星为你停了一瞬。获得[color=#FFD65A]" + won["name"].text() + "×" + won["num"].text() +
                                   "[/color]"},
                   {"button", Value::list({button("确 定", request(kLeaveCards))})}});
    return reply(answer);
}

// All nine cards of this game, or of the last one: first those that were turned, then the others, which do not tell
// where they lie.
Value record(Call& call) {
    const Value game = call.lord[call.lord["cards"].present() ? "cards" : "last_cards"];
    Value cards = Value::list(), hidden = Value::list();
    for (std::size_t i = 0; i < kCards && game.present(); ++i) {
        Value card = faceOf(game, i);
        const Value order = game["turned"][std::to_string(i + 1)];
        card.set("msg", Value{{"state", order.present() ? 1 : 0}, {"order", order.num()}});
        (order.present() ? cards : hidden).push(card);
    }
    mix(hidden);
    for (const Value& card : hidden.rows()) cards.push(card);
    return reply({{"list", cards}, {"btn", Value::list()}});
}

bool freeCardWaits(const Call& call) {
    const Value game = call.lord["cards"];
    return game.present() && !game["over"].is(1) && cardPrice(call) == 0;
}

// Who has turned up a double, and no prize since, would lose it.
Value askToLose(const Call& call, std::string_view path) {
    const Value game = call.lord["cards"];
    if (game["times"].num() <= 1 || game["over"].is(1)) return {};
    return askFirst(call, path, "翻倍还没有用上，现在停下就会失去它。确定吗？");
}

Value leave(Call& call) {
    const Value question = freeCardWaits(call)
                               ? askFirst(call, kLeaveCards, "还有一张牌可以免费翻开，现在收手就会失去它。确定吗？")
                               : askToLose(call, kLeaveCards);
    if (question.present()) return question;
    if (call.lord["cards"].present()) call.lord.set("last_cards", call.lord["cards"]);
    call.lord.erase("cards");
    return reply({{"action", 1}, {"retAction", 1}});
}

// The wheel ---------------------------------------------------------------------------------------------------------

Value wheel(Call& call) {
    visited(call.lord, "luopan");
    openLettersWith(call, die());  // his invitation brings some
    if (call.lord["cards"].present()) return reply(table(call));
    Value segments = Value::list();
    for (std::size_t i = 0; i < kSegments; ++i) {
        const Value segment = data()["wheel"].at(i);
        segments.push({{"ico", segment.at(0)}, {"num", segment.at(1).at(1)}});
    }
    return reply(
        {{"action", 0}, {"list", segments}, {"wait_time", 0}, {"price", priceOf(call, data()["price"].num())}});
}

std::size_t drawn() {
    int sum = 0;
    for (std::size_t i = 0; i < kSegments; ++i) sum += data()["wheel"].at(i).at(2).integer();
    int left = randomBelow(sum);
    std::size_t segment = 0;
    while ((left -= data()["wheel"].at(segment).at(2).integer()) >= 0) ++segment;
    return segment;
}

Value spin(Call& call) {
    const Value toCards{{"action", 1}, {"url", std::string(kOpenCards)}, {"param", Value::record()}};
    if (call.lord["cards"].present()) return reply(toCards);  // the wheel stands until they are put away
    if (!payDice(call, data()["price"].num())) return refuseItem(die());
    did(call, "spin");
    const std::size_t segment = drawn();
    const Value prize = data()["wheel"].at(segment).at(1);
    Value answer =
        Value::record({{"rand_num", segment + 1}, {"action", 0}, {"price", priceOf(call, data()["price"].num())}});
    if (!prize.present()) {
        deal(call);
        answer.merge(toCards);
        return reply(answer);
    }
    addGoods(call, Value::list({prize}));
    // It rises beside the wheel's button: who touches a banner there would pay for another turn.
    const Value won = awardFaces(Value::list({prize})).at(0);
    const Value row = Value::list(
        {Value{{"type", 2}, {"content", won}},
         Value{{"content", " 获得" + won["name"].text() + "×" + won["num"].text()}, {"color", "FFD65A"}}});
    Value message{{"type", 4}, {"content", Value::list({row})}};
    if (prize.at(0).is(die())) message.set("get_num", prize.at(1));
    return Value{{"data", answer}, {"award_data", message}};
}

}  // namespace

void fortune(Server& server) {
    server.afterRequest([](Call& call) {
        const int turns = itemsOf(call.lord, die()) / data()["price"].integer();
        remind(call.lord, gameSys::kREDDOT_LUCKY_DRAW, turns + (freeCardWaits(call) ? 1 : 0));
    });
    server.on(serverApi::act_luopan, wheel);
    server.on(serverApi::act_luopan_go, spin);
    server.on(kOpenCards, wheel);
    server.on(serverApi::act_fanpai, turn);
    server.on(kLeaveCards, leave);
    server.on(kRecord, record);
    server.on(serverApi::room_zhanxing_info, record);
    server.on(kShuffle, [](Call& call) {
        if (!call.lord["cards"].present() || call.lord["cards"]["over"].is(1)) return refuse("这一局已经结束");
        if (const Value question = askToLose(call, kShuffle); question.present()) return question;
        if (!payDice(call, shufflePrice(call.lord["cards"]))) return refuseItem(die());
        deal(call);
        return reply(table(call));
    });
}

}  // namespace qv
