// Who marches on the player's city, or comes to its help: from where, when he arrives, and on demand with what.
#pragma once

#include <vector>

#include "app/navigation/PopCtrl.h"
#include "kit/Countdown.h"

namespace qv {

class Label;
class List;

enum class NoticeKind : std::uint8_t { Warning = 1, Support = 2 };

class ClientWorldNotifyCtrl : public PopCtrl {
public:
    explicit ClientWorldNotifyCtrl(NoticeKind, std::function<void()> silence = {});  // the alarm, on the player's wish

private:
    struct March {
        Value record;
        Countdown arrival;
        bool open = false;
    };

    void requestData();
    void show(const Value& data);
    void tick();
    std::unique_ptr<Node> details(const March&) const;
    float heightOf(std::size_t row) const;
    void fill(Node& cell, std::size_t row);
    void addTitle(Node& title, std::size_t row);
    void addArrival(Node& title, const March&, Vec2 from);

    NoticeKind kind_;
    std::vector<March> marches_;
    List* list_ = nullptr;
    Label* info_ = nullptr;
};

}  // namespace qv
