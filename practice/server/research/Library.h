// What the books of a lord's library give him.
#pragma once

#include "practice/server/Gains.h"

namespace qv {

void booksGive(const Call&, const AddGain&);  // with the spells and charms that work now
Value spellRows(const Call&);  // those he has found, with what they do for him and the time that they still work

}  // namespace qv
