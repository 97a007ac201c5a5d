#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/Rewards.h"

enum class TutorialTargetNameType : int32_t;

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

/// Uses of a castle skill, gained or used up.
struct SkillLog {
  bool isGet = true;
  ResourceCategoryType category = {};
  std::string resource_name;
  int resource_delta = 0, resource_hold = 0;
  std::string reason, reason_detail, u_ad_id;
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

  /// The player's id. Asks him only when nobody is signed in.
  Task<std::string> SignIn();
  /// Asks him in any case.
  Task<std::string> DoSignIn();
  Task<> SignOut();
  /// This computer no longer knows him.
  virtual Task<> DeleteUser();

  /// Ties together what is told of one action.
  static std::string GenerateLogID(int size = 10);

  // Each takes what concerns it: a resource event is for things, a money event for currencies. Whoever gives something
  // calls both.
  static void LogEventResourceItem(const ItemLog&) {}
  static void LogEventMoneyItem(const ItemLog&) {}
  static void LogEventResource(const SkillLog&) {}
  static void LogEventPlayEnd(const PlayEndLog&) {}
  static void LogEventMoneyUse(CurrencyType, int64_t /*freeUse*/, int64_t /*paidUse*/, const std::string& /*reason*/,
                               const std::string& /*reason_detail*/) {}
  /// Of one that was skipped.
  static void LogEventAdvertisement(WatchAdsLocation, const Rewards&, const std::string& /*logId*/) {}
  /// `buffTime`: seconds that it still runs.
  static void LogEventBuff(bool /*isOn*/, const BuffShopConfigItem&, const BuffShopConfigItem::Attribute&,
                           const std::string& /*reason*/, const std::string& /*reason_detail*/, int64_t /*buffTime*/,
                           const std::string& /*u_buff_id*/) {}

  // Each step once per installation.
  static void LogEventFirstTitle() {}
  static void LogEventTutorialIntroStage() {}
  static void LogEventTutorialEntryChapter1Stage1() {}
  static void LogEventTutorialSkip() {}
  static void LogEventTutorialProgress(TutorialTargetNameType) {}

 private:
  Task<> StartRemoteConfig();
  Task<> FetchRemoteConfig();
  OrderedMap<std::string, std::string> remoteConfig_;
};
