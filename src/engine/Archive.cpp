#include "engine/Archive.h"

#include <archive.h>
#include <archive_entry.h>
#include <fcntl.h>
#include <locale.h>
#include <stdio.h>
#include <unistd.h>

#include <cstdint>
#include <fstream>
#include <memory>
#include <stdexcept>

#include "engine/Files.h"

namespace qv {

namespace fs = std::filesystem;

namespace {

constexpr std::uint64_t kMostBytes = 1ULL << 30;

class Reader {
public:
    explicit Reader(const fs::path& file) : archive_(archive_read_new(), archive_read_free) {
        // Only the reader that starts from the archive's table of contents notices that its end is missing.
        archive_read_support_format_zip_seekable(archive_.get());
        check(archive_read_open_filename(archive_.get(), file.c_str(), 1 << 16));
    }

    bool next() {
        const int result = archive_read_next_header(archive_.get(), &entry_);
        if (result == ARCHIVE_EOF) return false;
        check(result);
        return true;
    }

    std::string name() const {
        const char* name = archive_entry_pathname(entry_);
        return name ? name : "";
    }
    bool isFolder() const { return archive_entry_filetype(entry_) == AE_IFDIR; }
    bool isFile() const { return archive_entry_filetype(entry_) == AE_IFREG && !archive_entry_hardlink(entry_); }

    void copyTo(const fs::path& path) {
        std::ofstream file(path, std::ios::binary | std::ios::trunc);
        char block[1 << 16];
        while (true) {
            const la_ssize_t got = archive_read_data(archive_.get(), block, sizeof block);
            if (got == 0) break;
            if (got < 0) check(static_cast<int>(got));
            bytes_ += static_cast<std::uint64_t>(got);
            if (bytes_ > kMostBytes) throw std::runtime_error("it holds more than 1 GB");
            file.write(block, got);
        }
        file.close();
        if (!file) throw std::runtime_error("cannot write " + path.string());
    }

private:
    void check(int result) const {  // a warning is a wrong checksum or size: as bad as an error
        if (result == ARCHIVE_OK) return;
        const char* text = archive_error_string(archive_.get());
        throw std::runtime_error(text ? text : "unreadable archive");
    }

    std::unique_ptr<archive, int (*)(archive*)> archive_;
    archive_entry* entry_ = nullptr;
    std::uint64_t bytes_ = 0;
};

// Names in archives are UTF-8, which the library reads only where the thread's language says so.
class Utf8Names {
public:
    Utf8Names() : names_(::newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr)) {
        if (names_) before_ = ::uselocale(names_);
    }
    Utf8Names(const Utf8Names&) = delete;
    Utf8Names& operator=(const Utf8Names&) = delete;
    ~Utf8Names() {
        if (!names_) return;
        ::uselocale(before_);
        ::freelocale(names_);
    }

private:
    locale_t names_, before_ = nullptr;
};

// A copy of the folder beside it; files are shared with the folder, never changed in place.
class Draft {
public:
    explicit Draft(const fs::path& folder) : folder_(folder), path_(folder.string() + ".new") {
        std::error_code noLinks;  // some file systems have none
        copy(fs::copy_options::create_hard_links, noLinks);
        if (noLinks) copy(fs::copy_options::none, noLinks);
        if (noLinks) throw fs::filesystem_error("cannot copy", folder_, noLinks);
    }
    Draft(const Draft&) = delete;
    Draft& operator=(const Draft&) = delete;
    ~Draft() {
        std::error_code ignored;
        fs::remove_all(path_, ignored);
    }

    const fs::path& path() const { return path_; }

    void takePlace() {
        ::sync();  // else a power cut could leave empty files under the new version's number
        if (::renameat2(AT_FDCWD, path_.c_str(), AT_FDCWD, folder_.c_str(), RENAME_EXCHANGE) == 0) return;
        fs::remove_all(folder_);  // there was none, or the file system cannot exchange
        fs::rename(path_, folder_);
    }

private:
    void copy(fs::copy_options how, std::error_code& trouble) const {
        fs::remove_all(path_);
        fs::create_directories(path_);
        trouble.clear();
        if (fs::exists(folder_)) fs::copy(folder_, path_, fs::copy_options::recursive | how, trouble);
    }

    fs::path folder_, path_;
};

void unpack(const fs::path& archive, const fs::path& folder) {
    const Utf8Names utf8;
    Reader reader(archive);
    Draft draft(folder);
    while (reader.next()) {
        const std::string name = reader.name();
        if (!isInnerName(name)) throw std::runtime_error("a name leads out of the folder: " + name);
        const fs::path path = draft.path() / name;
        if (reader.isFolder()) {
            fs::create_directories(path);
        } else if (reader.isFile()) {
            fs::create_directories(path.parent_path());
            fs::remove(path);  // the old content stays what it is in the old folder
            reader.copyTo(path);
        } else {
            throw std::runtime_error("neither file nor folder: " + name);
        }
    }
    draft.takePlace();
}

}  // namespace

bool unpackArchive(const fs::path& archive, const fs::path& folder, std::string* trouble) {
    try {
        unpack(archive, folder);
        return true;
    } catch (const std::exception& fault) {
        if (trouble) *trouble = fault.what();
        return false;
    }
}

}  // namespace qv
