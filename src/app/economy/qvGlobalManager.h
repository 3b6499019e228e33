// What goes on between the server's answers: queues count down and report their end, goods are produced, the wall and
// the action points recover. It also answers the screens' questions about queues and goods.
#pragma once

#include <initializer_list>
#include <string_view>

#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class qvGlobalManager : public Single<qvGlobalManager> {
public:
    void init();               // with empty tables
    bool loginStatus = false;  // the player has entered the city

    // Places of a queue type: all, free, in use.
    int getSupportQueueNumberByType(std::string_view type) const;
    int getFreeQueueNumberByType(std::string_view type) const;
    int getQueueingNumberByType(std::string_view type) const;
    int getTotalFreeQueueNumberByTypeArray(std::initializer_list<std::string_view> types) const;
    int getTotalFreeQueueNumber() const;
    int getTotalSupportQueueNumber() const;
    Value getQueueDataByTypeAndId(const Value& type, const Value& id) const;
    Value getQueueingTimeMap() const { return queueingTimeMap_; }  // by type, what counts down now

    Value getResDataByCid(const Value& id) const;
    double getResValueByCid(const Value& id) const;  // whole
    bool isWallDefenceFull() const;
    double getAp1Countdown() const;  // as the server last told it
    int getRace() const;

private:
    void updateQueueData();
    void updateResData();
    void updateWall();
    void updateAp1();  // for fights at home
    void updateAp2();  // for marches
    void rebuildQueueingTimeMap();
    void stepQueues();
    void stepResources();
    void recoverWall();
    void guildRally(const Value& notice);
    void enterForeground();

    Value queueingTimeMap_ = Value::record();
    double queuesSeen_ = 0, resourcesSeen_ = 0;    // when they were last brought up to date
    Value wallStarted_, ap1Started_, ap2Started_;  // the records that their timers count for
    Scope scope_;
};

qvGlobalManager& gqvGlobalManager();

}  // namespace qv
