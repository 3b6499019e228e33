// The smithy: all pieces that can be forged, by the place where they are worn. What is on the anvil ends in the queue.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class ForgePanel;
class List;
class QueueButton;

class BlackSmithCtrl : public PageCtrl {
public:
    BlackSmithCtrl();

    void askAnew() override;
    void topCallback() override;
    void showJumpPage(int mode, const Value& options) override;  // the queue
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;

private:
    void requestData(int tab);
    void showList(const Value& data, bool stays = false);
    void fillRow(Node& cell, std::size_t row);
    void addPiece(Node& cell, const Value& piece, float left);
    void openPanel(const Value& piece, Vec2 middle);
    void forge(const Value& recipe, int count, const Value& piece, Vec2 middle);
    void forged(const Value& made, const Value& cid);
    void fly(const Value& piece, Vec2 from);
    Value pieces() const { return data_["forge_data"]; }
    std::size_t placeOf(const Value& cid) const;  // after the last one: not there

    int tab_ = 0;
    Value data_;
    List* list_ = nullptr;
    Node* message_ = nullptr;
    QueueButton* queue_ = nullptr;
    Weak<ForgePanel> panel_;
    Value looksAt_;  // the piece of which it shows what it takes
};

}  // namespace qv
