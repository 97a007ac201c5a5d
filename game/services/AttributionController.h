#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/JsonRecord.h"
#include "game/base/SceneSingleton.h"

/// What is told of one purchase. Whoever sells fills in how his store knows it.
struct AttributionEvent {
  std::string purchaseToken, transactionId, deduplicationId;
  std::string productId;
  double revenue = 0;
  std::string currency;
  OrderedMap<std::string, std::string> callbackParameters;
  JSON_FIELDS(purchaseToken, transactionId, deduplicationId, productId, revenue, currency, callbackParameters)
};

/// Tells what players bring in, for those who pay for the ways on which they come.
class AttributionController : public SceneSingleton<AttributionController> {
 public:
  static AttributionEvent CreateIAPEventParams() { return {}; }
  /// After a purchase. `pur`: all that the player has paid in won, this one included; `price`: of this one, in won;
  /// `playtime_stack`: seconds; `gem`: all that he has spent.
  void LogIAP(const std::string& productId, double pur, double price, int highestLocation, int playtime_stack,
              int64_t gem, std::optional<AttributionEvent> eventParams = {});
  /// In US dollars; not without the player's consent. `adRevenueNetwork`: who has served it, in its unit `adUnit`.
  void LogAdRevenue(const std::string& adNetwork, double revenue, const std::string& placement);
  void LogAdRevenue(const std::string& adNetwork, double revenue, const std::string& adRevenueNetwork,
                    const std::string& adUnit, const std::string& placement);
  /// The log is spared what couldn't be told.
  void DisableLogEvent() { logsFailures_ = false; }

  /// Names the player in what is told from now on, or no longer.
  void AddUID();
  void RemoveUID() { uid_.clear(); }

 private:
  void Track(const char* name, Json parameters) const;
  std::string uid_;
  bool logsFailures_ = true;
};
