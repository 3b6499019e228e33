/*
 * Makes the files that a list of orders asks for and skips those whose stamp has not changed since
 * the last run. Under a lock on the output folder, make reads the ledger of earlier work and lets
 * several threads take orders one by one. If the ledger holds an order's stamp and its files are
 * still there, nothing is done; otherwise the recipe writes through a FolderOutput and the result
 * is entered. Once the threads have ended, the ledger is written anew and the files of dropped
 * orders are deleted.
 */
#include "Workshop.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>

#include "Plain.h"
#include "Sheet.h"

namespace art {

namespace {

namespace fs = std::filesystem;

// What was made before, and from what: a line for each order, "stamp <tab> order <tab> file <tab> file …".
class Ledger {
public:
    explicit Ledger(fs::path file) : file_(std::move(file)) {
        std::ifstream in(file_);
        // Later lines replace earlier ones of the same order, so what enter appended in an
        // interrupted run wins over the older entry.
        for (std::string line; std::getline(in, line);) {
            std::vector<std::string> fields;
            std::istringstream cells(line);
            for (std::string cell; std::getline(cells, cell, '\t');) fields.push_back(cell);
            if (fields.size() == 2 && fields[0] == "edition") edition_ = std::atoi(fields[1].c_str());
            if (fields.size() < 3) continue;
            entries_[fields[1]] = {fields[0], {fields.begin() + 2, fields.end()}};
        }
        more_.open(file_, std::ios::app);
    }

    int edition() const { return edition_; }
    int size() const { return static_cast<int>(entries_.size()); }

    // Reads entries_ without the mutex while other threads call enter; that works because enter
    // puts new entries into fresh_, and entries_ stays as it is until close.
    bool holds(const std::string& order, const std::string& stamp) const {
        const auto found = entries_.find(order);
        return found != entries_.end() && found->second.stamp == stamp &&
               std::ranges::all_of(found->second.files, [&](const std::string& file) {
                   return fs::exists(file_.parent_path() / file);
               });
    }

    void enter(const std::string& order, const std::string& stamp, const std::vector<std::string>& files) {
        const std::lock_guard lock(mutex_);
        fresh_[order] = {stamp, files};
        write(more_, order, fresh_[order]);
        more_.flush();  // an interrupted run loses nothing
    }

    // Orders that no longer exist take their files with them.
    void close(const std::set<std::string>& wanted) {
        // There is no lock here, so the threads must have ended. New entries replace the old ones
        // first, as the loops below must see the files that count now.
        for (auto& [order, entry] : fresh_) entries_[order] = std::move(entry);
        // A file can belong to a dropped order and to a wanted one, say after a change of recipe
        // for the same path; such a file must stay.
        std::set<std::string> alive;
        for (const auto& [order, entry] : entries_)
            if (wanted.contains(order)) alive.insert(entry.files.begin(), entry.files.end());
        std::ofstream out(file_, std::ios::trunc);
        out << "edition\t" << std::max(edition_, art::edition()) << '\n';
        for (const auto& [order, entry] : entries_) {
            if (wanted.contains(order)) {
                write(out, order, entry);
                continue;
            }
            std::error_code error;
            for (const std::string& file : entry.files)
                if (!alive.contains(file)) fs::remove(file_.parent_path() / file, error);
        }
    }

private:
    struct Entry {
        std::string stamp;
        std::vector<std::string> files;
    };
    static void write(std::ostream& out, const std::string& order, const Entry& entry) {
        out << entry.stamp << '\t' << order;
        for (const std::string& file : entry.files) out << '\t' << file;
        out << '\n';
    }
    fs::path file_;
    int edition_ = 0;
    std::map<std::string, Entry> entries_, fresh_;
    std::ofstream more_;
    std::mutex mutex_;
};

class FolderOutput : public Output {
public:
    explicit FolderOutput(const std::string& folder) : folder_(folder) {}
    void file(const std::string& path, std::string data) override {
        if (!writeFile(folder_ + "/" + path, data)) throw std::runtime_error("cannot write " + path);
        files.push_back(path);
    }
    std::vector<std::string> files;

private:
    // A reference, not a copy: the string must outlive this object, as task.out does in make.
    const std::string& folder_;
};

class OneMaker {  // waits until no other maker works on the same folder
public:
    OneMaker(const std::string& folder, bool quiet)
        : file_(::open((folder + "/.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644)) {
        // Tried without waiting first, just to know whether the message is due; the second call
        // then sleeps until the other maker lets go.
        if (::flock(file_, LOCK_EX | LOCK_NB) == 0) return;
        if (!quiet) std::fprintf(stderr, "Another maker works on %s; waiting for it.\n", folder.c_str());
        ::flock(file_, LOCK_EX);
    }
    // Closing the descriptor gives up the lock, and the system does the same when the process
    // dies, so a left-over .lock file blocks nobody.
    ~OneMaker() { ::close(file_); }
    OneMaker(const OneMaker&) = delete;
    OneMaker& operator=(const OneMaker&) = delete;

private:
    int file_;
};

std::string idOf(const Order& order) { return order.path() + " " + order.recipe; }

// All recipes by name.
class Kitchen {
public:
    // common_ goes into each stamp, mark into those of its chapter: a changed source remakes the
    // orders of the chapters that name it, while other art packages or a switch to plain remake
    // everything.
    Kitchen(const std::vector<Chapter>& chapters, const Task& task)
        : common_(sourceMark("common") + task.sources + (task.plain ? "plain" : "")) {
        for (const Chapter& chapter : chapters) {
            std::string mark;
            for (const std::string& source : chapter.sources) mark += sourceMark(source);
            if (task.plain) {
                for (const auto& [name, recipe] : plainRecipes(chapter)) recipes_[name] = {recipe, mark};
                continue;
            }
            // Drawings and films return their result and are wrapped here so that it gets written;
            // works write through Output themselves. A name met again replaces the earlier recipe.
            for (const auto& [name, draw] : chapter.drawings)
                recipes_[name] = {
                    [draw = draw](const Order& order, Output& out) {
                        out.picture(order.path() + order.text("ending", ".png"), draw(order));
                    },
                    mark};
            for (const auto& [name, film] : chapter.films)
                recipes_[name] = {
                    [film = film](const Order& order, Output& out) { writeAnimation(out, order.path(), film(order)); },
                    mark};
            for (const auto& [name, work] : chapter.works) recipes_[name] = {work, mark};
        }
    }

    // Another one as soon as the order would come out differently.
    std::string stamp(const Order& order) const {
        const auto recipe = recipes_.find(order.recipe);
        const std::string mark = recipe == recipes_.end() ? "" : recipe->second.mark;
        return std::to_string(std::hash<std::string>{}(common_ + mark + order.how.json()));
    }

    // Called by several threads at once, which recipes_ allows as it does not change after the
    // constructor; the recipes must bear it as well.
    void make(const Order& order, Output& out) const {
        const auto recipe = recipes_.find(order.recipe);
        if (recipe == recipes_.end()) throw std::runtime_error("no recipe \"" + order.recipe + "\"");
        recipe->second.make(order, out);
    }

private:
    struct Entry {
        Recipe make;
        std::string mark;
    };
    std::string common_;
    std::map<std::string, Entry> recipes_;
};

// Tells how far the work is: with a bar on a terminal, with a line every ten seconds in a log.
class Progress {
public:
    Progress(std::size_t all, bool quiet) : all_(all), quiet_(quiet), bar_(!quiet && ::isatty(2)) {}

    void failed(const Order& order, const char* why) {
        const std::lock_guard lock(speaking_);
        std::fprintf(stderr, "%s%s: %s\n", bar_ ? "\r" : "", order.name.c_str(), why);
    }

    void finished(const Order& order) {
        const std::lock_guard lock(speaking_);
        ++done_;
        if (bar_)
            showBar(order.family);
        else if (!quiet_)
            showLine();
    }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr std::chrono::seconds kPause{10};

    void showBar(const std::string& family) const {
        constexpr int kWidth = 40;
        // Redrawn at each 16th order and at the last. With 48 of 200 done, 48 * 40 / 200 gives 9
        // of the 40 signs, and the number shown is 24%.
        if (done_ % 16 != 0 && done_ != all_) return;
        const int filled = static_cast<int>(done_ * kWidth / all_);
        std::fprintf(
            stderr, "\r  [%s%s] %3d%%  %-12s%s", std::string(filled, '=').c_str(),
            std::string(kWidth - filled, ' ').c_str(), static_cast<int>(done_ * 100 / all_), family.c_str(),
            done_ == all_ ? "\n" : "");
    }

    void showLine() {
        const auto now = Clock::now();
        if (now < due_) return;
        std::fprintf(stderr, "Pictures and sounds: %zu of %zu\n", done_, all_);
        due_ = now + kPause;
    }

    const std::size_t all_;
    const bool quiet_, bar_;
    std::mutex speaking_;
    std::size_t done_ = 0;
    Clock::time_point due_ = Clock::now() + kPause;
};

bool chosen(const Order& order, const Task& task) {
    return task.only.empty() || std::ranges::find(task.only, order.family) != task.only.end();
}

}  // namespace

Result make(const std::vector<Order>& orders, const std::vector<Chapter>& chapters, const Task& task) {
    fs::create_directories(task.out);
    // Must come before the ledger: it is then destroyed after it, so the ledger's file is read,
    // appended to and rewritten under the lock.
    const OneMaker only(task.out, task.quiet);
    Ledger ledger(fs::path(task.out) / ".made");
    if (ledger.edition() > edition()) {
        if (!task.quiet)
            std::fprintf(stderr, "%s holds newer pictures than this maker's; they stay.\n", task.out.c_str());
        return {.kept = ledger.size()};
    }

    std::set<std::string> wanted;
    std::vector<const Order*> jobs;
    for (const Order& order : orders) {
        // Orders that are not chosen count as wanted too; otherwise a run for one family would
        // delete the files of the others in close.
        wanted.insert(idOf(order));
        if (chosen(order, task)) jobs.push_back(&order);
    }

    const Kitchen kitchen(chapters, task);
    Progress progress(jobs.size(), task.quiet);
    std::atomic<int> made{0}, kept{0}, failed{0};
    const auto fill = [&](const Order& order) {
        const std::string stamp = kitchen.stamp(order);
        if (ledger.holds(idOf(order), stamp)) {
            ++kept;
            return;
        }
        // An exception that left the thread would end the whole program. A failed order is not
        // entered in the ledger.
        try {
            FolderOutput out(task.out);
            kitchen.make(order, out);
            ledger.enter(idOf(order), stamp, out.files);
            ++made;
        } catch (const std::exception& fault) {
            progress.failed(order, fault.what());
            ++failed;
        }
    };

    std::atomic<std::size_t> next{0};
    const auto work = [&] {
        // next++ hands out an index once, so no job goes to two threads; a thread stops when its
        // index is past the end.
        for (std::size_t i; (i = next++) < jobs.size();) {
            fill(*jobs[i]);
            progress.finished(*jobs[i]);
        }
    };
    std::vector<std::jthread> crew;
    const int threads =
        task.threads > 0 ? task.threads : static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
    for (int i = 0; i < threads; ++i) crew.emplace_back(work);
    // Destroying a jthread joins it, so from here on nobody else touches the ledger and the counts
    // are final.
    crew.clear();
    ledger.close(wanted);
    return {made, kept, failed};
}

}  // namespace art
