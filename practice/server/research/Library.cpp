// The library: books that a lord finds by his deeds. Lore gives its gains for good, spells for a while.
#include "practice/server/research/Library.h"

#include <algorithm>
#include <cmath>
#include <ctime>

#include "constant/bookKind.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/master.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/task/Goals.h"

namespace qv {
namespace {

constexpr std::string_view kCast = "/master/cast";

const Value& books() { return practiceData("books"); }
double castAt(const Call& call, const Value& book) { return call.lord["spells"][book["id"].text()].num(-1e9); }
double worksUntil(const Call& call, const Value& spell) { return castAt(call, spell) + spell["lasts"].num() * 3600; }
double restsUntil(const Call& call, const Value& book) { return worksUntil(call, book) + book["rests"].num() * 3600; }
bool works(const Call& call, const Value& book) {
    if (!progress(call.lord, book["goal"]).reached()) return false;
    return !book["type"].is(bookKind::kSpell) || worksUntil(call, book) > call.now;
}
double worksFor(const Call& call, const Value& spell) { return std::ceil(worksUntil(call, spell) - call.now); }

// A spell names the hour until which it works, which stays true as long as its page is open.
std::string statusOf(const Call& call, const Value& book) {
    if (!progress(call.lord, book["goal"]).reached()) return "[color=#B9A37A]未获得[/color]";
    if (!works(call, book)) return "[color=#FFD65A]可启用[/color]";
    if (!book["type"].is(bookKind::kSpell)) return "[color=#A9D86E]生效中[/color]";
    const auto end = static_cast<std::time_t>(worksUntil(call, book));
    std::tm then{};
    ::localtime_r(&end, &then);
    char hour[8];
    std::strftime(hour, sizeof hour, "%H:%M", &then);
    return "[color=#A9D86E]生效至" + std::string(hour) + "[/color]";
}

Value page(Call& call) {
    const std::string wanted = call.parm["type"].text();
    Value rows = Value::list();
    for (const Value& book : books()["books"].rows()) {
        if (!wanted.empty() && book["type"].text() != wanted) continue;
        const bool found = progress(call.lord, book["goal"]).reached();
        Value row = face(faceKind::kBook, book["id"].integer(), book["name"].text(), 3);
        row.merge(
            {{"light", found ? 1 : 0},
             {"content", book["text"]},
             {"from", book["from"]},
             {"status", statusOf(call, book)}});
        if (found && book["type"].is(bookKind::kSpell) && !works(call, book)) {
            const double rest = std::ceil(restsUntil(call, book) - call.now);
            if (rest > 0)
                row.set("remain_cd", rest);
            else
                row.set("btn", request(kCast, Value{{"id", book["id"]}}));
        }
        rows.push(row);
    }
    return reply({{"magic", rows}});
}

Value cast(Call& call) {
    for (const Value& book : books()["books"].rows()) {
        if (!book["id"].sameText(call.parm["id"])) continue;
        if (!book["type"].is(bookKind::kSpell) || !progress(call.lord, book["goal"]).reached())
            return refuse("还没有获得这本魔法书");
        if (restsUntil(call, book) > call.now) return refuse("冷却状态中");
        recordIn(call.lord, "spells").set(book["id"].text(), call.now);
        did(call, "spell");
        tell(call, "《" + book["name"].text() + "》生效了");
        return page(call);
    }
    return refuse("没有这本魔法书");
}

double charmLasts(const Call& call, const std::string& cid) { return call.lord["charms"][cid].num() - call.now; }

// How many spells wait to be cast, and when the next one will.
void remindOfSpells(Call& call) {
    constexpr int kSettled = 4;
    if (castleLevel(call.lord) < kSettled) return;  // he has a roof to mend first
    const bool isFirstLook = !call.lord["spells_found"].present();
    int ready = 0;
    double next = 0;
    for (const Value& book : books()["books"].rows()) {
        if (!book["type"].is(bookKind::kSpell) || !progress(call.lord, book["goal"]).reached()) continue;
        Value seen = recordIn(call.lord, "spells_found");
        if (!seen[book["id"].text()].present()) {
            seen.set(book["id"].text(), 1);
            if (!isFirstLook && restsUntil(call, book) <= call.now)  // else it stood there before, or he uses it
                tell(call, "图书馆多了一本魔法书《" + book["name"].text() + "》，可以启用");
        }
        const double rested = restsUntil(call, book);
        if (rested <= call.now)
            ++ready;
        else
            next = next > 0 ? std::min(next, rested) : rested;
    }
    remind(call.lord, gameSys::kREDDOT_USE_PLUS, ready);
    call.lord["userdata"].set("remind_addition_time_at", next);
}

}  // namespace

void booksGive(const Call& call, const AddGain& add) {
    const auto addAll = [&add](const Value& gains) {
        for (const std::string& what : gains.keys()) add(what, gains[what].num());
    };
    for (const Value& book : books()["books"].rows())
        if (works(call, book)) addAll(book["gains"]);
    for (const std::string& cid : call.lord["charms"].keys())
        if (charmLasts(call, cid) > 0) addAll(item(std::stoi(cid))["use"]["gains"]);
}

Value spellRows(const Call& call) {
    Value rows = Value::list();
    for (const Value& book : books()["books"].rows()) {
        if (!book["type"].is(bookKind::kSpell) || !progress(call.lord, book["goal"]).reached()) continue;
        Value row = face(faceKind::kBook, book["id"].integer(), "", 3);
        row.set("title", "[color=#FFD65A]" + book["name"].text() + "[/color]");
        row.set("tips", book["text"]);
        if (works(call, book)) {
            const double lasts = book["lasts"].num() * 3600;
            row.merge(
                {{"content", "[color=#7CE86A]生效中[/color]"}, {"time", worksFor(call, book)}, {"total_time", lasts}});
        } else {
            const bool rests = restsUntil(call, book) > call.now;
            row.merge(
                {{"content", rests ? "冷却中" : "可以启用"},
                 {"button", {{"title", "前 往"}, {"action", 2}, {"url", bookKind::kOpensLibrary}}}});
        }
        rows.push(row);
    }
    for (const std::string& cid : call.lord["charms"].keys()) {
        if (charmLasts(call, cid) <= 0) continue;
        Value row = itemRow(call.lord, std::stoi(cid));
        row.merge(
            {{"title", "[color=#FFD65A]" + row["name"].text() + "[/color]"},
             {"content", "[color=#7CE86A]生效中[/color]"},
             {"time", std::ceil(charmLasts(call, cid))},
             {"total_time", item(std::stoi(cid))["use"]["hours"].num() * 3600}});
        rows.push(row);
    }
    return rows;
}

void library(Server& server) {
    server.afterRequest(remindOfSpells);
    server.on(serverApi::master_magic_panel, page);
    server.on(kCast, cast);
}

}  // namespace qv
