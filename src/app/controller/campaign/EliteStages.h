// The stages of an elite chapter, one below the other; one of them is selected.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class List;

class EliteStages : public Node {
public:
    EliteStages(Size, Value stages, std::size_t selected, std::function<void(const Value& stage)> chosen);

    bool isOpen(const Value& id) const;  // not if it is locked or not there
    void select(const Value& id);        // scrolls to it
    Value selected() const { return stages_.at(selected_); }
    void setTimes(const Value& id, const Value& left);  // fights that are left today

private:
    void fill(Node& cell, std::size_t row);
    void choose(std::size_t row);

    Value stages_;
    std::size_t selected_;
    std::function<void(const Value&)> chosen_;
    List* list_;
};

}  // namespace qv
