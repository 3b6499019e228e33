// The campaign's map with its chapters, normal or elite. A normal chapter opens its own page, an elite one its stages
// in a window. The argument is the chapter that the player comes from, or how he came here: see StageScene.
#pragma once

#include "app/controller/campaign/CampaignMap.h"
#include "app/navigation/PageCtrl.h"

namespace qv {

class StageMapCtrl : public PageCtrl {
public:
    explicit StageMapCtrl(Value defStageData = {});

    Node* getTaskButton(int step, const Value& task) override;
    void freeMemory() override;

private:
    qvButton* addButton(const char* picture, Vec2 middle, std::function<void()> pressed);
    void show(const Campaign&, bool entry = false);
    void build(const Campaign&, const Value& chapters, bool entry);
    void updateStageTile();
    void updateJump();
    void back();

    void clickStageButton(ChapterButton&, const Value& jumpParm = {});
    void requestAwardData(const Value& chapter);

    int& leftAt(const Campaign& campaign) { return leftAt_[static_cast<std::size_t>(campaign.tag - 1)]; }
    bool& seen(const Campaign& campaign) { return seen_[static_cast<std::size_t>(campaign.tag - 1)]; }

    Value defStageData_;
    bool won_;  // the battle that he comes from has opened the chapter's award box
    CampaignMap* map_;
    const Campaign* shown_ = nullptr;
    int leftAt_[2]{};
    bool seen_[2]{};
};

}  // namespace qv
