// What the client reports of a battle: who won and what it has cost, signed and enciphered. The digest covers the
// session, the battle's own mark and the result.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

struct FightReport {
    Value flag{};  // of the battle, as the server sent it
    bool won = false;
    Value data = Value::record();  // `dead`, `star`, `cur_blood`, `total_blood`; of a skipped battle `sweep` 1
    int stageType = 0;             // where the way out leads
};

std::string signatureOf(const FightReport&, std::string_view token, std::string_view key);
std::string enciphered(const FightReport&);  // the parameter `sdata`

}  // namespace qv
