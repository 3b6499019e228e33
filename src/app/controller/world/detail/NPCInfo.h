// What is known of a place on the world map, or of another lord, and what can be done there. The server's record says
// all of it; its `map_type` which of six kinds it is.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

struct TileKind;

class NPCInfo : public PopCtrl {
public:
    using Next = std::function<void(const Value& reply)>;

    // `next` goes on with the answer to one of the buttons, once this window has closed. Without it the window stays.
    explicit NPCInfo(Value record, Next next = {});

private:
    void createTileInfo(const TileKind&);
    void addSubject(const TileKind&);
    void addCountdown();
    void addPlace(bool share);
    void addLines(const TileKind&);
    void addSpoils();
    void addRecruits();
    void addButtons(const TileKind&);
    void press(const Value& button);

    Value record_;
    Next typeCallBack_;
    Node *left_ = nullptr, *right_ = nullptr;
    float top_ = 0;  // of what is still free at the right
};

}  // namespace qv
