// What becomes of a reply once its tables are merged: its result code decides which callback runs, and its battle
// starts or its action and messages follow. Pushes of the long connection bring messages too. Requests that failed on
// their way wait for what the player says to a question.
#pragma once

#include "app/server/qvHttpRequestManager.h"

namespace qv {

class Replies : public ReplyHandler {
public:
    Replies();

private:
    unsigned sceneScope() const override;
    unsigned topScope() const override;
    void waiting(bool) override;
    void exeLogic(
        const Value& reply, const Reply& ok, const Reply& fail, unsigned screen, std::string_view url) override;
    void sayFailed(std::string_view why) override;
    void askToResend() override;
    void askForTables(unsigned screen = 0) override;

    Weak<Node> question_;  // whether to send them again
    bool rests_ = false;   // the tables have just been asked for
    bool wanted_ = false;  // after that once more
    Scope scope_;
};

}  // namespace qv
