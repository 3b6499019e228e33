// The small records by which the server says what a button, a link or a reply does: send a request (1), jump to a
// screen (2) or open a web page (3), with `url` and `parm`.
#pragma once

#include <functional>

#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "kit/text/RichTexts.h"

namespace qv {

struct ActionOptions {
    Reply ok{}, fail{};             // of the request that it may send
    std::function<void()> close{};  // takes away what showed the action; a web page leaves it open
    Value data{};                   // what jumps may show: the reply's `data`, a hero's face
    Weak<Node> clickItem{};         // the piece of text that was pressed
};

void executeAction(const Value& action, ActionOptions = {});
Value parmOf(const Value& action);  // a copy of its `parm`, to which a screen can add

// Lets the links of rich texts do it.
class ServerLinks : public LinkActions {
public:
    void executeAction(const Value& action, Node& clickItem) override {
        qv::executeAction(action, {.clickItem = Weak<Node>(&clickItem)});
        gqvSceneManager().hasRead();
    }
};

}  // namespace qv
