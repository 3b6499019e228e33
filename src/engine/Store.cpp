#include "engine/Store.h"

#include "base/Log.h"
#include "base/WholeFile.h"

namespace qv {

Store::Store(std::string file) : file_(std::move(file)), values_(Value::record()) {
    const auto text = readWholeFile(file_);
    if (!text) return;
    std::string error;
    const auto saved = Value::parse(*text, &error);
    if (saved && saved->isRecord())
        values_ = *saved;
    else
        warDebug_errorlog("settings in " + file_ + " are unreadable and start empty: " + error);
}

Value Store::read(std::string_view key) const { return values_[key]; }

void Store::set(std::string_view key, Value value) {
    if (value.present())
        values_.set(key, std::move(value));
    else
        values_.erase(key);
    changed_ = true;
}

bool Store::flush() {
    if (!changed_ || file_.empty()) return true;
    changed_ = !writeWholeFile(file_, values_.json(), Readers::OnlyUser);  // it holds logins
    if (changed_) warDebug_errorlog("settings could not be written to " + file_);
    return !changed_;
}

}  // namespace qv
