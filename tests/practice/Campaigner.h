// Watches the battles that the practice server sends, as the client would, and reports them.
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

    fight::Outcome fought(const Value& battle) const {
        const fight::ReadRecord read = fight::readFightRecord(battle);
        REQUIRE_MESSAGE(read.record, read.refusal);
        for (const std::string& note : read.notes) FAIL_CHECK(note);
        const auto seed = static_cast<std::uint32_t>(battle["info"]["seed"].whole());
        return fight::fightOut({.record = read.record, .seed = seed, .events = false});
    }

    Value report(const Value& battle, bool skipped = false) {
        const Value data = skipped ? Value{{"sweep", 1}} : Value::record();
        const std::string sign = getMd5Value(token + settings.fightMd5Key + battle["flag"].text() + "1");
        const Value text = Value::record(
            {{"fight", Value::record({{"result", 1}, {"data", data}})}, {"flag", battle["flag"]}, {"sign", sign}});
        return ask(serverApi::fight_result, Value::record({{"sdata", encryptData(text.json(), settings.cipherKey)}}));
    }

    // True: won.
    bool conquer(int stage) {
        const Value battle = battleOf(ask(serverApi::fight_stage_normal, Value::record({{"id", stage}})));
        return report(battle)["data"]["result"]["win"].is(1);
    }
};

}  // namespace qv
