#pragma once

namespace qv {

long allocations();  // so far, of the whole program

}  // namespace qv
