// Fights the battles that the practice server sends, as the client would, and reports them.
#pragma once

#include "battle/BattleSim.h"
#include "constant/serverApi/fight.h"
#include "native/Cipher.h"
#include "practice/Visitor.h"

namespace qv {

class Campaigner : public Visitor {
public:
    Value battleOf(const Value& answer) const {
        const auto text = decryptData(answer["fight"].text(), settings.cipherKey);
        return text ? Value::parse(*text).value_or(Value()) : Value();
    }

    fight::Outcome fought(const Value& battle, std::uint32_t seed = 1) const {
        const fight::ReadRecord read = fight::readFightRecord(battle);
        REQUIRE_MESSAGE(read.record, read.refusal);
        for (const std::string& note : read.notes) FAIL_CHECK(note);
        return fight::fightOut({.record = read.record, .seed = seed, .events = false});
    }

    Value report(const Value& battle, const fight::Outcome& outcome, double seconds = 60) {
        clock.advance(seconds);
        const int result = outcome.end == fight::Outcome::Won ? 1 : 0;
        const Value data = Value::record(
            {{"dead", outcome.dead},
             {"star", outcome.star},
             {"cur_blood", outcome.curBlood},
             {"total_blood", outcome.totalBlood}});
        const std::string sign =
            getMd5Value(token + settings.fightMd5Key + battle["flag"].text() + std::to_string(result));
        const Value text = Value::record(
            {{"fight", Value::record({{"result", result}, {"data", data}})}, {"flag", battle["flag"]}, {"sign", sign}});
        return ask(serverApi::fight_result, Value::record({{"sdata", encryptData(text.json(), settings.cipherKey)}}));
    }

    // True: won.
    bool conquer(int stage, std::uint32_t seed = 1) {
        const Value battle = battleOf(ask(serverApi::fight_stage_normal, Value::record({{"id", stage}})));
        return report(battle, fought(battle, seed))["data"]["result"]["win"].is(1);
    }
};

}  // namespace qv
