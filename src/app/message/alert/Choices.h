// Messages that wait for the player's choice. Their buttons do what the server wrote into their records; `ok` and
// `fail` are those of the request whose answer brought the message.
#pragma once

#include <functional>

#include "app/server/qvHttpRequestManager.h"

namespace qv::alert {

// A question with a face. `callback` runs whenever a question is cleared away, and as this one opens.
void createAlertView3(
    const Value& message, const Reply& ok, const Reply& fail, const std::function<void()>& callback = {});
void createAlertView10(const Value& message);                                         // a face on a plate, two buttons
Node* shareView(const Value& message);                                                // a text above a list of buttons
void addUnionAlertManager(const Value& message, const Reply& ok, const Reply& fail);  // a guild's bar, closed by hand

void createExamView();  // the heroes' exam: question after question until the server has no more

}  // namespace qv::alert
