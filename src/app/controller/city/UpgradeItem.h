// The left half of the upgrade screen: the building or research, what its next level brings, and what can be done.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

class UpgradeItem : public Node {
public:
    struct Options {
        bool isResearch = false;
        std::function<void()> info{};
        std::function<void(const Value& button)> pressed{};
    };
    UpgradeItem(const Value& panel, Options);

    qvButton* functionButton() const { return function_; }  // the one that raises or builds

private:
    void addHeader(const Value& now);
    void addGains(const Value& lines);
    void addActions(const Value& panel);

    Options options_;
    qvButton* function_ = nullptr;
};

}  // namespace qv
