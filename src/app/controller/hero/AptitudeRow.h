// One aptitude: its bar, its points, and buttons that add free points to it or take them back.
#pragma once

#include <functional>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;
class qvButton;

// A bar in seven colours, one after another: each stands for the same number of points and grows over the one before.
struct BarPart {
    int colour = 1;  // 1 to 7
    float share = 0;
    friend bool operator==(BarPart, BarPart) = default;
};
std::vector<BarPart> aptitudeBar(
    double points,
    double step);  // what can be seen: the last full part and the one over it

class AptitudeRow : public Node {
public:
    // `add`: one point more, or one less; false if that cannot be.
    AptitudeRow(const Value& aptitude, bool canGrow, std::function<bool(AptitudeRow&, int points)> add);

    const Value& aptitude() const { return aptitude_; }
    int getQtyDelta() const { return added_; }  // points that wait to be confirmed
    void clear();

private:
    void press(int points);
    void showPoints();
    void addMark();

    Value aptitude_;
    std::function<bool(AptitudeRow&, int)> add_;
    int added_ = 0;
    Node* bar_;
    Label* pending_ = nullptr;
    qvButton* minus_ = nullptr;
};

}  // namespace qv
