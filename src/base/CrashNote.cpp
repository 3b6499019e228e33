#include "base/CrashNote.h"

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <array>
#include <csignal>
#include <string>

namespace qv {

namespace {

struct Note {
    std::string file, heading;
};
const Note* note = nullptr;  // never deleted: the program may fail while it ends

// Nothing here may allocate or wait: the fault may have come in the middle of that.
void writeNote(int signal, siginfo_t* about, void*) {
    const int file = ::open(note->file.c_str(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0644);
    if (file >= 0 && ::write(file, note->heading.data(), note->heading.size()) > 0) {
        std::array<void*, 64> places;
        ::backtrace_symbols_fd(places.data(), ::backtrace(places.data(), places.size()), file);
    }
    // The signal is no longer caught. A fault comes again by itself, at its own place; what was sent has to be sent
    // again.
    if (about->si_code <= 0) ::raise(signal);
}

}  // namespace

void noteCrashes(const std::filesystem::path& file, std::string_view version) {
    note = new Note{file, "log:  version " + std::string(version) + " was ended by a fault at\n"};
    void* here = nullptr;
    ::backtrace(&here, 1);  // loads what it needs

    static std::array<char, 1 << 16> stack;  // the program's own may be full
    const stack_t own{.ss_sp = stack.data(), .ss_flags = 0, .ss_size = stack.size()};
    ::sigaltstack(&own, nullptr);

    struct sigaction action {};
    action.sa_sigaction = writeNote;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK | static_cast<int>(SA_RESETHAND);
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
        struct sigaction present {};
        ::sigaction(signal, nullptr, &present);
        if (present.sa_handler == SIG_DFL) ::sigaction(signal, &action, nullptr);
    }
}

}  // namespace qv
