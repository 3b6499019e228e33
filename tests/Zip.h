// Archives for tests.
#pragma once

#include <archive.h>
#include <archive_entry.h>

#include <string>
#include <vector>

namespace qv {

struct ZipEntry {
    std::string name, content;
    std::string link{};
};

inline std::string zip(const std::vector<ZipEntry>& entries) {
    std::size_t room = 1 << 16, used = 0;
    for (const ZipEntry& one : entries) room += one.content.size();
    std::string bytes(room, '\0');
    archive* writer = archive_write_new();
    archive_write_set_format_zip(writer);
    archive_write_set_options(writer, "zip:compression=store");
    archive_write_open_memory(writer, bytes.data(), bytes.size(), &used);
    for (const ZipEntry& one : entries) {
        archive_entry* entry = archive_entry_new();
        archive_entry_set_pathname(entry, one.name.c_str());
        archive_entry_set_filetype(entry, one.link.empty() ? AE_IFREG : AE_IFLNK);
        if (!one.link.empty()) archive_entry_set_symlink(entry, one.link.c_str());
        archive_entry_set_perm(entry, 0777);
        archive_entry_set_size(entry, static_cast<la_int64_t>(one.content.size()));
        archive_write_header(writer, entry);
        archive_write_data(writer, one.content.data(), one.content.size());
        archive_entry_free(entry);
    }
    archive_write_close(writer);
    archive_write_free(writer);
    bytes.resize(used);
    return bytes;
}

}  // namespace qv
