#include "practice/server/World.h"

#include <stdexcept>
#include <utility>

#include "base/Entries.h"
#include "base/Log.h"
#include "base/WholeFile.h"
#include "practice/server/Names.h"
#include "practice/server/Records.h"

namespace qv {

World::World(std::string file) : file_(std::move(file)), data_(Value::record()) {
    if (const auto saved = file_.empty() ? std::nullopt : readWholeFile(file_)) {
        std::string error;
        const auto read = Value::parse(*saved, &error);
        // Starting anew over a damaged file would overwrite every player in it.
        if (!read || !read->isRecord()) throw std::runtime_error(file_ + ": " + error);
        data_ = *read;
    }
    for (const char* part : {"accounts", "logins", "lords", "numbers", "rooms", "lands", "guilds"})
        recordIn(data_, part);
}

Value World::lord(const Value& uid) const {
    for (const Value& lord : entriesOf(lords()))
        if (lord["userdata"]["uid"].sameText(uid)) return lord;
    return {};
}

Value World::lordNamed(const std::string& nickname) const {
    for (const Value& lord : entriesOf(lords()))
        if (lowered(lord["userdata"]["nickname"].text()) == lowered(nickname)) return lord;
    return {};
}

std::int64_t World::number(const char* name) {
    const std::int64_t next = data_["numbers"][name].whole() + 1;
    data_["numbers"].set(name, next);
    return next;
}

double World::now(double clock) {
    const double latest = data_["latest"].num();
    if (clock + ahead() < latest) data_.set("ahead", latest - clock);
    data_.set("latest", clock + ahead());
    return data_["latest"].num();
}

bool World::save() {
    const bool saved = file_.empty() || writeWholeFile(file_, data_.json(), Readers::OnlyUser);
    if (!saved) warDebug_errorlog("the practice world cannot be saved to " + file_ + ": is the disk full?");
    return std::exchange(saved_, saved) <= saved;
}

}  // namespace qv
