#include "app/controller/campaign/Chapters.h"

#include "app/navigation/BaseCtrl.h"
#include "app/player/PlayerTables.h"
#include "app/player/qvCacheManager.h"

namespace qv {

Value keptChapters(const Campaign& campaign) {
    const auto kept = qvCacheManager::readDataWithVersion(campaign.versionKey, campaign.textKey);
    return kept.version.is(0) ? Value() : kept.data;
}

void loadChapters(
    BaseCtrl& page, const Campaign& campaign, std::function<void(const Value&)> use, std::function<void()> failed) {
    if (const Value kept = keptChapters(campaign); kept.present()) return use(kept);
    page.ask(
        campaign.list, {},
        [&campaign, use = std::move(use)](const Value& data) {
            for (Value chapter : data["list"].rows()) chapter.set("stage_type", campaign.stageType);
            if (data["list"].size() > 0)
                qvCacheManager::saveDataWithVersion(data, campaign.versionKey, campaign.textKey);
            use(data);
        },
        std::move(failed));
}

Value chapterProgress(const Campaign& campaign, const Value& id) { return STAGE_DATA[campaign.chapters][id.text()]; }

}  // namespace qv
