#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/Rewards.h"

enum class ResourceCategoryType : int32_t;
enum class TutorialTargetNameType : int32_t;
struct ShopConfigItem;

/// One gain or use of an item, as the statistics hear of it. The four ids tie together what belongs to one battle,
/// achievement, sale or advert.
struct ItemLog {
  bool isGet = true;
  std::string item;
  int64_t amount = 0;
  std::string resource_result;  // "Reward", "Upgrade", "Summon"
  std::string reason, reason_detail;
  std::string u_play_id, u_achv_id, u_sale_id, u_ad_id;
  bool isItemAds = false;  // an advert's reward, and the reason says so
  bool isPaid = false;     // with real money
  int levelBefore = -1;    // of a unit; -1: it stayed
};

/// The same for whoever knows all that the event says.
struct ResourceLog {
  bool isGet = true;
  ResourceCategoryType category = {};
  std::string resource_name, resource_id;
  int resource_level = 0, resource_level_before = 0;
  std::string resource_result;
  int64_t resource_delta = 0, resource_hold = 0;
  std::string reason, reason_detail;
  ClassType resource_class = {};
  RankType resource_grade = RankType::none, resource_grade_before = RankType::none;
  std::string u_play_id, u_achv_id, u_sale_id, u_ad_id;
};

/// The same for currencies.
struct MoneyLog {
  bool isGet = true;
  ResourceCategoryType category = {};
  int64_t money_delta = 0, money_hold = 0;
  std::string reason, reason_detail;
  std::string u_play_id, u_achv_id, u_sale_id, u_ad_id;
};

/// A milestone that the player has reached.
struct AchievementLog {
  std::string category, subCategory, achieveId, achieveResult, achieveResultDetail;
  std::string logId;
};

/// A battle that ended in whatever way.
struct PlayEndLog {
  PartType mode = PartType::undefined;
  ResultPlayContentType result = ResultPlayContentType::Win;
  int location = 0;
  std::string difficulty;
  int score = 0;
  int capacityLevel = 0, arrowsUsed = 0;
  std::string buffs, boosters, skills;
  int goldEarned = 0, gemEarned = 0;
  int playSeconds = 0;
  int ranking = -1, wavesCleared = -1;  // -1: none
  std::string u_play_id;
  ElementalType element = ElementalType::none;
  bool isFirstPlay = false;  // of that stage
};

/// Remote settings, who the player is, and the statistics of how far players come. Without a backend in ServerAPIConfig
/// every remote setting has its default, and nobody listens to the statistics.
class CloudServicesController : public SceneSingleton<CloudServicesController> {
 public:
  static constexpr const char* KEY_GAME_VERSION = "game_version";
  static constexpr double TIME_OUT_REMOTE_CONFIG = 3;  // seconds

  void OnStart() override;

  /// Waits for the backend's answer, not longer than the time-out. Empty when there is no value.
  virtual Task<std::string> GetRemoteConfig(std::string key);
  bool isCloudServicesAvailable = false;
  bool isRemoteConfigAvailable = false;  // or it is known that the defaults have to do
  bool hasBackendAnswered = false;

  /// The player's id. Asks him only when nobody is signed in.
  Task<std::string> SignIn();
  /// Asks him in any case.
  Task<std::string> DoSignIn();
  Task<> SignOut();
  /// This computer no longer knows him.
  virtual Task<> DeleteUser();

  /// Ties together what is told of one action.
  static std::string GenerateLogID(int size = 10);
  /// A new one in place of an empty one.
  static std::string IdOr(const std::string& id);

  // What the makers are told. The rules know what belongs into it: see game/meta/events.

  /// `parameters` keep their order and their kinds; who the player is and how far he has come goes along. False when
  /// nobody took it: there is no backend, or the player hasn't agreed to the terms yet, or too much waits already.
  static bool LogEvent(const std::string& name, const nlohmann::ordered_json& parameters);
  static bool LogEvent(const std::string& name);

  // Each takes what concerns it: a resource event is for things, a money event for currencies.
  static void LogEventResourceItem(const ItemLog& log);
  static void LogEventMoneyItem(const ItemLog& log);
  /// Both, for each of them; `log` holds what they have in common.
  static void LogGains(const Rewards& gains, ItemLog log);
  static void LogEventResource(const ResourceLog& log);
  static void LogEventMoney(const MoneyLog& log);
  static bool LogEventAchievement(const AchievementLog& log);
  static void LogEventPlayEnd(const PlayEndLog& log);
  static void LogEventMoneyUse(CurrencyType currencyType, int64_t freeUse, int64_t paidUse, const std::string& reason,
                               const std::string& reason_detail);
  /// One advert that was skipped, failed or was paid for.
  struct AdvertisementLog {
    static constexpr double MICRO_NUMBER = 1e-06;

    void AdSkip(std::string type);
    void AdFail(std::string type, std::string network, std::string unitId, std::string code, std::string info);
    /// The network tells revenue in millionths.
    void AdPaid(std::string type, std::string network, std::string unitId, double microRevenue);
    void SetReward(const Rewards& rewards);

    std::string tag, adType, adNetwork, adUnitId;
    double adRevenue = 0;
    std::string reward, errorCode, errorInfo;
  };
  /// Not without the player's consent.
  static void LogEventAdvertisement(WatchAdsLocation watchAdsLocation, const AdvertisementLog& log,
                                    const std::string& logId);
  // Both for each purchase in the store, with the id that the events of its goods have as `u_sale_id`.
  static void LogEventSaleHistory(const ShopConfigItem& shopCfg, double priceUSD, bool firstPurchase,
                                  const std::string& logId);
  static void LogEventPurchase(double priceUSD, const std::string& logId);
  /// `buffTime`: seconds that it still runs.
  static void LogEventBuff(bool isOn, const BuffShopConfigItem& buffCfg, const BuffShopConfigItem::Attribute& att,
                           const std::string& reason, const std::string& reason_detail, int64_t buffTime,
                           const std::string& u_buff_id);

  // Each step once per installation.
  static void LogEventFirstTitle();
  static void LogEventTutorialIntroStage();
  static void LogEventTutorialEntryChapter1Stage1();
  static void LogEventTutorialSkip();
  /// `script_text`: who speaks the line.
  static void LogEventTutorialProgress(TutorialTargetNameType targetNameType, const std::string& script_text = {});

 private:
  Task<> StartRemoteConfig();
  Task<> FetchRemoteConfig();
  OrderedMap<std::string, std::string> remoteConfig_;
};
