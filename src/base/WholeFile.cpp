#include "base/WholeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

namespace qv {

namespace {

class OpenFile {
public:
    OpenFile(const std::filesystem::path& path, int flags, mode_t mode = 0)
        : file_(::open(path.c_str(), flags, mode)) {}
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;
    ~OpenFile() { close(); }

    explicit operator bool() const { return file_ >= 0; }
    int number() const { return file_; }
    bool close() {
        const int file = std::exchange(file_, -1);
        return file < 0 || ::close(file) == 0;
    }

private:
    int file_;
};

bool writeAll(int file, std::string_view content) {
    while (!content.empty()) {
        const ssize_t written = ::write(file, content.data(), content.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        content.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

}  // namespace

std::optional<std::string> readWholeFile(const std::filesystem::path& path) {
    const OpenFile file(path, O_RDONLY | O_CLOEXEC);
    struct stat about {};
    if (!file || ::fstat(file.number(), &about) != 0 || !S_ISREG(about.st_mode)) return std::nullopt;

    std::string content(static_cast<std::size_t>(about.st_size), '\0');
    std::size_t size = 0;
    while (size < content.size()) {
        const ssize_t got = ::read(file.number(), content.data() + size, content.size() - size);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) return std::nullopt;
        if (got == 0) break;  // somebody shortened it meanwhile
        size += static_cast<std::size_t>(got);
    }
    content.resize(size);
    return content;
}

bool writeWholeFile(const std::filesystem::path& path, std::string_view content, Readers readers) {
    const std::filesystem::path draft = path.string() + ".new";  // one name: a draft that was cut short is replaced
    std::error_code ignored;
    std::filesystem::create_directories(path.parent_path(), ignored);
    std::filesystem::remove(draft, ignored);

    OpenFile file(draft, O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, readers == Readers::OnlyUser ? 0600 : 0644);
    if (!file) return false;
    const bool written = writeAll(file.number(), content) && ::fsync(file.number()) == 0 && file.close();
    if (written && ::rename(draft.c_str(), path.c_str()) == 0) return true;
    std::filesystem::remove(draft, ignored);
    return false;
}

}  // namespace qv
