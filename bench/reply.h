#pragma once

namespace qv {

void benchReply();

}  // namespace qv
