// The members of a guild by rank. A rank's head unfolds it; a member opens his card.
#pragma once

#include <vector>

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class UnionMember : public PopCtrl {
public:
    explicit UnionMember(const Value& members);  // the answer's data

private:
    enum class Kind { Title, Pair, Nobody };
    struct Row {
        Kind kind = Kind::Title;
        std::size_t group = 0, first = 0;  // of the two members in a row
    };

    void reloadData(bool keep);
    void fill(Node& cell, const Row& row);
    void addTitle(Node& cell, std::size_t group);
    void addMember(Node& cell, const Row& row, int column);
    void tapped(std::size_t row);
    void openMember(const Value& member);

    Value data_;
    std::vector<bool> open_;  // ranks that are unfolded
    std::vector<Row> rows_;
    List* list_;
};

}  // namespace qv
