// A place in the scene tree. A parent owns its children; add() gives a plain pointer that is good as long as the
// parent keeps the child. remove() ends a node for good, but its memory stays until the frame is over, so a button
// may remove its own window. A sleeping node keeps its place: not drawn, not touched, its actions stand still.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Life.h"
#include "engine/Action.h"
#include "engine/Geometry.h"
#include "engine/Touch.h"

namespace qv {

class Painter;
class Stage;
enum class Program : std::uint8_t;

struct Outline {
    float width = 2;  // screen points
    Colour colour{};
    std::optional<Colour> inside{};  // else the picture as it is
};

class Node : public Living {
public:
    Node();
    virtual ~Node();

    // The tree
    template <class T, class... A>
    T* add(A&&... arguments) {
        auto made = std::make_unique<T>(std::forward<A>(arguments)...);
        T* child = made.get();
        adopt(std::move(made));
        return child;
    }
    template <class T>
    T* add(std::unique_ptr<T> made) {  // what a function has built: add(newLabel2("…"))
        T* child = made.get();
        adopt(std::move(made));
        return child;
    }
    void adopt(std::unique_ptr<Node>);
    // To put it elsewhere; actions and handlers stand still meanwhile. Null when leaving has ended the node.
    std::unique_ptr<Node> detach();
    void remove();
    void removeChildren();
    void setAsleep(bool);
    bool running() const { return running_; }  // in the running scene and awake
    bool removed() const { return removed_; }
    bool asleep() const { return asleep_; }

    virtual void onEnter() {}    // parents before their children
    virtual void onExit() {}     // children before their parents
    virtual void onRemoved() {}  // once, when the node ends for good

    // What this node starts: timers, listeners, requests. None of it runs once the node is removed.
    Scope& scope();

    void setName(std::string name) { name_ = std::move(name); }
    const std::string& nodeName() const { return name_; }
    Node* child(std::string_view name) const;  // the first direct child of that name
    Node* parent() const { return parent_; }
    bool isPartOf(const Node& whole) const;  // it is that one, or lies somewhere below it
    const std::vector<std::unique_ptr<Node>>& children() const { return children_; }

    // Place and look
    void setPosition(Vec2);
    void setAnchor(Vec2);  // share of the own size that lies on the position; turning and scaling centre
    void setSize(Size);
    void setScale(float x, float y);
    void setScale(float both) { setScale(both, both); }
    void setRotation(float clockwise);
    void setSkew(float x, float y);  // degrees
    void setZ(float);                // below 0: under the parent's own picture
    void setOpacity(int);            // 0 to 255
    void passOpacity(bool);          // on to the children; off by default
    void setVisible(bool visible) { visible_ = visible; }
    void setColour(Colour colour) { colour_ = colour; }  // of the own picture only
    void setProgram(Program program) { program_ = program; }
    void setOutline(const Outline&);  // around the own picture, with Program::Light

    Vec2 position() const { return position_; }
    Vec2 anchor() const { return anchor_; }
    Size size() const { return size_; }
    float scaleX() const { return scale_.x; }
    float scaleY() const { return scale_.y; }
    float rotation() const { return rotation_; }
    float z() const { return z_; }
    int opacity() const { return opacity_; }
    bool passesOpacity() const { return passesOpacity_; }
    bool visible() const { return visible_; }
    Colour colour() const { return colour_; }
    Program program() const { return program_; }
    bool shown() const;  // itself and all above it visible and awake
    Rect box() const;    // in the parent, scaled and turned

    Vec2 toScreen(Vec2 own) const;
    Vec2 fromScreen(Vec2 screen) const;
    Rect screenBox() const;  // around the node's own area

    // Over time, by touch
    int run(Action);
    void stop(int action);
    void stopActions();
    bool acting() const;
    void setPace(float pace) { pace_ = pace; }  // of the actions here and in all below: 2 runs them twice as fast
    int onTouch(TouchHandler);
    void setSwallow(int handler, bool);

    // Whether this screen point is cut off for all below this node: what is not drawn there is not touched either.
    virtual bool cuts(Vec2) const { return false; }
    Rect openBox() const;  // what those above leave of screenBox(); empty: nothing

    // The mouse's wheel, upwards above 0; true when the node has used it.
    virtual bool turnWheel(Vec2 /*screen*/, float /*notches*/) { return false; }

    // A tap here meant something: a button, a row, a place. The screen hears of it.
    virtual void meant() {
        if (parent_) parent_->meant();
    }

    virtual std::string_view content() const { return {}; }  // a label's text, a sprite's picture: tests find by it

protected:
    // Draws the own picture, in own coordinates, with world() and shownColour().
    virtual void draw(Painter&) {}
    virtual void beforeChildren(Painter&) {}  // also before the own picture: clipping starts here
    virtual void afterChildren(Painter&) {}

    // Draws a node that is no part of the scene, in these coordinates: masks, contents of canvases.
    static void paintApart(Node& apart, Painter& painter, const Transform& within) { apart.paint(painter, within, 1); }

    const Transform& world() const { return world_; }
    Colour shownColour() const;  // colour() with the opacity in it

private:
    friend class Stage;
    struct Doing;

    const Transform& local() const;
    Transform toWorld() const;
    double pace() const;  // with that of all above
    void paint(Painter&, const Transform& parent, float opacity);
    void drawOutlined(Painter&);
    void sortChildren();
    void wake(Stage&);
    void rest();
    void leave();
    void retire();
    Doing& doing();

    Node* parent_ = nullptr;
    Stage* stage_ = nullptr;  // while running
    std::vector<std::unique_ptr<Node>> children_;
    std::unique_ptr<Scope> scope_;  // for those that start something
    std::unique_ptr<Doing> doing_;  // actions and touch handlers, for those that have any
    std::string name_;

    mutable Transform local_;
    Transform world_;
    Vec2 position_, anchor_, scale_{1, 1}, skew_;
    Size size_;
    float rotation_ = 0, z_ = 0, pace_ = 1;
    Colour colour_;
    std::uint8_t opacity_ = 255, shownOpacity_ = 255;
    Program program_{};
    std::unique_ptr<Outline> outline_;
    mutable bool stale_ = true;
    bool passesOpacity_ = false, visible_ = true;
    bool asleep_ = false, running_ = false, leaving_ = false, removed_ = false, unsorted_ = false;
};

}  // namespace qv
