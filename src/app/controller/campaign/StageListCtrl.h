// One chapter of the normal campaign: a painting in which its stages stand, up to the one to fight next. Options:
// `fromFightOver` 1 shows the painting where it was left for a battle, `sub_stage_id` opens that stage.
#pragma once

#include <vector>

#include "app/navigation/PageCtrl.h"

namespace qv {

class MapScroll;
class StageFigure;
class StarAwardCtrl;
class TitleAtt;

class StageListCtrl : public PageCtrl {
public:
    explicit StageListCtrl(Value selStageData, Value parmData = {});

    Node* getTaskButton(int step, const Value& task) override;
    void freeMemory() override;

private:
    void askAnew() override { requestData(); }  // chests may have been opened
    void addHeader();
    void addNextChapter(const Value& id);
    void addPainting();
    void requestData();
    void createMapView(const Value& data);
    void addStages(const Value& stages);
    void addBook(const Value& book);
    void lightNextStage();
    StageFigure* figure(const Value& stage) const;
    void centre(const StageFigure&);

    Value selStageData_, parmData_;
    bool won_;  // the battle that he comes from has brought the chapter's book
    TitleAtt* stamina_ = nullptr;
    MapScroll* map_ = nullptr;
    Node* painting_ = nullptr;  // in its own measure
    std::vector<StageFigure*> stages_;
    StarAwardCtrl* chests_ = nullptr;
    Node* book_ = nullptr;
};

}  // namespace qv
