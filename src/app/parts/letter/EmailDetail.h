// The body of a letter or of a report: the blocks that the server sends, below each other.
//     place<EmailDetail>(*window.content, middle, kByMiddle, reply["data"]["info"]["content"], Size{600, 480});
#pragma once

#include "base/Value.h"
#include "engine/ScrollView.h"

namespace qv {

class EmailDetail : public ScrollView {
public:
    EmailDetail(const Value& blocks, Size, const Value& info = {});  // `info`: the letter, which tells what was taken
};

}  // namespace qv
