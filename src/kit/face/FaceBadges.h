// The small signs over the picture of a thing: how many, which level, rank and stars, how much it is worth.
#pragma once

#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;

class FaceBadges : public Node {
public:
    FaceBadges(const Value& record, Size face, bool levelBelow);  // levels stand at the top left or the bottom right

    void setNum(const std::string& text, float fontSize = 0);
    void setLevel(const Value& level);  // nothing changes unless it is above 0; the same with ranks
    void setVip(const Value& rank);

    Label* num() const { return num_; }
    Node* level() const { return level_; }
    Node* vip() const { return vip_; }
    const std::vector<Node*>& stars() const { return stars_; }

private:
    void placeLevel();
    void addStars(int count);
    void placeStars();
    void addAmount(double amount);

    bool levelBelow_;
    Label* num_;
    Node *level_ = nullptr, *vip_ = nullptr;
    std::vector<Node*> stars_;
};

std::string countText(const Value& record);  // `count` as it is, else "x3"; nothing for less than one
void fitCount(Label&, const Node& face);     // large ones become smaller rather than reach over the next face

}  // namespace qv
