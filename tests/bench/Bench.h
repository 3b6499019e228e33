// Measurements, a line each: name, value, unit, baseline, ratio. A file tells its measurements by name:
//
//     const Bench parsing("reply-500k", [] { return Result{.value = milliseconds([] { … }), .unit = "ms"}; });
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace qv {

struct Result {
    double value = 0;
    std::string unit = "ms";
    double baseline = 0;  // 0: nothing to compare with
};

class Bench {
public:
    Bench(std::string name, std::function<Result()>);
};

double lowerQuartile(std::vector<double>);

// Times what is done twenty times and longer, in turn, until the figures settle; gives the lower quartiles.
double milliseconds(const std::function<void()>&);
Result compare(const std::function<void()>& ours, const std::function<void()>& bare);

}  // namespace qv
