// Base of every screen. What a screen starts (requests, listeners, timers) belongs to its scope and ends with it,
// so callbacks may capture `this`. The name identifies the screen to the stack, to tasks and to jumps.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "app/server/qvHttpRequestManager.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl : public Node {
public:
    explicit BaseCtrl(std::string name);

    const std::string& name() const { return ctrlName_; }
    virtual bool isPopup() const { return false; }
    void closeSelf();  // takes exactly this screen off the stack, once

    // What the stack tells a screen.
    virtual void pushCallback() {}
    virtual void unTopCallback() {}  // another screen came above
    virtual void topCallback() {}    // it is the top again
    virtual void popCallback() {}
    virtual void freeMemory();  // overrides call the base first

    // An order was given here whose answer was lost: perhaps it has been carried out. A page asks anew for what it
    // shows; a pop-up closes, and what lies below asks anew. Overridden where that would lose what the player has
    // typed, or what he has won: the next press tells it as long as the window stands.
    virtual void askAnew() { settleSoon(); }  // the tables are all that it shows
    void doubt() { isUnsure_ = true; }
    void settleDoubt();  // as soon as it is on top and the tables have come

    // Makes it as it was opened, for who comes back from a battle that he has watched; pushScreen sets it by itself.
    std::function<std::unique_ptr<BaseCtrl>()> again;

    // What jumps, tasks and the guide ask of a screen.
    virtual void showJumpPage(int /*mode*/, const Value& /*options*/) {}
    virtual Value shownKind() const { return {}; }  // of a screen that shows one of several kinds
    // Finds it and changes nothing; for what has been scrolled out of a list it answers with the list.
    virtual Node* getTaskButton(int step, const Value& task);
    virtual void bringIntoView(int /*step*/, const Value& /*task*/) {}  // once, before that is pointed at
    void fileTaskButton(int step, Node* button) { taskButtons_[step] = button; }
    void showGuildBackView(std::function<void()> pressed);  // points at the way back, if there is one

    // A question, whose newest answer counts, and an order, which is done once: wished again after a lost answer, it
    // only tells what came of it. Both get the reply's data; sendRequest is an order that needs the whole reply.
    bool ask(std::string_view path, Value parm = {}, Use = {}, std::function<void()> failed = {}, RequestOptions = {});
    bool act(std::string_view path, Value parm = {}, Use = {}, std::function<void()> failed = {}, RequestOptions = {});
    bool sendRequest(std::string_view path, Value parm = {}, Reply ok = {}, Reply fail = {}, RequestOptions = {});
    // The same, but its answer counts also when the screen has gone.
    bool sendForGood(std::string_view path, const Value& parm, Reply ok, Reply fail = {}, RequestOptions = {});
    bool sendCustomRequest(
        std::string url, Value parm = {}, Reply ok = {}, Reply fail = {}, RequestOptions = {});  // to a whole address
    void onPush(int type, std::function<void(const Value& body)>);  // a packet of the long connection

    bool isResult = false;            // of what he has done: comes also when he has gone on since
    bool customLayerVisible = false;  // decides itself whether it shows while covered
    Node* guildbackBtn = nullptr;     // back or close button, for the guide
    int TASKID;                       // its page in tasks (taskSys), or the mode it shows now; 0: none

    void onEnter() override;
    void onExit() override;
    void onRemoved() override;
    void meant() override;

private:
    Reply wrapped(Reply);
    void settleSoon();  // he sees what came of his orders

    std::string ctrlName_;
    std::map<int, Weak<Node>> taskButtons_;
    bool freed_ = false;
    bool isUnsure_ = false, asksAnew_ = false;
};

}  // namespace qv
