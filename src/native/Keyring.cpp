#include "native/Keyring.h"

#include <libsecret/secret.h>

#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <mutex>
#include <thread>

namespace qv::keyring {

namespace {

const SecretSchema kSchema = {
    "warclient.account",
    SECRET_SCHEMA_NONE,
    {{"folder", SECRET_SCHEMA_ATTRIBUTE_STRING}, {"name", SECRET_SCHEMA_ATTRIBUTE_STRING}},
    0,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
};

// A call to the keyring is cancelled when it takes longer than a player would notice.
class Deadline {
public:
    Deadline() : watch_([this] { wait(); }) {}
    Deadline(const Deadline&) = delete;
    Deadline& operator=(const Deadline&) = delete;
    ~Deadline() {
        {
            const std::lock_guard guard(lock_);
            done_ = true;
        }
        wake_.notify_one();
        watch_.join();
        g_object_unref(cancel_);
    }

    operator GCancellable*() const { return cancel_; }

private:
    void wait() {
        using namespace std::chrono_literals;
        std::unique_lock guard(lock_);
        if (!wake_.wait_for(guard, 700ms, [this] { return done_; })) g_cancellable_cancel(cancel_);
    }

    GCancellable* cancel_ = g_cancellable_new();
    std::mutex lock_;
    std::condition_variable wake_;
    bool done_ = false;
    std::thread watch_;
};

}  // namespace

bool answers() {
    // Without a session bus the library would try to start one.
    if (!std::getenv("DBUS_SESSION_BUS_ADDRESS")) return false;
    const Deadline deadline;
    SecretService* const service = secret_service_get_sync(SECRET_SERVICE_OPEN_SESSION, deadline, nullptr);
    if (!service) return false;
    SecretCollection* const collection =
        secret_collection_for_alias_sync(service, SECRET_COLLECTION_DEFAULT, SECRET_COLLECTION_NONE, deadline, nullptr);
    const bool open = collection && !secret_collection_get_locked(collection);
    if (collection) g_object_unref(collection);
    g_object_unref(service);
    return open;
}

bool save(const std::string& folder, const std::string& name, const std::string& secret) {
    return secret_password_store_sync(
        &kSchema, SECRET_COLLECTION_DEFAULT, name.c_str(), secret.c_str(), Deadline(), nullptr, "folder",
        folder.c_str(), "name", name.c_str(), nullptr);
}

std::optional<std::string> read(const std::string& folder, const std::string& name) {
    char* const found = secret_password_lookup_sync(
        &kSchema, Deadline(), nullptr, "folder", folder.c_str(), "name", name.c_str(), nullptr);
    if (!found) return std::nullopt;
    std::string secret = found;
    secret_password_free(found);
    return secret;
}

void remove(const std::string& folder, const std::string& name) {
    secret_password_clear_sync(&kSchema, Deadline(), nullptr, "folder", folder.c_str(), "name", name.c_str(), nullptr);
}

}  // namespace qv::keyring
