// Messages that show, stay a moment and go by themselves. Only the last holds touches back.
#pragma once

#include "base/Value.h"

namespace qv::alert {

void createAlertView2(const Value& message);             // rows of text in the middle
void createAlertView4(const Value& message);             // ticker: rows that push each other up
void createAlertView7(const Value& message);             // a face with a text; kind 7 rises, kind 8 fades in
void createPopAlertView(const Value& message);           // lines that float up one after another
void topNotificationBar(const Value& message);           // slides in from above
void createAlertView13(const Value& message, int kind);  // finished: 13 a march, 14 an upgrade
void RecruitRoleTypeManager(const Value& grade);         // how good the heroes are that recruitment offers now

}  // namespace qv::alert
