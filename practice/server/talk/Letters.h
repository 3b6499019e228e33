// Letters to lords, who hold them in their record under `mail`, the newest first.
#pragma once

#include "practice/server/Server.h"
#include "practice/server/items/Claims.h"

namespace qv {

// The tabs of the mail screen.
inline constexpr int kNews = 1, kReports = 2, kFromLords = 3, kSent = 4;

// With `tab`, `title`, `face` ([kind, picture]), `content` (blocks) and perhaps `award`, goods to be taken once, or
// `invites`, the number of the guild that asks the lord to join.
void put(Call&, Value letter);

Value letterOf(const Value& lord, const Value& mid);                       // absent: he has none such
inline constexpr std::string_view kShareReport = "/message/share_report";  // the button under each report

Claim awardOf(const Value& letter);  // the goods that lie in it

// Nobody lacks or buys what lies in his letters: those that hold such a thing are opened, and he gets all that is
// there.
void openLettersWith(Call&, int cid);
bool hasEnough(Call&, int cid, double number);  // perhaps after such a look

}  // namespace qv
