// Settings that last: numbers, texts and switches by key, written whole and swapped in at flush().
#pragma once

#include <string>

#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class Store : public Single<Store> {
public:
    explicit Store(std::string file);
    Value get(std::string_view key) const;  // absent when never set
    void set(std::string_view key, Value);
    void flush();

private:
    std::string file_;
    Value values_;
};

}  // namespace qv
