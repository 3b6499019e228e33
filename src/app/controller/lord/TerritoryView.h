// What the lord's territory holds: wall, troops and stores. Amounts follow the tables while they are on show.
#pragma once

#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;

class TerritoryView : public Node {
public:
    TerritoryView(Size, const Value& rows);

private:
    struct Amount {
        int kind;
        Label *now, *most;
    };

    void addRow(Node& row, const Value& record);
    void addAmount(Node& row, int kind, Vec2 left);
    static void show(const Amount&);

    std::vector<Amount> amounts_;
    Scope scope_;
};

}  // namespace qv
