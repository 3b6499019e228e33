// The fields that feed the city: plots to build on, buildings to raise, and what they bring in.
#pragma once

#include "app/navigation/PageCtrl.h"

namespace qv {

class BuildingChooser;
class FieldMap;

class ResBuildCtrl : public PageCtrl {
public:
    ResBuildCtrl();

    void showJumpPage(int mode, const Value& options) override;  // points at the plot `pos`
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;  // or says that it is not there
    void showGuide(const Value& guide);  // the hand leads to a building, or to a new one for the plot `pos`

private:
    void requestData();
    void addHead();
    void choose(int place);
    void raise(const Value& record);
    void showTarget();
    void refresh(const Value& works, bool finished);

    FieldMap* map_;
    Weak<BuildingChooser> chooser_;
    Value target_;
    bool ready_ = false;  // the plots are there
};

}  // namespace qv
