#pragma once
#include "game/data/ModeEndlessRewardConfig.h"
#include "game/data/SummonItemConfig.h"
#include "game/meta/RandomBoxController.h"
#include "game/meta/StageController.h"
#include "game/meta/SummonController.h"
#include "game/meta/TreasureController.h"
#include "game/meta/TutorialController.h"
#include "game/meta/UnitController.h"

struct ShopConfigItem;

// What the rules could answer and do, too, and no screen asks for.

namespace BuffController {
bool IsBuffActiveAll(BuffType buffType);
bool IsExpiredRefreshTime();
}  // namespace BuffController

/// Whether anything of that kind waits to be claimed.
namespace CollectionController {
bool CanClaimAnyUnitCardCollection();
bool CanClaimAnyTreasure();
bool CanClaimAnyCurrency();
bool CanClaimAnyMonsterCollection();
}  // namespace CollectionController

namespace RandomBoxController {
bool IsStageBonusRewardBoxOpenedAll(PartType type, int location);
/// What the next item costs without waiting: an item and how many. "none" where it has no price.
std::pair<std::string, int> GetCostStageBox(const Box& box);
bool CanBuyTimeStageBox(const Box& box);
bool BuyTimeStageBox(const Box& box);
}  // namespace RandomBoxController

/// The triple speed in battle, which the player gets for a while at a time.
namespace SettingController {
bool CanBuyBattleSpeed();
/// Adds to the time that is left. False when there is no grant left.
bool BuyBattleSpeed();
bool StillHaveBattleSpeed();
}  // namespace SettingController

namespace ShopController {
/// The wait is over and purchases are left.
bool CanWatchAd(const ShopConfigItem& cfg);
/// A purchase back for each wait that has passed.
void RecoveryBuyValue(const ShopConfigItem& cfg);
}  // namespace ShopController

namespace SkillController {
bool IsExpiredRefreshTime();
/// In seconds.
int64_t GetRefreshTimeBattleSkillLeft();
}  // namespace SkillController

namespace StageController {
inline int GetMaxLocationStoryMode(int part) { return GetMaxLocation(PartType::mode_story, part); }
inline int MinLocation(PartType partType) { return GetFirstLocation(partType); }
/// Of the first chapter.
int MinStage(const StagePartConfigItem& partCfg);
int MinStage(PartType partType);
int MinStage(PartType type, int part, int chapter);
/// From 0 to 1.
double GetProgressTotalStarCollectedInChapter(PartType partType, int part, int chapter);
/// The points that the next reward of the endless mode takes.
int GetRequirementScoreEndlessMode();
/// The reward after that one, or null.
const ModeEndlessRewardConfigItem::RewardAttribute* TryGetNextScoreRewardEndlessMode();
/// Also starts the count of waves anew, and saves.
void ResetBonusRewardInfiniteMode(int location);
/// The colour of a part of the story on the map.
const char* ToNameDot(int partIndex);
}  // namespace StageController

namespace SummonController {
UnitForceChanceRateType GetGradeChange(const Offer& detailCfg, UnitForceChanceRateType defaultRate);
bool IsFixedRewardClaimed(int index_num, int index);
bool IsPickUpUnitGroup(const SummonItemConfigItem& summonItemCfg);
/// Whether the offer has something of that rank that passes.
bool TryGetItems(const Offer& cfg, RankType rankType, const std::function<bool(const ItemConfigItem&)>& onFuncItem);
}  // namespace SummonController

namespace TreasureController {
/// Of the first tier of that page and rank.
bool IsBuffCollected(int page, RankType rankType);
}  // namespace TreasureController

namespace TutorialController {
/// The current step begins with that event, whether or not it has come.
bool IsSameType(TutorialScriptOpenType type);
/// The one before it; null for the first.
const TutorialConfigItem::Attribute* TryGetPreviousAttributeStep();
/// The place that the menu shows. Whoever follows the tutorial hears of another one.
inline Rx<TutorialOpenContentType> currentContentTypeRx;
void SetCurrentContentType(TutorialOpenContentType type);
/// Has the event watched, with that group, while the current step waits for it. False when it doesn't.
bool TrySetupProgress(TutorialScriptOpenType openType, Subscriptions& disposable,
                      const std::function<void(Subscriptions&)>& onSetupProgress);
}  // namespace TutorialController

namespace UnitController {
/// Tells whenever the player gets a unit or one of his rises. Works until the group ends.
Observable<bool> GetNotifyNewUnitChangedRx(Subscriptions& owner);
/// The kinds of items that the next level, or hiring, costs.
std::vector<ItemType> GetUpgradeItemRequireType(int index_num);
/// The number of the first of them that is of that kind.
std::optional<int> TryGetUpgradeItemIndex(int indexUnit, ItemType itemType);
bool IsUnitNotEnoughPieceToUpgrade(int index_num);
/// Whether gems can buy a shared piece that is missing.
bool CanExchangeOnUpgrade(int index_num);
Observable<bool> GetCanExchangeOnUpgradeRx(int index_num);
/// False unless the gems for all of them are there.
bool ExchangeOnUpgrade(int index_num, int amount);
inline std::string GetLackingResourceOnUpgradeStar(int index_num, int slot, int statIndex) {
  return WhyNotUpgradePromoStar(index_num, slot, statIndex).lacking;
}
/// Of so many pieces, how many are the unit's own and how many are shared ones.
std::pair<int, int> GetCostPieceWhenPromote(int index_num_piece, int totalNeed);
/// Of what the deck's units cost.
double GetHighestCost(int deck);
double GetLowestCost(int deck);
}  // namespace UnitController

namespace UpgradeController {
Observable<int> GetRemainingPieceToUpgradeTowerRx(const std::string& index_tower);
bool IsUpgradeTowerContainItemType(const std::string& index_tower, ItemType itemType);
}  // namespace UpgradeController
