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
        for (auto& [order, entry] : fresh_) entries_[order] = std::move(entry);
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
    const std::string& folder_;
};

class OneMaker {  // waits until no other maker works on the same folder
public:
    OneMaker(const std::string& folder, bool quiet)
        : file_(::open((folder + "/.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644)) {
        if (::flock(file_, LOCK_EX | LOCK_NB) == 0) return;
        if (!quiet) std::fprintf(stderr, "Another maker works on %s; waiting for it.\n", folder.c_str());
        ::flock(file_, LOCK_EX);
    }
    ~OneMaker() { ::close(file_); }
    OneMaker(const OneMaker&) = delete;
    OneMaker& operator=(const OneMaker&) = delete;

private:
    int file_;
};

struct Kitchen {  // all recipes by name
    struct Entry {
        Recipe make;
        std::string mark;
    };
    std::map<std::string, Entry> recipes;

    explicit Kitchen(const std::vector<Chapter>& chapters, bool plain) {
        for (const Chapter& chapter : chapters) {
            std::string mark;
            for (const std::string& source : chapter.sources) mark += sourceMark(source);
            if (plain) {
                for (const auto& [name, recipe] : plainRecipes(chapter)) recipes[name] = {recipe, mark};
                continue;
            }
            for (const auto& [name, draw] : chapter.drawings)
                recipes[name] = {
                    [draw = draw](const Order& order, Output& out) {
                        out.picture(order.path() + order.text("ending", ".png"), draw(order));
                    },
                    mark};
            for (const auto& [name, film] : chapter.films)
                recipes[name] = {
                    [film = film](const Order& order, Output& out) { writeAnimation(out, order.path(), film(order)); },
                    mark};
            for (const auto& [name, work] : chapter.works) recipes[name] = {work, mark};
        }
    }
};

bool chosen(const Order& order, const Task& task) {
    return task.only.empty() || std::ranges::find(task.only, order.family) != task.only.end();
}

void showProgress(std::size_t done, std::size_t all, const std::string& family) {
    constexpr int kWidth = 40;
    const int filled = all ? static_cast<int>(done * kWidth / all) : kWidth;
    std::fprintf(
        stderr, "\r  [%s%s] %3d%%  %-12s", std::string(filled, '=').c_str(), std::string(kWidth - filled, ' ').c_str(),
        all ? static_cast<int>(done * 100 / all) : 100, family.c_str());
}

}  // namespace

Result make(const std::vector<Order>& orders, const std::vector<Chapter>& chapters, const Task& task) {
    fs::create_directories(task.out);
    const OneMaker only(task.out, task.quiet);
    Ledger ledger(fs::path(task.out) / ".made");
    if (ledger.edition() > edition()) {
        if (!task.quiet)
            std::fprintf(stderr, "%s holds newer pictures than this maker's; they stay.\n", task.out.c_str());
        return {.kept = ledger.size()};
    }
    const Kitchen kitchen(chapters, task.plain);
    const std::string common = sourceMark("common") + task.sources + (task.plain ? "plain" : "");

    std::set<std::string> wanted;
    std::vector<const Order*> jobs;
    for (const Order& order : orders) {
        wanted.insert(order.path() + " " + order.recipe);
        if (chosen(order, task)) jobs.push_back(&order);
    }

    std::atomic<std::size_t> next{0}, done{0};
    std::atomic<int> made{0}, kept{0}, failed{0};
    std::mutex speaking;
    std::size_t told = 0;
    const bool bar = !task.quiet && ::isatty(2);
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::seconds kLogPause{10};
    auto due = Clock::now() + kLogPause;
    auto work = [&] {
        for (std::size_t i; (i = next++) < jobs.size();) {
            const Order& order = *jobs[i];
            const std::string id = order.path() + " " + order.recipe;
            const auto recipe = kitchen.recipes.find(order.recipe);
            const std::string stamp = std::to_string(std::hash<std::string>{}(
                common + (recipe == kitchen.recipes.end() ? "" : recipe->second.mark) + order.how.json()));
            if (ledger.holds(id, stamp)) {
                ++kept;
            } else {
                std::string trouble;
                try {
                    FolderOutput out(task.out);
                    if (recipe == kitchen.recipes.end())
                        trouble = "no recipe \"" + order.recipe + "\"";
                    else
                        recipe->second.make(order, out);
                    if (trouble.empty()) ledger.enter(id, stamp, out.files), ++made;
                } catch (const std::exception& e) {
                    trouble = e.what();
                }
                if (!trouble.empty()) {
                    ++failed;
                    const std::lock_guard lock(speaking);
                    std::fprintf(stderr, "%s%s: %s\n", bar ? "\r" : "", order.name.c_str(), trouble.c_str());
                }
            }
            const std::size_t number = ++done;
            if (bar && (number % 16 == 0 || number == jobs.size())) {
                const std::lock_guard lock(speaking);
                if (number > told)
                    showProgress(told = number, jobs.size(), order.family);  // threads may come here out of turn
            } else if (!bar && !task.quiet) {                                // a log: a line every ten seconds
                const std::lock_guard lock(speaking);
                if (const auto now = Clock::now(); now >= due) {
                    std::fprintf(stderr, "Pictures and sounds: %zu of %zu\n", number, jobs.size());
                    due = now + kLogPause;
                }
            }
        }
    };
    std::vector<std::jthread> crew;
    const int threads =
        task.threads > 0 ? task.threads : static_cast<int>(std::max(1u, std::thread::hardware_concurrency()));
    for (int i = 0; i < threads; ++i) crew.emplace_back(work);
    crew.clear();
    if (bar) std::fprintf(stderr, "\n");
    ledger.close(wanted);
    return {made, kept, failed};
}

}  // namespace art
