// Refining an artifact: one of its lines gives way to a line of another piece, which is used up. A light rolls over
// that piece's lines and stops on the one that the server has drawn; then the player keeps the new line or buys the old
// one back.
#pragma once

#include <vector>

#include "app/navigation/PopCtrl.h"
#include "base/Random.h"

namespace qv {

class qvButton;

class SeniorEquipCtrl : public PopCtrl {
public:
    explicit SeniorEquipCtrl(const Value& pieces);  // `worn` and `material`
    void askAnew() override { doubtBelow(); }       // the next press tells what has come of it, and offers the old line

private:
    Node* addPiece(const Value& piece, float middle);
    void addLines(Node& panel, const Value& piece, bool choosable);
    void choose(std::size_t row, const Value& position);
    void refine();
    void refined(const Value& data);
    void roll(const Value& result);
    void showResult(const Value& result);
    void decide(int kind);

    Value worn_, material_, chosen_;
    Node *board_ = nullptr, *wornPanel_ = nullptr, *materialPanel_ = nullptr;
    Node* main_ = nullptr;  // what the worn piece gives first of all
    Weak<Node> roll_;
    std::vector<Node*> marks_;
    qvButton* refine_ = nullptr;
    Random dice_;  // how long the light rolls
};

}  // namespace qv
