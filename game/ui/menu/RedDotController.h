#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/data/ShopEnums.h"

struct ItemConfigItem;
enum class PassReward;

/// What the badges of the menu say: one flag for everything that can be claimed, bought, raised or collected, one for
/// each feature, and one for each tab. Screens bind to the flags and never set them; they are worked out anew in every
/// visit to the menu, over its first frames.
class RedDotController : public SceneSingleton<RedDotController> {
 public:
  using Flag = Rx<bool>;
  template <class Key>
  using Flags = OrderedMap<Key, Flag>;

  void OnCreate() override;

  // What each mode holds ready for stars, waves or points
  Flag achievementStoryModeNotify, achievementInifiniteModeNotify, achievementEventFrozenModeNotify,
      achievementEventNormalModeNotify, achievementEventEndlessModeNotify;

  // Features
  Flag achievementState, attendanceState, bonusChestState, boosterState, growthPassState, missionState, shopState,
      summonState, treasureBuffState;
  Flag stageCollectionState, unitCollectionState, treasureCollectionState, resourceCollectionState,
      monsterCollectionState, collectionState;
  Flag unitUpgradeState, towerUpgradeState, unitPromoteState, unitPromoStarState, promoState;

  // Tabs that gather several features
  Flag upgradeState, battleState;

  // Single things. One that nobody has worked out yet says no, and the same flag tells later.
  Flag& GetAttendanceState(int index_num) { return attendances_[index_num]; }
  Flag& GetBonusChest(PartType partType, int location) { return bonusChests_[partType][location]; }
  Flag& GetPartAchievement(int part) { return GetPartAchievement(PartType::mode_story, part); }
  Flag& GetPartAchievement(PartType mode, int part) { return partAchievements_[mode][part]; }
  Flag& GetPartChests(int part) { return partChests_[part]; }  // its stages' chests
  Flag& GetBooster(int index_num) { return boosters_[index_num]; }
  Flag& GetStageCollection(int location) { return stageCollections_[location]; }
  Flag& GetUnitCollection(int index_num) { return unitCollections_[index_num]; }
  Flag& GetTreasureCollection(int index_num) { return treasureCollections_[index_num]; }
  Flag& GetResourceCollection(int index_num) { return resourceCollections_[index_num]; }
  Flag& GetMonsterCollection(int index_num) { return monsterCollections_[index_num]; }
  Flag& GetGrowthPassState(const std::string& indexType) { return passes_[indexType]; }
  Flag& GetGroupPassState(GroupGrowthPassType type) { return passGroups_[type]; }
  Flag& GetItemPassState(const std::string& indexType, int slot, PassReward which) {
    return passRewards_[which][indexType][slot];
  }
  Flag& GetMissionState(const std::string& mission_index) { return missions_[mission_index]; }
  Flag& GetMissionCategoryState(MissionCategoryType type) { return missionCategories_[type]; }
  Flag& GetUnitPromo(int index_num) { return unitPromotions_[index_num]; }
  Flag& GetUnitPromoStar(int index_num, int slot, int statIndex);
  Flag& GetShopCategory(ShopCategoryType type) { return shopCategories_[type]; }
  Flag& GetShopItem(int index_num) { return shopItems_[index_num]; }
  Flag& GetSummonState(SummonType type) { return summons_[type]; }
  Flag& GetNotifyTreasure(int buff_index) { return treasures_[buff_index]; }
  Flag& GetUpgrade(int index_num) { return unitUpgrades_[index_num]; }
  Flag& GetUpgrade(const std::string& index_name) { return towerUpgrades_[index_name]; }

 private:
  Task<> Begin();
  /// `feature` says yes while one of `things` does and the stage of `gate` is won.
  void Gather(Flag& feature, std::vector<Observable<bool>> things, ContentIndex gate = ContentIndex::undefined);
  void FollowUnits();
  void FollowCastle();
  void FollowPromotions();
  void FollowStars(const ItemConfigItem& card);
  void FollowStar(int unit, int slot, int stat);
  void FollowUpgrades();
  void FollowBoosters();
  void FollowStoryFeats();
  void FollowModes();
  void FollowStoryChests();
  void FollowTreasures();
  std::vector<Observable<bool>> FollowFeats(PartType mode);
  std::vector<Observable<bool>> FollowChests(PartType mode);
  void FollowMissions();
  void FollowPasses();
  void FollowAttendance();
  void FollowSummons();
  void FollowShop();
  void FollowCollection();

  Flags<int> partChests_, attendances_, boosters_, stageCollections_, unitCollections_, treasureCollections_,
      resourceCollections_, monsterCollections_, unitPromotions_, shopItems_, treasures_, unitUpgrades_;
  Flags<std::string> passes_, missions_, towerUpgrades_;
  OrderedMap<PartType, Flags<int>> partAchievements_, bonusChests_;
  Flags<PartType> modesOpen_;
  OrderedMap<PassReward, OrderedMap<std::string, Flags<int>>> passRewards_;
  OrderedMap<int, Flags<std::string>> unitPromoStars_;  // by slot and stat
  Flags<GroupGrowthPassType> passGroups_;
  Flags<MissionCategoryType> missionCategories_;
  Flags<ShopCategoryType> shopCategories_;
  Flags<SummonType> summons_;
};
