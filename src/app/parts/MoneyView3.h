// The five goods of the fields at the top of a page, with how full their stores are. A touch opens the storehouse.
#pragma once

#include <vector>

#include "engine/Node.h"

namespace qv {

class Label;
class ProgressBar;

class MoneyView3 : public Node {
public:
    enum class Form { Row, TwoRows };  // the latter beside the field's other buttons
    explicit MoneyView3(Form = Form::Row);
    void onEnter() override;

private:
    void createMoneyNode(int id, Vec2 left);
    void updateResUI();

    struct Cell {
        int id;
        ProgressBar* bar;
        Label* text;
    };
    std::vector<Cell> cells_;
};

}  // namespace qv
