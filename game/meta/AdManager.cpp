#include "game/meta/AdManager.h"

#include "game/services/CloudServicesController.h"

void AdManager::ShowRewarded(WatchAdsLocation watchAdsLocation, const Rewards& rewardReceive,
                             const Action<const std::string&>& onEventReceivedAd) {
  std::string logId = CloudServicesController::GenerateLogID();
  onEventReceivedAd(logId);
  CloudServicesController::LogEventAdvertisement(watchAdsLocation, rewardReceive, logId);
}
