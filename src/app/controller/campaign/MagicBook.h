// The magic book that a chapter hides: what it is, and the moment in which it is won.
#pragma once

#include <functional>

#include "base/Value.h"

namespace qv {

class BaseCtrl;

void showMagicBook(BaseCtrl& page, const Value& book);
void showChapterCleared(BaseCtrl& page, const Value& book);

}  // namespace qv
