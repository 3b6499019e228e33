#include "practice/server/Stock.h"

#include <algorithm>

#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/others.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"

namespace qv {
namespace {

// Kept as a mere number; goods that are produced have a record.
bool isPlain(const std::string& kind) {
    constexpr int kPlain[] = {moneySys::kGold, moneySys::kGems, moneySys::kWarStars, moneySys::kCredit};
    return std::ranges::any_of(kPlain, [&](int plain) { return kind == std::to_string(plain); });
}

Value record(const Value& lord, const std::string& kind) { return lord["userdata"]["r_money" + kind]; }

Value wayToMore(const std::string& kind) {
    switch (std::atoi(kind.c_str())) {
        case moneySys::kGems:
            return button("充 值", jump(gameSys::kJump_Action_10));
        case moneySys::kCredit:
            return button("捐 献", jump(gameSys::kJump_Action_81));
        default:
            return button("补 充", request(serverApi::opt_item_panel, Value{{"cid", kind}}));
    }
}

}  // namespace

double moneyOf(const Value& lord, const std::string& kind) {
    return isPlain(kind) ? lord["userdata"]["v_money" + kind].num() : record(lord, kind)["value"].num();
}

void addMoney(Value lord, const std::string& kind, double amount) {
    const auto left = static_cast<std::int64_t>(std::max(0.0, moneyOf(lord, kind) + amount));
    if (isPlain(kind))
        lord["userdata"].set("v_money" + kind, left);
    else
        record(lord, kind).set("value", left);
}

bool pay(Value lord, const std::string& kind, double amount) {
    if (amount < 0 || moneyOf(lord, kind) < amount) return false;
    addMoney(lord, kind, -amount);
    if (kind == std::to_string(moneySys::kGems)) lord.set("spent", lord["spent"].num() + amount);  // for his VIP level
    return true;
}

Value refuseMoney(const std::string& kind) {
    if (kind == std::to_string(moneySys::kWarStars))
        return refuse("战星不足，在竞技场挑战可以赢得更多");  // he is there
    const Value ways = Value::list({wayToMore(kind), button("取 消", Value::record())});
    return Value{{"ok", 0}, {"msg", {{"type", 0}, {"content", moneyName(kind) + "不足"}, {"button", ways}}}};
}

Value askForGems(Call& call, std::string_view path, double amount, const std::string& forWhat) {
    if (moneyOf(call.lord, moneySys::kGems) < amount) return refuseMoney(moneySys::kGems);
    const std::string question = "花费" + numberText(amount) + "晶石，" + forWhat + "？";
    Value agreed = recordIn(call.lord, "agreed");
    if (!agreed[question].present())
        if (const Value asked = askFirst(call, path, question); asked.present()) return asked;
    agreed.set(question, 1);
    return {};
}

std::string moneyName(const std::string& kind) { return practiceData("items")["money"][kind].text(); }

Value moneyFace(const std::string& kind, int quality) {
    Value shown = face(faceKind::kProp, std::stoi(kind), moneyName(kind), quality);
    shown.set("tips", practiceData("items")["moneyUse"][kind]);
    return shown;
}

int itemsOf(const Value& lord, int cid) { return lord["bag"][std::to_string(cid)].integer(); }

void addItems(Value lord, int cid, int number) {
    const int left = itemsOf(lord, cid) + number;
    recordIn(lord, "bag").set(std::to_string(cid), left > 0 ? Value(left) : Value());
}

void useItems(Call& call, int cid, int number) {
    addItems(call.lord, cid, -number);
    did(call, "use", number);
}

}  // namespace qv
