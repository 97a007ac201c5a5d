/*
 * Builds one JSON record for a purchase or an advert and hands it to EventOutbox, which stores it
 * and sends it later. Both kinds go through Track, which adds the player's id, so AddUID has to
 * come first or the record bears an empty one. Advert revenue is told only with consent.
 */
#include "game/services/AttributionController.h"

#include "game/base/StaticUtilsConvert.h"
#include "game/data/StageUtils.h"
#include "game/services/AdConsent.h"
#include "game/services/EventOutbox.h"
#include "game/services/ServerAPIController.h"

COMPONENT(AttributionController);

void AttributionController::AddUID() { uid_ = ServerAPIController::instance->UID(); }

void AttributionController::Track(const char* name, Json parameters) const {
  // The outbox merges this over its own `id` and `time`, so a top-level key with either name would
  // replace them.
  const bool isTaken = EventOutbox::Take({{"name", name}, {"user_id", uid_}, {"parameters", std::move(parameters)}});
  // A closed outbox refuses everything and that stays silent; an open one refuses a line too long,
  // a full store or a failed write.
  if (!isTaken && EventOutbox::IsOpen() && logsFailures_) LogError("[attribution] {} can't be told", name);
}

void AttributionController::LogIAP(const std::string& productId, double pur, double price, int highestLocation,
                                   int playtime_stack, int64_t gem, std::optional<AttributionEvent> eventParams) {
  // The store's token and ids survive; product, revenue and currency are overwritten below.
  AttributionEvent event = eventParams ? *std::move(eventParams) : CreateIAPEventParams();
  event.productId = productId;
  // 3000 won after an earlier 5000 gives revenue 3000 and `pur` 8000.
  event.revenue = price;
  event.currency = "KRW";
  const StagePoint stage = StageUtils::GetLocation(highestLocation);
  auto& more = event.callbackParameters;
  more.Set("pur", StaticUtils::DoubleToString(pur));
  more.Set("stage", fmt::format("Part {} Chapter {} Stage {}", stage.part, stage.chapter, stage.stage));
  more.Set("gem", fmt::format("{}", gem));
  more.Set("playtime_stack", fmt::format("{}", playtime_stack));
  more.Set("iap_prod", productId);
  Track("attribution_purchase", ToJson(event));
}

void AttributionController::LogAdRevenue(const std::string& adNetwork, double revenue, const std::string& placement) {
  LogInfo("{} -- {} -- {}", adNetwork, revenue, placement);
  LogAdRevenue(adNetwork, revenue, "", "", placement);
}

void AttributionController::LogAdRevenue(const std::string& adNetwork, double revenue,
                                         const std::string& adRevenueNetwork, const std::string& adUnit,
                                         const std::string& placement) {
  // Checked here because the shorter overload ends here too.
  if (!AdConsent::IsGiven()) return;
  Track("attribution_ad_revenue", {{"source", adNetwork},
                                   {"revenue", revenue},
                                   {"currency", "USD"},
                                   {"network", adRevenueNetwork},
                                   {"unit", adUnit},
                                   {"placement", placement}});
}
