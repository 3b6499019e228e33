// An army on the map with what can be done about it, or room for troops that help a place.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class UserCenterCtrl : public PopCtrl {
public:
    explicit UserCenterCtrl(Value record);  // as the server describes it; anything else closes at once
    void onQVEnter() override;

private:
    void showQueue();
    void addHead(Node& window);
    void press(const Value& event);
    void showSupport();

    Value record_;
};

}  // namespace qv
