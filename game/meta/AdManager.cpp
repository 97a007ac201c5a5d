/*
 * Grants the offer at once and then logs the advert as skipped; the callback and the log get the
 * same new id.
 */
#include "game/meta/AdManager.h"

#include "game/services/CloudServicesController.h"

void AdManager::ShowRewarded(WatchAdsLocation watchAdsLocation, const Rewards& rewardReceive,
                             const Action<const std::string&>& onEventReceivedAd) {
  const std::string logId = CloudServicesController::GenerateLogID();
  CloudServicesController::AdvertisementLog log;
  log.AdSkip("Reward");
  log.SetReward(rewardReceive);
  onEventReceivedAd(logId);
  CloudServicesController::LogEventAdvertisement(watchAdsLocation, log, logId);
}
