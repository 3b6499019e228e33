// A thing's own words, from the upper left corner of their place; longer ones can be scrolled.
#pragma once

#include "engine/Node.h"
#include "kit/text/RichTexts.h"

namespace qv {

void addDescription(Node& parent, const Value& words, const Rect& place, const qvdisplay::NewRichTextOptions&);

}  // namespace qv
