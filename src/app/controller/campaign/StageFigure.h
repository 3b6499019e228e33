// A stage of a chapter: who holds it, standing in the painting, with its name above and its stars at his feet.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Sprite;
class qvButton;

class StageFigure : public Node {
public:
    enum class On { Grass, Table };  // smaller on a table
    StageFigure(const Value& stage, std::function<void(const Value& stage)> tapped, On = On::Grass);

    const Value& stage() const { return stage_; }
    void open() { tapped_(stage_); }
    qvButton& button() const { return *button_; }
    void highlight();  // the stage to fight next; once is enough

private:
    float addHolder(On);  // how high he stands
    void addName(float y);
    void addStars();

    Value stage_;
    std::function<void(const Value&)> tapped_;
    qvButton* button_;
    Sprite* name_ = nullptr;  // the band under it
    bool lit_ = false;
};

}  // namespace qv
