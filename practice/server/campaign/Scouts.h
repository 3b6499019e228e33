// Some masters of the campaign send scouts: they line up so that they beat a lord's heroes as these stand, and another
// order of the same heroes beats them. data/campaign.json names their stages.
#pragma once

#include <string>

#include "practice/server/campaign/Stages.h"

namespace qv {

void scout(Call&, const CampaignStage&);                      // looks at the lord once, when he first looks there
std::string counselAfterDefeat(Call&, const CampaignStage&);  // who should change places; empty: that would not help

}  // namespace qv
