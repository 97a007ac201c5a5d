/*
 * Wraps an event's name and parameters in a common frame and hands it to the outbox. The frame
 * adds the user's id and a snapshot of the player's progress, read from the models at the moment
 * of logging. Whether the outbox took the event goes back to the caller, and those who tell
 * something once depend on that answer.
 */
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "game/base/StaticUtilsConvert.h"
#include "game/meta/StageController.h"
#include "game/services/AdConsent.h"
#include "game/services/CloudServicesController.h"
#include "game/services/EventOutbox.h"
#include "game/services/ServerAPIConfig.h"
#include "game/services/ServerAPIController.h"
#include "game/state/PlayerModel.h"
#include "game/state/ShopModel.h"
#include "game/state/StatisticModel.h"

namespace {

std::string ConvertDateTimeToStringFormat(DateTime dateTime) { return FormatDate(dateTime, "yyyy-MM-dd HH:mm:ss"); }
// A player who has bought nothing has no date, and gets an empty text instead of a formatted unset
// one.
std::string Purchase(DateTime at) { return at.IsSet() ? ConvertDateTimeToStringFormat(at) : ""; }

/// Who reads them expects a comma in this one.
std::string WithComma(double amount) {
  // An amount written as 1234.5 becomes 1234,5. The advert amount below keeps its point.
  std::string text = StaticUtils::DoubleToString(amount);
  std::replace(text.begin(), text.end(), '.', ',');
  return text;
}

/// How far the player is. All are texts.
Json Properties() {
  const auto& statistics = GetPlayerModel<StatisticModel>();
  const auto& shop = GetPlayerModel<ShopModel>();
  const int cleared = GetPlayerModel<GameModeStoryModel>().storyModeClearedLocationRx.Get();
  auto text = [](const auto& number) { return fmt::format("{}", number.Get()); };
  // Without consent the two advert fields are still present but empty, so the set of fields stays
  // the same. An empty text differs from "0", which would claim that no advert was watched.
  const bool mayTellOfAdverts = AdConsent::IsGiven();
  return {{"server", ServerAPIConfig::instance().isDev ? "Test" : "Live"},
          {"install_date", ConvertDateTimeToStringFormat(statistics.installDate)},
          {"install_version", statistics.installVersion},
          {"login_day_count", text(statistics.loginDayCount)},
          {"total_playtime", text(statistics.playtimeSeconds)},
          {"best_stage", fmt::format("{}", StageController::GetTotalStageCleared(PartType::mode_story, cleared))},
          {"total_purchase_amount", WithComma(statistics.iapPaidKRW.Get())},
          {"total_purchase_count", text(statistics.iapPurchased)},
          {"total_ad_amount", mayTellOfAdverts ? StaticUtils::DoubleToString(statistics.adRevenueRx.Get()) : ""},
          {"total_ad_view_count", mayTellOfAdverts ? text(statistics.adWatched) : ""},
          {"total_gold_spent", text(statistics.goldSpendRx)},
          {"total_paid_gold_spent", text(statistics.goldPaidSpendRx)},
          {"total_gem_spent", text(statistics.gemSpendRx)},
          {"total_paid_gem_spent", text(statistics.gemPaidSpendRx)},
          {"first_purchase", Purchase(shop.firstPurchase)},
          {"last_purchase", Purchase(shop.lastPurchase)}};
}

}  // namespace

bool CloudServicesController::LogEvent(const std::string& name, const Json& parameters) {
  // False means the event was dropped here. ReportOnce and LogStep then leave it unremembered and
  // can offer it again.
  if (!instance || !instance->isCloudServicesAvailable || !EventOutbox::IsOpen()) return false;
  // Before a server controller exists, the event still goes out, with an empty user id.
  const auto& server = ServerAPIController::instance;
  return EventOutbox::Take({{"name", name},
                            {"user_id", server ? server->UID() : ""},
                            {"properties", Properties()},
                            {"parameters", parameters}});
}
// Passes an empty object, so the parameters are an object here as well and not null.
bool CloudServicesController::LogEvent(const std::string& name) { return LogEvent(name, Json::object()); }
