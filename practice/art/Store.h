// Pictures that many recipes need: each is made once, by whoever asks first; the others wait for it.
#pragma once

#include <functional>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "Picture.h"

namespace art {

class Store {
public:
    const Picture& get(const std::string& name, const std::function<Picture()>& make) {
        std::promise<Picture> mine;
        std::shared_future<Picture> picture;
        bool first = false;
        {
            const std::lock_guard lock(mutex_);
            auto& slot = pictures_[name];
            first = !slot.valid();
            if (first) slot = mine.get_future().share();
            picture = slot;
        }
        if (first) {
            try {
                mine.set_value(make());
            } catch (...) {
                mine.set_exception(std::current_exception());
            }
        }
        return picture.get();  // lives as long as the store
    }

private:
    std::mutex mutex_;
    std::map<std::string, std::shared_future<Picture>> pictures_;
};

// Files of the art package by their path below its picture folder. Empty when the package is not there.
void useArtPackage(const std::string& folder);
bool hasArt();
const Picture& packaged(const std::string& path);  // an empty picture when there is none

}  // namespace art
