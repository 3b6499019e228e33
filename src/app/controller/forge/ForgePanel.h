// A piece that can be forged: what it gives, what it takes, and how many of it. Over the smith's page.
#pragma once

#include <functional>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class CountPicker;
class Label;
class Sprite;
class StockLine;
class qvButton;

class ForgePanel : public Node {
public:
    ForgePanel(const Value& recipe, std::function<void(int count)> forge);

    void askAnew();  // what he has of it by now, and how many can be made
    Node* materials() const { return materials_; }
    qvButton* forgeButton() const { return forge_; }

private:
    struct Material {
        Value cid;
        bool isResource = false;   // else another thing may have its number
        double own = 0, cost = 0;  // for one piece
        StockLine* stock = nullptr;
        Sprite* mark = nullptr;
        qvButton* way = nullptr;  // to more of it
    };

    void addPiece(Node& window, const Value& piece);
    void addMaterials(Node& window, const Value& conditions);
    void addMaterial(Node& row, const Value& condition, Node& view);
    void addCount(Node& window, int most);
    void show(int count);

    Value cid_;
    std::vector<Material> needs_;
    double seconds_;
    int count_ = 1;
    CountPicker* picker_ = nullptr;
    Node* materials_ = nullptr;
    Label *number_ = nullptr, *time_ = nullptr;
    qvButton* forge_ = nullptr;
};

}  // namespace qv
