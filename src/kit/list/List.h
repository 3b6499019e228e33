// The rows of almost every screen. Only those in view exist; one that scrolls out of sight is used again for another,
// so `fill` reads the row's data each time and keeps nothing. After a change of the data call refresh(): the rows
// before the eye stay there. A mark on the chosen row is drawn by `fill` from what the screen remembers as chosen.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/ScrollView.h"

namespace qv {

enum class Stripes : std::uint8_t { None, FirstRow, SecondRow };  // a darker back on every second row, from which on

struct Rows {
    float height = 0;                                         // along the list: a column's width when it is horizontal
    std::function<void(Node& cell, std::size_t row)> fill{};  // the cell comes empty and as large as the row
    std::function<void(std::size_t row)> tapped{};
    std::function<float(std::size_t row)> heightOf{};  // for rows of different height
    std::function<void()> lastShown{};                 // the last row came into view: time for the next page
    std::function<std::unique_ptr<Node>()> make{};     // cells of an own class, filled again without emptying
    Stripes stripes = Stripes::None;
    Way way = Way::Vertical;
};

class List : public ScrollView {
public:
    List(Size view, Rows options);

    // What is asked for while rows are being built is done in the next frame.
    void show(std::size_t rows) { load(rows, true); }      // from the top
    void refresh(std::size_t rows) { load(rows, false); }  // keeps the place
    void refresh() { refresh(wanted_ ? wanted_->rows : rows()); }
    void tellLastAgain() { lastSeen_ = false; }  // the rows hold more than before, though they are as many
    void scrollTo(std::size_t row);              // to the view's start, or as far as the list goes
    void scrollToEnd() { jumpToEnd(); }
    // With so many rows below it, as those that a touch has unfolded: no further than until all of them are in view.
    void reveal(std::size_t row, std::size_t below = 0);

    std::size_t rows() const { return starts_.size() - 1; }
    Node* cell(std::size_t row) const;  // null while out of sight

protected:
    void scrolled() override;

private:
    struct Shown {
        std::size_t row = 0;
        Node* cell = nullptr;
        Node* stripe = nullptr;
    };

    struct Wanted {
        std::size_t rows = 0;
        bool fromTop = false;
    };

    void load(std::size_t rows, bool fromTop);
    std::size_t rowAt(float fromStart) const;
    float scrolledBy() const;  // from the list's start
    Shown make(std::size_t row);
    void putAway(const Shown&);
    void tap(const Touch&);

    Rows options_;
    std::vector<float> starts_{0};  // of each row from the list's start, and the end of the last one
    std::vector<Shown> shown_;      // in the order of the rows
    std::vector<Node*> spare_;      // cells of an own class, asleep
    std::optional<Wanted> wanted_;  // waits for the next frame
    bool building_ = false, lastSeen_ = false;
};

}  // namespace qv
