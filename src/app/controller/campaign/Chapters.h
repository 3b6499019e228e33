// The two campaigns, normal and elite: where their chapters come from and what is remembered of each.
#pragma once

#include <functional>
#include <string_view>

#include "base/Value.h"
#include "constant/cacheSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/game.h"
#include "constant/taskSys.h"

namespace qv {

class BaseCtrl;

struct Campaign {
    int tag;  // 1 normal, 2 elite
    int stageType, taskId;
    std::string_view list;  // endpoint
    std::string_view versionKey, textKey;
    std::string_view placeKey;  // how far its map was scrolled
    const char* progress;       // in STAGE_DATA
    const char* chapters;
};

inline constexpr Campaign kNormalCampaign{
    1,
    gameSys::STAGE_TYPE_NORMAL,
    taskSys::StageMapCtrl_PT_ID,
    serverApi::stage_normal_list,
    cacheSys::KEY_STAGE_NORMAL_VERSION,
    cacheSys::KEY_STAGE_NORMAL_TEXT,
    "knormal_scrollview_offx",
    "normal_current",
    "normal_info"};
inline constexpr Campaign kEliteCampaign{
    2,
    gameSys::STAGE_TYPE_COPY,
    taskSys::StageMapCtrl_JY_ID,
    serverApi::stage_copy_list,
    cacheSys::KEY_STAGE_COPY_VERSION,
    cacheSys::KEY_STAGE_COPY_TEXT,
    "kcopy_scrollview_offx",
    "copy_current",
    "copy_info"};

inline bool isElite(const Value& stageType) { return stageType.is(gameSys::STAGE_TYPE_COPY); }

// The chapters as this device keeps them, else as the server tells them.
void loadChapters(
    BaseCtrl& page, const Campaign&, std::function<void(const Value& data)> use, std::function<void()> failed = {});
Value keptChapters(const Campaign&);  // absent when the device has none

Value chapterProgress(const Campaign&, const Value& id);  // its entry in STAGE_DATA

}  // namespace qv
