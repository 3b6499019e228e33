// Settings that last: numbers, texts and switches by key, written whole and swapped in at flush().
#pragma once

#include <string>

#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class Store : public Single<Store> {
public:
    explicit Store(std::string file);        // missing or broken: starts empty; without a name nothing lasts
    Value read(std::string_view key) const;  // absent when never set
    void set(std::string_view key, Value);   // an absent value takes the key out
    bool flush();                            // true when everything is on disk

private:
    std::string file_;
    Value values_;
    bool changed_ = false;
};

}  // namespace qv
