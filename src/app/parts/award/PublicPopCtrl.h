// Small windows about awards that several features open. Each kind is a screen of its own; to the stack all of them
// are "PublicPopCtrl", so one of them stands at a time.
//     pushPublicPop({.type = "TaskCtrl", .data = reply["data"], .id = boxId, .title = I18N("任务奖励"),
//                    .claimed = [this](const Value& data) { showBoxes(data["box_list"]); }});
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/navigation/BaseCtrl.h"

namespace qv {

struct PublicPop {
    // "LoginAward", "StarAwardCtrl", "TaskCtrl", "StageMapCtrl", "award_list", "chatAward", "MysteryShop",
    // "BuidingUpgradeCtrl" or "PayCtrl"
    std::string type{};
    Value data{};
    Value id{}, aid{};  // what is claimed
    std::string title{};
    std::function<void(const Value& data)> claimed{};  // the pop-up has closed, the answer's data is here
};

std::unique_ptr<BaseCtrl> makePublicPop(PublicPop);
void pushPublicPop(PublicPop);

}  // namespace qv
