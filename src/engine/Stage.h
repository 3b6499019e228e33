// The running scene and its frame: actions, touches, drawing, and the end of what was removed meanwhile.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "base/Single.h"
#include "engine/Node.h"
#include "engine/Sight.h"

namespace qv {

class Stage : public Single<Stage> {
public:
    explicit Stage(Size view);
    ~Stage();

    Size view() const { return view_; }         // visible design units, see viewFor
    void offer(Size view) { offered_ = view; }  // what the window has room for by now
    void takeShape();                           // shows that from now on: before a scene is made
    Node& root() { return *root_; }

    void advance(double seconds);  // actions; long gaps are cut to one slow frame
    void paint(Painter&);
    bool takeNews() { return std::exchange(news_, false); }       // whether nodes entered since the last call
    bool takeScene() { return std::exchange(newScene_, false); }  // whether a scene or a page did
    void bury();                                                  // frees what was removed; the frame's last step

    // A finger or the mouse, in screen points.
    void touchBegan(int finger, Vec2);
    void touchMoved(int finger, Vec2);
    void touchEnded(int finger, Vec2);
    void touchCancelled(int finger);
    bool hasSeen(Vec2 at) { return sight_.knows(at, buttons()); }  // whether a tap here would count, see Sight

    // The mouse's wheel: for whatever a touch here would reach, or the nearest node around that which has use for it.
    void wheelTurned(Vec2, float notches);

    // Those that would keep a touch here to themselves if they claim it, topmost first; good until the next call.
    const std::vector<const Node*>& takers(Vec2);

    void setWaiting(bool on) { sight_.setWaiting(on); }  // for an answer to what the player has touched

    // Stops every running action until resumed; what starts meanwhile runs.
    void pauseAll();
    void resumeAll();

private:
    friend class Node;
    struct Claim {
        Weak<Node> node;
        int id = 0;
        std::shared_ptr<TouchHandler> handler;
    };
    struct Held {
        Touch touch;
        Sight::Buttons seen;  // where it began
        std::vector<Claim> claims;
    };

    void list(Node&);
    void advance(Node&, double seconds);
    // Calls `each` with every node's handlers that a touch may reach, topmost first.
    static void walk(Node&, std::optional<Vec2> at, const auto& each);
    std::vector<Claim> claims(Vec2);
    void list(Sight::Buttons&);
    Sight::Buttons buttons();
    static bool stands(const Claim&);
    void takeOver(Held&, const Sight::Buttons& now);
    static void tell(const Held&, std::function<void(const Touch&)> TouchHandler::*part);
    void keepUntilBuried(std::unique_ptr<Node>);

    Size view_, offered_;
    std::vector<Weak<Node>> acting_, arriving_;
    std::vector<const Node*> takers_;
    std::map<int, Held> held_;
    Sight sight_;
    int paused_ = 0;  // runs up to this number stand still
    bool news_ = true, newScene_ = true;
    std::vector<std::unique_ptr<Node>> removed_;
    std::unique_ptr<Node> root_;
};

}  // namespace qv
