#pragma once

namespace qv {

void registerCampaignScreens();

}  // namespace qv
