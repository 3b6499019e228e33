#include "practice/server/talk/Letters.h"

namespace qv {

void put(Call& call, Value letter) {
    letter.set("mid", "m" + std::to_string(call.server.world().number("mail")));
    letter.set("sent", call.now);
    letter.set("is_new", letter["tab"].is(kSent) ? 0 : 1);
    Value all = Value::list({letter});
    for (const Value& row : call.lord["mail"].rows()) all.push(row);
    call.lord.set("mail", all);
}

Value letterOf(const Value& lord, const Value& mid) {
    for (const Value& row : lord["mail"].rows())
        if (row["mid"].sameText(mid)) return row;
    return {};
}

std::string withoutBrackets(std::string name) {
    std::erase_if(name, [](char sign) { return sign == '[' || sign == ']'; });
    return name;
}

Claim awardOf(const Value& letter) { return {letter, "taken", letter["award"].size() > 0, letter["award"]}; }

}  // namespace qv
