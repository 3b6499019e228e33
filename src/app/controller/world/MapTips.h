// What opens around a tapped place or army: a ring with up to four round buttons, as the server allows them, and a bar
// below that says where it is. A tip keeps its size whatever the map's zoom.
#pragma once

#include <functional>
#include <vector>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class qvButton;

class MapTips : public Node {
public:
    using Run = std::function<void(const Value& event)>;  // gets a copy of the button's template

    const std::vector<qvButton*>& tipButtons() const { return tipButtons_; }
    const Value& data() const { return data_; }
    void keepSize(float mapZoom);

protected:
    MapTips(const Value& record, float mapZoom);
    void addButtons(const Value& ids, const Run&);
    void dropBar(Node& bar);  // it falls out of the middle

private:
    qvButton* createButton(const Value& event, const Run&);

    Value data_;
    std::vector<qvButton*> tipButtons_;
    Node* bar_ = nullptr;
    float zoom_;
};

struct TiledTipActions {
    MapTips::Run run{};
    std::function<void()> remember{};  // the place, as a favourite
    std::function<void()> close{};     // its time is over
};

class MapTiledTips : public MapTips {
public:
    MapTiledTips(const Value& record, float mapZoom, TiledTipActions);

private:
    void addInfoNode(std::function<void()> remember);
    void addMoneyInfo(Node& bar);
    void isCountdown(std::function<void()> close);
};

struct QueueTipActions {
    MapTips::Run run{};
    std::function<void()> showTarget{};
};

class QueueTips : public MapTips {
public:
    QueueTips(const Value& march, float mapZoom, QueueTipActions);

private:
    void addInfoNode(std::function<void()> showTarget);
    void addName();
};

}  // namespace qv
