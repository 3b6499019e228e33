// The wide map on which the chapters of a campaign lie. One of them is pressed at a time, and a drag that starts on a
// chapter moves the map.
#pragma once

#include <vector>

#include "app/controller/campaign/ChapterButton.h"
#include "kit/list/MapScroll.h"

namespace qv {

class CampaignMap : public MapScroll {
public:
    explicit CampaignMap(std::function<void(ChapterButton&)> chosen);

    void showGround(const Campaign&);  // without chapters
    void showChapters(const Campaign&, const Value& list);
    const std::vector<ChapterButton*>& chapters() const { return chapters_; }
    ChapterButton* chapter(const Value& id) const;  // null: not on the map
    ChapterButton* newest() const;                  // the one to fight now, else the last that was passed

    int place() const { return static_cast<int>(offset().x); }
    void goTo(int place) { setOffset({static_cast<float>(place), 0}); }
    void centre(const ChapterButton&);

    void onExit() override;

private:
    void press(ChapterButton&);
    void release();
    void setMenuEnabled(bool enabled, bool reacts);

    std::function<void(ChapterButton&)> chosen_;
    Node *ground_, *content_ = nullptr;  // both in the map's own measure
    std::vector<ChapterButton*> chapters_;
    Weak<ChapterButton> held_;
};

}  // namespace qv
