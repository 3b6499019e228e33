// The home city: the first page after the login and the hub from which every other screen is reached.
#pragma once

#include "app/controller/city/CityBuildings.h"
#include "app/navigation/PageCtrl.h"
#include "app/parts/Features.h"

namespace qv {

class BottomMenu;
class ChooseNode;
class CityMap;
class TaskQueueCtrl;
class TopMenu;

class HomeMapCtrl : public PageCtrl {
public:
    // How the player came here, when it matters.
    enum Entry { FromLogin = 1, FromJump = 2, FromBattle = 3 };
    explicit HomeMapCtrl(const Value& enterFromValue);

    void showJumpPage(int from, const Value& data) override;
    Node* getTaskButton(int step, const Value& task) override;
    void bringIntoView(int step, const Value& task) override;
    Value getDanmuData() const override;
    void clickTaskBtnCallback() override;
    void onExit() override;

    void adaptBuidingPosition(const Value& buildId, bool atOnce = false);
    void exeClickChooseButton(int building, int tag);
    void buildingTapped(int id);
    CityBuildings& buildings() { return *buildings_; }

private:
    void addMap(const Value& enterFromValue);
    void addPanels();
    void listen();
    void initTouch();
    void requestMainIndex();
    void updateHomeMap(Unsaid);
    void showRedDot();
    void openChooseNode(int id);
    void enter(int building);
    void pointAt(const Value& building);  // until he touches the map; absent: none

    CityMap* map_ = nullptr;
    std::unique_ptr<CityBuildings> buildings_;
    BottomMenu* bottomMenu_ = nullptr;
    TopMenu* topMenu_ = nullptr;
    TaskQueueCtrl* taskQueue_ = nullptr;
    Weak<ChooseNode> chooseNode_;
    int chosenLayer_ = 1;
    std::optional<int> finger_;  // the one that drags the map
    int enterFrom_;
    Value pointedAt_;
};

}  // namespace qv
