// A window on contents larger than itself: dragged, gliding after the release, springing back at the edges, zoomed by
// two fingers where that is allowed. The offset is where the contents' lower left corner lies in the view: y is 0 at
// the end and view height - contents height at the top. Contents smaller than the view stand at its top left. Of scroll
// views inside each other, the first clear movement decides which one moves. The mouse's wheel scrolls, or zooms where
// two fingers do.
#pragma once

#include <functional>
#include <vector>

#include "engine/Node.h"

namespace qv {

enum class Way : std::uint8_t { Vertical, Horizontal, Both };

class ScrollView : public Node {
public:
    explicit ScrollView(Size view, Way = Way::Vertical);

    Node& inner() { return *inner_; }             // what moves: add the contents here
    void setInnerSize(Size, bool toTop = false);  // else the distance from the top stays
    void setViewSize(Size);
    Way way() const { return way_; }

    void setDragging(bool);  // off: touches pass through to what lies below; the contents still get theirs
    bool draggable() const { return draggable_; }
    void setSwallows(bool on) { swallows_ = on; }  // off: what lies below gets the same touches as well
    bool dragged() const;  // the present touch has become a movement, here or in a view around this one
    bool gliding() const;  // after a finger has pushed it: the next one stops it and presses nothing
    static ScrollView* around(const Node&);  // the next one that a node lies in and that can be dragged
    void setBounces(bool bounces) { bounces_ = bounces; }
    void setGlide(float rate, float slowest);  // speed kept each frame; points a frame below which it stops

    Vec2 offset() const { return inner_->position(); }
    void setOffset(Vec2, double seconds = 0);  // kept within the contents
    void jumpToTop() { jumpToPercent({0, 0}); }
    void jumpToEnd() { jumpToPercent({100, 100}); }
    void jumpToPercent(Vec2);  // 0 left and top, 100 right and end

    void setZoomRange(float least, float most);  // two fingers zoom when these differ
    void setZoom(float, Vec2 keep);              // this point of the view stays on the same spot of the contents
    float zoom() const { return inner_->scaleX(); }

    void onExit() override;  // who overrides it calls it
    bool cuts(Vec2 screen) const override;
    bool turnWheel(Vec2 screen, float notches) override;

protected:
    virtual void scrolled() {}  // the offset, the view or the contents' size changed
    void beforeChildren(Painter&) override;
    void afterChildren(Painter&) override;

private:
    class Glide;
    enum class Hold : std::uint8_t { None, Waits, Drags, GaveUp };
    struct Finger {
        int id = 0;
        Vec2 start, at;  // in the view
    };

    bool began(const Touch&);
    void moved(const Touch&);
    void ended(const Touch&);
    bool decide(const Finger&);
    bool holds(int finger) const;
    Vec2 free(Vec2 movement) const;  // the part of a movement that the contents can follow
    void drag(Vec2 movement);
    void pinch(Vec2 middleBefore);
    bool glide(double seconds);  // false once everything rests
    void startGlide();
    void halt();

    Rect range() const;  // of offsets: x, y the least, w, h the way from there
    Vec2 kept(Vec2 offset) const;
    void place(Vec2 offset);

    Node* inner_;
    Way way_;
    bool draggable_ = true, bounces_ = true, swallows_ = true;
    float rate_ = 0.95f, slowest_ = 1;
    float leastZoom_ = 1, mostZoom_ = 1;

    int handler_ = 0, motion_ = 0;  // motion: the running glide or programmed move
    Hold hold_ = Hold::None;
    std::vector<Finger> fingers_;
    float pinchDistance_ = 0, pinchZoom_ = 1;  // at the pinch's start; 0: none yet
    bool wheeled_ = false;                     // set in motion by the mouse's wheel
    Vec2 speed_, sinceFrame_;                  // points a second; dragged since the last frame
};

}  // namespace qv
