// Named events with an optional payload, heard at once and in order. Listeners may come and go during a dispatch:
// one that was removed hears nothing more, one that was added hears the next. What a listener remembers it keeps.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/Value.h"

namespace qv {

using Listener = std::function<void(const Value& payload)>;

class Events {
public:
    // Listeners of a higher rank hear after all of a lower one.
    int on(std::string_view event, Listener, int rank = 0);
    void off(int id);
    void dispatch(std::string_view event, const Value& payload = {});

private:
    struct Entry {
        int id = 0;
        int rank = 0;
        std::shared_ptr<const Listener> listener;  // empty once removed
    };

    void sweep();

    std::unordered_map<std::string, std::vector<Entry>> entries_;
    std::unordered_map<int, std::string> names_;
    int lastId_ = 0;
    int depth_ = 0;
    bool untidy_ = false;
};

}  // namespace qv
