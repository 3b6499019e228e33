#pragma once

namespace qv {

void registerTips();  // who builds which kind

}  // namespace qv
