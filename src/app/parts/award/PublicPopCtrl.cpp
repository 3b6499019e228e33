#include "app/parts/award/PublicPopCtrl.h"

#include "app/navigation/qvLayerManager.h"
#include "app/parts/award/AwardBox.h"
#include "app/parts/award/AwardGrid.h"
#include "app/parts/award/GoodsList.h"
#include "app/parts/award/LevelTable.h"
#include "app/parts/award/MysteryBox.h"

namespace qv {

std::unique_ptr<BaseCtrl> makePublicPop(PublicPop pop) {
    const std::string& type = pop.type;
    if (type == "LoginAward") return std::make_unique<MysteryBox>();
    if (type == "StarAwardCtrl" || type == "TaskCtrl") return std::make_unique<AwardBox>(std::move(pop));
    if (type == "StageMapCtrl") return std::make_unique<StageAward>(std::move(pop));
    if (type == "award_list") return std::make_unique<AwardGrid>(pop.data);
    if (type == "chatAward") return std::make_unique<AwardGrid>(AwardGrid::Shared{pop.data});
    if (type == "MysteryShop") return std::make_unique<SurpriseList>(pop.data);
    if (type == "BuidingUpgradeCtrl") return std::make_unique<LevelTable>(pop.data);
    if (type == "PayCtrl") return std::make_unique<PayGift>(pop.data);
    return nullptr;
}

void pushPublicPop(PublicPop pop) {
    if (auto made = makePublicPop(std::move(pop))) gqvLayerManager().push(std::move(made));
}

}  // namespace qv
