// The tutorial's part that plays in the city: it shows the step that the server's guide is at, points at the task
// button, leads to a building and through its button, and holds map and menus still while a forced step waits.
#pragma once

#include "app/guide/qvGuideManager.h"
#include "base/Value.h"

namespace qv {

class HomeMapCtrl;
class TaskView;
class qvButton;

class CityGuide {
public:
    explicit CityGuide(HomeMapCtrl& city) : city_(city) {}

    void updateGuide();   // shows the present step from its beginning
    void awardClosed();   // a step may have waited for that
    void guideChanged();  // the server's data; nothing is shown yet
    bool holdsMap() const { return forced() && guideStatus_; }
    const Value& guideData() const { return guideData_; }

    void stop();  // it points at nothing in the city any more

private:
    using Next = std::function<void()>;

    TaskView* taskView() const;
    bool forced() const { return guideData_["force"].is(1); }
    void pointAtTask(Next tapped = {}, const std::string& text = {}, bool force = true);
    void leadByTask(Next tapped);  // the task button only shows the way
    void recruitArmy(const Value& guide);

    void showStages(const Value& parm);
    void showBuilding(const Value& parm);
    void goAtOnce(int building);
    void pointAtBuilding(int building);
    void followInside(int building);
    bool pointAtEntrance();
    void clearStep(int building);

    HomeMapCtrl& city_;
    GuideHold hold_;
    Value guideData_ = Value::record();
    bool guideStatus_ = false;  // a step on a building is under way
    bool waits_ = false;        // for an award to be closed
};

}  // namespace qv
