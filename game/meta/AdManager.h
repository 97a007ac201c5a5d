#pragma once
#include <string>

#include "engine/core/Action.h"
#include "game/data/Enums.h"
#include "game/data/Rewards.h"

/// Whatever is offered for watching an advert.
namespace AdManager {

/// No advert is shown: the offer is granted at once, by `onEventReceivedAd`. It gets the id under which the statistics
/// know the advert.
void ShowRewarded(WatchAdsLocation watchAdsLocation, const Rewards& rewardReceive,
                  const Action<const std::string&>& onEventReceivedAd);

}  // namespace AdManager
