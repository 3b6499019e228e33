// bench [NAME…]: measures what has one of these names, or everything.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <map>
#include <string_view>

#include "bench/Bench.h"
#include "bench/Start.h"

namespace qv {

namespace {

std::map<std::string, std::function<Result()>>& benches() {
    static std::map<std::string, std::function<Result()>> all;
    return all;
}

double timeOf(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

}  // namespace

Bench::Bench(std::string name, std::function<Result()> measure) { benches()[std::move(name)] = std::move(measure); }

double lowerQuartile(std::vector<double> times) {
    const auto quarter = times.begin() + static_cast<std::ptrdiff_t>(times.size() / 4);
    std::nth_element(times.begin(), quarter, times.end());
    return *quarter;
}

double milliseconds(const std::function<void()>& work) { return compare(work, {}).value; }

Result compare(const std::function<void()>& ours, const std::function<void()>& bare) {
    constexpr std::size_t kLeast = 20;
    constexpr double kLongest = 3000;
    for (int i = 0; i < 3; ++i) {  // caches and drivers warm up
        ours();
        if (bare) bare();
    }
    std::vector<double> own, other;
    for (double spent = 0; own.size() < kLeast || spent < kLongest;) {
        own.push_back(timeOf(ours));
        other.push_back(bare ? timeOf(bare) : 0);
        spent += own.back() + other.back();
    }
    return {.value = lowerQuartile(own), .baseline = lowerQuartile(other)};
}

}  // namespace qv

int main(int count, char** arguments) {
    using namespace qv;
    if (count == 3 && std::string_view(arguments[1]) == kStartOption) return startUp(arguments[2]);
    for (const auto& [name, measure] : benches()) {
        const bool wanted =
            count == 1 ||
            std::any_of(arguments + 1, arguments + count, [&name = name](const char* asked) { return name == asked; });
        if (!wanted) continue;
        const Result result = measure();
        std::printf("%s\t%.3f\t%s", name.c_str(), result.value, result.unit.c_str());
        if (result.baseline > 0) std::printf("\t%.3f\t%.2f", result.baseline, result.value / result.baseline);
        std::printf("\n");
        std::fflush(stdout);
    }
    return 0;
}
