// An army on the map with what can be done about it, or room for troops that help a place.
#pragma once

#include <functional>

#include "app/navigation/PopCtrl.h"

namespace qv {

class UserCenterCtrl : public PopCtrl {
public:
    // As the server describes it; anything else closes at once. `sent`: troops that help are on their way.
    explicit UserCenterCtrl(Value record, std::function<void(const Value& reply)> sent = {});
    void onQVEnter() override;

private:
    void showQueue();
    void addHead(Node& window);
    void press(const Value& event);
    void showSupport();
    void addHost(Node& content);
    void addRoom(Node& content);
    void addSending(Node& content);

    Value record_;
    std::function<void(const Value&)> sent_;
};

}  // namespace qv
