// The rows of an activity's list: a plate with a title, prizes, and a place at the right where they are taken or
// bought.
#pragma once

#include <string>

#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class List;
class qvButton;

class ActivityRow : public Node {
public:
    static constexpr float kHeight = 142;

    // `list`: the view that the row scrolls in.
    ActivityRow(Size, const Value& title, Node* list);

    void addPrizes(const Value& things, float between);
    qvButton* addButton(const std::string& text, Callback<> pressed);
    void addDone(const std::string& text);  // instead of the button
    void addNote(const Value& text);        // below it

    // What can be taken once: the button while `state` is 1 (grey, though the server decides) or 2, then "已领取".
    void addClaim(const Value& state, Callback<> pressed);

private:
    Vec2 right() const;

    Node* list_;
};

enum ClaimState { kShut = 1, kOpen, kTaken };

void showClaims(List&, const Value& rows, const char* state);  // from the first that can be taken

}  // namespace qv
