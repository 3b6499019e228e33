// Payments to practise with. The desktop has no store, so the player says himself whether his money arrives; none does.
#pragma once

namespace qv {

void openTill();  // once the client has been made

}  // namespace qv
