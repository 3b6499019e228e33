// Things side by side in rows, as in bags: one of them chosen, some checked, some with a dot. Free places fill up the
// view, so that a bag looks like one also when it is nearly empty.
//     grid_ = add<ItemGrid>(Size{490, 470}, ItemGridOptions{.tapped = [this](std::size_t i) { showItem(i); }});
//     grid_->show(items_.items());
#pragma once

#include "kit/face/FaceButton.h"
#include "kit/list/List.h"

namespace qv {

struct ItemGridOptions {
    int columns = 5;
    float height = 97;                             // of a row
    bool counts = true;                            // shows how many there are of each
    Callback<std::size_t, const Value&> tapped{};  // also makes that one the chosen one
    std::function<bool(const Value&record)> checked{}, dotted{};
    std::function<void()> lastShown{};  // time for the next page
    FaceOptions face{.noTips = true};
};

class ItemGrid : public Node {
public:
    ItemGrid(Size, ItemGridOptions);

    void show(Value records);     // from the top, the first one chosen
    void refresh(Value records);  // keeps place and choice
    void refresh() { refresh(records_); }
    void choose(std::size_t);  // calls nobody
    void missedPage();         // `lastShown` comes again with the next touch of the player
    std::size_t chosen() const { return chosen_; }
    FaceButton* face(std::size_t) const;  // null while out of sight
    void reveal(std::size_t);             // brings it into view

private:
    std::size_t rows() const;
    void fill(Node& cell, std::size_t row);
    void addItem(Node& cell, std::size_t number, Vec2 middle);
    void addFrame(const FaceButton&);

    ItemGridOptions options_;
    Value records_;
    std::size_t chosen_ = 0;
    bool missed_ = false;
    Weak<Node> frame_;  // around the chosen one, while that is in sight
    List* list_;
};

}  // namespace qv
