// How many of a thing shall be used or sold? One request does it; the caller then brings his own list up to date.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class AmountLine;
class Label;

enum class BatchUse { Props = 1, Sell, Time, Resource };

struct BatchOptions {
    BatchUse from = BatchUse::Props;
    Value need{};  // Time: the queue; Resource: what is lacking
    // Gets the answer, or for Props and Sell the thing's own record with its new number.
    std::function<void(const Value&)> callback{};
};

// How many pieces are chosen at first, and how many can be.
struct CountRange {
    int first = 1, most = 1;
    friend bool operator==(CountRange, CountRange) = default;
};
CountRange timeItems(double secondsToPay, double each, int owned);  // those that the queue takes, one more for the rest
CountRange resourceItems(double lacking, double each, int owned);

class BatchFunctionCtrl : public PopCtrl {
public:
    BatchFunctionCtrl(Value item, BatchOptions);

private:
    void addItem();
    void addText();
    void addPicker(float y);
    void addNeed();
    void changed(int count);
    void showTime(int count);
    void showResource(int count);
    void showReached(const std::string& now, const std::string& needed, bool enough);
    void send();
    Value parameters() const;

    CountRange range() const;

    Value item_;
    BatchOptions options_;
    Node* content_ = nullptr;
    Label *count_ = nullptr, *price_ = nullptr, *needed_ = nullptr;
    AmountLine *reached_ = nullptr, *total_ = nullptr;
    int number_ = 1;
};

}  // namespace qv
