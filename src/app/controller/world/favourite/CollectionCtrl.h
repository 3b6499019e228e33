// The places that the player keeps in mind: all of them, and those of each kind.
#pragma once

#include "app/controller/world/favourite/LikeCell.h"
#include "app/navigation/TabPopup.h"

namespace qv {

class Label;
class List;

class CollectionCtrl : public TabPopup {
public:
    // `visit` shows a place on the map; without it nothing leads there.
    explicit CollectionCtrl(Callback<const Value&> visit = {});

private:
    void onTab(int tab, bool first) override;
    void onRequest(int kind);
    void forget(const Value& place);

    Value likeList_;
    LikeActions actions_;
    List* list_;
    Label* message_;
};

}  // namespace qv
