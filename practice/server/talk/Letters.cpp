#include "practice/server/talk/Letters.h"

#include "base/Entries.h"
#include "practice/server/Stock.h"

namespace qv {

// Whoever writes without end pushes out only what is like it.
void put(Call& call, Value letter) {
    constexpr int kMostAlike = 50;
    letter.set("mid", "m" + std::to_string(call.server.world().number("mail")));
    letter.set("sent", call.now);
    letter.set("is_new", letter["tab"].is(kSent) ? 0 : 1);
    Value all = Value::list({letter});
    int alike = 1;
    for (const Value& row : call.lord["mail"].rows()) {
        const bool isAlike = row["tab"].same(letter["tab"]) && row["title"].same(letter["title"]);
        if (!isAlike || ++alike <= kMostAlike || row["award"].present()) all.push(row);
    }
    call.lord.set("mail", all);
}

Value letterOf(const Value& lord, const Value& mid) { return entryWith(lord["mail"], "mid", mid); }

Claim awardOf(const Value& letter) { return {letter, "taken", letter["award"].size() > 0, letter["award"]}; }

void openLettersWith(Call& call, int cid) {
    for (Value letter : call.lord["mail"].rows()) {
        if (!awardOf(letter).brings(cid)) continue;
        letter.set("is_new", 0);
        claim(call, awardOf(letter));
        const std::string from = "信件“" + letter["title"].text() + "”的附件";  // he has not asked for it
        show(call, Value{{"type", 9}, {"list", Value::list({from})}, {"offset_y", -170}});
    }
}

bool hasEnough(Call& call, int cid, double number) {
    if (itemsOf(call.lord, cid) < number) openLettersWith(call, cid);
    return itemsOf(call.lord, cid) >= number;
}

}  // namespace qv
