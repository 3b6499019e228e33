// Prints a battle as a story: fight --fight FILE [--seed NUMBER]
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string>

#include "base/WholeFile.h"
#include "practice/fight/Story.h"

namespace {

int refuse(const std::string& reason) {
    std::fprintf(stderr, "%s\n", reason.c_str());
    return 1;
}

}  // namespace

int main(int argc, char** argv) {
    std::string file;
    auto seed = static_cast<std::uint32_t>(std::chrono::system_clock::now().time_since_epoch().count());
    for (int i = 1; i + 1 < argc; i += 2) {
        if (std::strcmp(argv[i], "--fight") == 0) file = argv[i + 1];
        if (std::strcmp(argv[i], "--seed") == 0)
            seed = static_cast<std::uint32_t>(std::strtoul(argv[i + 1], nullptr, 10));
    }
    if (file.empty()) return refuse("fight --fight FILE [--seed NUMBER]");

    const std::optional<std::string> content = qv::readWholeFile(file);
    if (!content) return refuse(file + ": cannot be read");
    std::string error;
    const std::optional<qv::Value> value = qv::Value::parse(*content, &error);
    if (!value) return refuse(file + ": " + error);
    const qv::Value inner = (*value)["fight"];  // a reply of the server, or the record itself
    const qv::fight::ReadRecord read = qv::fight::readFightRecord(inner.present() ? inner : *value);
    for (const std::string& note : read.notes) std::fprintf(stderr, "%s: %s\n", file.c_str(), note.c_str());
    if (!read.record) return refuse(file + ": " + read.refusal);

    qv::Story story({.record = read.record, .seed = seed}, isatty(STDOUT_FILENO) == 1);
    std::fputs(story.tell().c_str(), stdout);
    std::printf("\n  （种子 %u：以 --seed 重演此战）\n\n", seed);
}
