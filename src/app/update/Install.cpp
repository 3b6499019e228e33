#include "app/update/Install.h"

#include <fcntl.h>
#include <strings.h>
#include <sys/mman.h>
#include <unistd.h>

#include <filesystem>

#include "base/Log.h"
#include "base/Loop.h"
#include "constant/versionSys.h"
#include "engine/Archive.h"
#include "engine/Files.h"
#include "engine/Net.h"
#include "engine/Sheets.h"
#include "engine/Store.h"
#include "engine/Workers.h"
#include "native/Device.h"
#include "native/Digest.h"
#include "native/DownloadFolder.h"

namespace qv {

namespace {

constexpr const char* kPackage = "key_war_old_client_version";

std::string stored(std::string_view key, std::string_view otherwise) {
    const std::string text = Store::get().read(key).text();
    return text.empty() ? std::string(otherwise) : text;
}

bool hasDigests(const std::string& file, const std::string& md5, const std::string& sha256) {
    if (md5.empty() && sha256.empty()) return true;
    // Read in its place: it may be larger than the memory that is free.
    std::error_code trouble;
    const std::size_t size = std::filesystem::file_size(file, trouble);
    const int opened = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    void* const place = ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, opened, 0);
    ::close(opened);
    if (place == MAP_FAILED) return false;
    const std::string_view bytes(static_cast<const char*>(place), size);
    const auto same = [](const std::string& one, const std::string& other) {  // also in capital letters
        return ::strcasecmp(one.c_str(), other.c_str()) == 0;
    };
    const bool areBoth =
        (md5.empty() || same(getMd5Value(bytes), md5)) && (sha256.empty() || same(getSha256Value(bytes), sha256));
    ::munmap(place, size);
    return areBoth;
}

void noteVersions(const Value& archive) {
    Store& store = Store::get();
    if (archive["client_ver"].present()) store.set(versionSys::KEY_CODEVERSION, archive["client_ver"].text());
    if (archive["version"].present()) store.set(versionSys::KEY_RESVERSION, archive["version"].text());
    store.flush();
    Files::get().forget();
    Sheets::get().forget();
}

}  // namespace

void installArchive(const Value& archive, std::function<void(int percent)> progress, std::function<void(bool)> done) {
    const std::string folder = createDownloadDir(Files::get().writable()), file = folder + ".zip";
    if (folder.empty()) return done(false);
    const auto unpack = [=, md5 = archive["md5"].text(), sha256 = archive["sha256"].text()] {
        std::string trouble = "its digest is another one";
        const bool sound = hasDigests(file, md5, sha256) && unpackArchive(file, folder, &trouble);
        std::error_code ignored;
        std::filesystem::remove(file, ignored);
        Loop::get().post([=] {
            if (sound)
                noteVersions(archive);
            else
                warDebug_errorlog("an update was refused: " + trouble);
            done(sound);
        });
    };
    Net::get().download(archive["update_url"].text(), file, std::move(progress), [=](bool arrived) {
        if (arrived)
            Workers::get().run(unpack);
        else
            done(false);
    });
}

std::string installedResVersion() { return stored(versionSys::KEY_RESVERSION, versionSys::ResVersion); }
std::string installedClientVersion() { return stored(versionSys::KEY_CODEVERSION, versionSys::ClientVersion); }

void clearOldDownloads() {
    Store& store = Store::get();
    if (store.read(kPackage).text() == device::packageVersion) return;
    const std::string folder = getDownloadDir(Files::get().writable());
    // What cannot be removed now hides newer files: it is tried again at the next start.
    if (!folder.empty() && !Files::get().eraseFolder(std::filesystem::path(folder).filename().string())) return;
    store.set(kPackage, std::string(device::packageVersion));
    store.set(versionSys::KEY_RESVERSION, "");
    store.flush();
}

}  // namespace qv
