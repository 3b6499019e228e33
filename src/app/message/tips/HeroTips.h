// Tips of heroes: what their aptitudes mean, who a hero is with his skills or his equipment, and what the levels of
// recruitment bring.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv::tips {

std::unique_ptr<Node> createQualityTips(const Value& data);
std::unique_ptr<Node> createHeroSkillTips(const Value& data);
std::unique_ptr<Node> createRecruitLevelTips(const Value& data);
std::unique_ptr<Node> createHeroTipsOrEquip(const Value& data);

}  // namespace qv::tips
