// The map of one field of knowledge: researches in columns, with lines to those that build on them.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "app/navigation/PageCtrl.h"

namespace qv {

class MapScroll;
class ResearchNode;

class ResearchMapCtrl : public PageCtrl {
public:
    explicit ResearchMapCtrl(const Value& type, std::function<void()> back = {});  // called as he leaves by its button

    Value shownKind() const override { return mapType_; }
    void showJumpPage(int mode, const Value& options) override;  // 1: the research `tree_id`, 2: the queue
    Node* getTaskButton(int step, const Value& task) override;

private:
    void createView(const Value& columns);
    void addLines(Node& ground);
    void refresh(const Value& works, bool finished);  // those that began or ended, by research
    void refreshAll();
    bool hasMore(const Value& columns) const;  // researches or lines than the map
    void show(const Value& researches);
    void showResearchPop(const Value& treeId);
    void showWanted();

    Value mapType_, wanted_;  // the research to be brought into view once it is there
    MapScroll* map_ = nullptr;
    std::map<std::string, ResearchNode*> nodes_;  // by research
};

}  // namespace qv
