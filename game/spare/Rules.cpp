/*
 * Answers questions about buffs, collections, boxes, the shop, stages, summons, tutorials and
 * upgrades, and carries out a few purchases. The functions read tables through GetConfig and
 * GetRow and the player's state through GetPlayerModel; these models are shared, so what one
 * function changes the next one sees. Purchases check first, then charge or count, and save at the
 * end; when the check fails they give false and change nothing. Functions that return an
 * Observable work the answer out again when the values behind it change.
 */
#include "game/spare/Rules.h"

#include <algorithm>

#include "engine/core/Loop.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/GeneralConfig.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/RewardTypeExtensions.h"
#include "game/data/ShopConfig.h"
#include "game/data/StageConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/BuffController.h"
#include "game/meta/CollectionController.h"
#include "game/meta/ItemController.h"
#include "game/meta/RewardController.h"
#include "game/meta/SettingController.h"
#include "game/meta/ShopController.h"
#include "game/meta/TimeController.h"
#include "game/meta/UpgradeController.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/BuffModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"
#include "game/state/ShopModel.h"

namespace {

// This value is static and would outlast the game that set it, so it is put back to its default.
const AtGameEnd forget([] { TutorialController::currentContentTypeRx = TutorialOpenContentType{}; });

GrowthPrice NextPrice(int unit) {
  return {UnitController::GetAttribute(unit), GetPlayerModel<UnitModel>().GetUnitGrowth(unit).Level()};
}

bool IsCurrency(const std::string& item) { return GetRow<ItemConfig>(item).item_type == ItemType::resource; }

int GemsForPiece(int unit) {
  return GetConfig<GeneralConfig>().GetUnitSharedPiecePerGem(GetRow<ItemConfig>(unit).rank);
}

/// Of the endless mode, counted from the one that comes next; null beyond the last.
const ModeEndlessRewardConfigItem::RewardAttribute* ScoreReward(int ahead) {
  const auto& ladder = *GetConfig<ModeEndlessRewardConfig>().GetConfig(ModeEndlessRewardType::score_point);
  return ladder.GetAttribute(GetPlayerModel<GameModeEndlessModel>().endlessModeScoreReward.indexRx.Get() + ahead);
}

}  // namespace

bool BuffController::IsBuffActiveAll(BuffType buffType) {
  // A time left of exactly 0 still counts as active, and a type without rows gives true.
  return std::ranges::all_of(GetConfig<BuffShopConfig>().GetConfigs(buffType),
                             [](const auto* row) { return GetBuffTimeLeft(row->index_num) >= 0; });
}

bool BuffController::IsExpiredRefreshTime() {
  return GetPlayerModel<BuffModel>().timeRefresh <= TimeController::UtcNow();
}

bool CollectionController::CanClaimAnyUnitCardCollection() {
  auto cards = GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard);
  return std::any_of(cards.begin(), cards.end(), [](const ItemConfigItem* card) {
    return card->subcontent_type != SubContentType::tower &&
           GetStateUnitCardButton(card->index_num) == FilterButtonCollectionType::can_receive;
  });
}

bool CollectionController::CanClaimAnyTreasure() {
  // Walks sets, tiers and slots and stops at the first treasure to claim. A slot with NONE_STR is
  // skipped before its row is looked up.
  for (const auto& set : GetConfig<TreasureBuffConfig>())
    for (const auto& tier : set.buffAttributes)
      for (const auto& slot : tier.items)
        if (slot.item_ref != NONE_STR && GetStateTreasureButton(GetRow<ItemConfig>(slot.item_ref).index_num) ==
                                             FilterButtonCollectionType::can_receive)
          return true;
  return false;
}

bool CollectionController::CanClaimAnyCurrency() {
  auto rows = GetConfig<ItemConfig>().GetConfigs(ContentType::resource, ItemType::resource);
  return std::any_of(rows.begin(), rows.end(), [](const ItemConfigItem* row) {
    CurrencyType type = CurrencyTypeExtension::ToCurrencyType(row->index_name);
    // Food and mileage don't count here, whatever their state.
    return type != CurrencyType::food && row->index_name != "item_resource_mileage" &&
           GetStateCurrencyButton(type) == FilterButtonCollectionType::can_receive;
  });
}

bool CollectionController::CanClaimAnyMonsterCollection() {
  const auto monsters = GetMonsters();
  return std::any_of(monsters.begin(), monsters.end(), [](const Monster& monster) {
    return GetStateMonsterButton(monster.item) == FilterButtonCollectionType::can_receive;
  });
}

bool RandomBoxController::IsStageBonusRewardBoxOpenedAll(PartType type, int location) {
  const auto* stage = StageController::GetChapterAttribute(type, location);
  if (!stage) return false;
  Box box{RandomBoxLocationType::stage_bonus_reward, type, location,
          stage->stageAchievesBonus.achieve_additional_reward_item_ref};
  return GetBoxOpened(box) >= GetRow<RandomBoxConfig>(box.boxName).condition_value;
}

std::pair<std::string, int> RandomBoxController::GetCostStageBox(const Box& box) {
  int opened = GetBoxOpened(box);  // the first one has no price
  // After one opening this leads to GetBoxTime(0), after TOTAL_BOX_TIME openings to
  // GetBoxTime(TOTAL_BOX_TIME - 1); beyond that nothing is for sale.
  if (opened < 1 || opened > RandomBoxConfigItem::TOTAL_BOX_TIME) return {NONE_STR, 0};
  return {GetRow<RandomBoxConfig>(box.boxName).GetBoxTime(opened - 1).select_box_direct_open_item_ref, 1};
}

bool RandomBoxController::CanBuyTimeStageBox(const Box& box) {
  auto [item, amount] = GetCostStageBox(box);
  // Only a currency is checked against what the player owns. Other items pass, and BuyTimeStageBox
  // takes nothing for them.
  return item != NONE_STR && (!IsCurrency(item) || ItemController::IsEnoughItem(item, amount));
}

bool RandomBoxController::BuyTimeStageBox(const Box& box) {
  if (!CanBuyTimeStageBox(box)) return false;
  auto [item, amount] = GetCostStageBox(box);
  if (IsCurrency(item)) ItemController::Cost(item, amount, "StageBox");
  RewardController::Save();
  return true;
}

bool SettingController::CanBuyBattleSpeed() {
  // A limit that is never reset means no limit: the counts left don't matter then.
  bool isUnlimited = GetConfig<GeneralConfig>().battle_x3_speed_ad_apply_limit_count().first == ResetType::none;
  return isUnlimited || GetPlayerModel<SettingModel>().battleSpeedBuyLeftRx.Get() > 0 ||
         GetPlayerModel<SettingModel>().freeBattleSpeedLeftRx.Get() > 0;
}

bool SettingController::BuyBattleSpeed() {
  if (!CanBuyBattleSpeed()) return false;
  GetPlayerModel<SettingModel>().BoughtBattleSpeed();
  // Time is added to what is left: with 10 minutes to go, 30 more end 40 minutes from now. Once it
  // has run out, it counts from now and not from the old end.
  DateTime start = std::max(GetPlayerModel<SettingModel>().timeBattleSpeedLeftRx.Get(), TimeController::UtcNow());
  GetPlayerModel<SettingModel>().SetBattleSpeedTime(start.AddSeconds(GetBattleSpeedTime()));
  GetPlayerModel<SettingModel>().Save();
  return true;
}

bool SettingController::StillHaveBattleSpeed() {
  return GetPlayerModel<SettingModel>().timeBattleSpeedLeftRx.Get() > TimeController::UtcNow();
}

bool ShopController::CanWatchAd(const ShopConfigItem& cfg) {
  return GetAdWaitTime(cfg) <= 0 && GetPlayerModel<ShopModel>().GetShopItem(cfg.index_num).buyLeftRx.Get() > 0;
}

void ShopController::RecoveryBuyValue(const ShopConfigItem& cfg) {
  auto& record = GetPlayerModel<ShopModel>().GetShopItem(cfg.index_num);
  // Without a waiting time nothing grows back, and the division below would be by zero.
  if (cfg.purchase_waiting_time < 1 || record.buyLeftRx.Get() >= cfg.buy_limit_count) return;
  DateTime now = TimeController::UtcNow();
  // Whole waits only: with a waiting time of 30 each takes 1800, so a difference of 4000 gives 2
  // back, and 1 left becomes 3 at a limit of 5.
  int64_t waits = (now - record.resetTimeRecoveryRx.Get()) / (60 * int64_t{cfg.purchase_waiting_time});
  // Clamped in 64 bits, before the cast, so that a long absence can't overflow the int.
  record.buyLeftRx = static_cast<int>(std::clamp<int64_t>(record.buyLeftRx.Get() + waits, 0, cfg.buy_limit_count));
  record.resetTimeRecoveryRx = now;
  GetPlayerModel<ShopModel>().Save();
}

bool SkillController::IsExpiredRefreshTime() { return GetRefreshTimeBattleSkillLeft() <= 0; }

int64_t SkillController::GetRefreshTimeBattleSkillLeft() {
  return GetPlayerModel<BattleSkillModel>().timeRefresh - TimeController::UtcNow();
}

int StageController::MinStage(const StagePartConfigItem& partCfg) {
  // Takes the part's first chapter and that chapter's first stage, so the tables must list the
  // lowest first. at(0) throws when a list is empty.
  const auto& chapter = *GetConfig<StageChapterConfig>().GetConfig(partCfg.attributes.at(0).chapter_ref);
  return GetConfig<StageConfig>().GetConfig(chapter.attributes.at(0).stage_ref)->Stage();
}

int StageController::MinStage(PartType partType) { return StageUtils::GetStage(GetFirstLocation(partType)); }

int StageController::MinStage(PartType type, int part, int chapter) {
  const auto* row = GetChapter(type, part, chapter);
  return GetMinStage(row ? row->attributes : std::vector<StageEntry>());
}

double StageController::GetProgressTotalStarCollectedInChapter(PartType partType, int part, int chapter) {
  int most = GetMaxStar(partType, part, chapter);
  // 18 of 24 stars give 0.75. The cast keeps the division from being done in whole numbers, and a
  // chapter without stars gives 0 instead of dividing by zero.
  return most > 0 ? static_cast<double>(GetTotalStarCollected(partType, part, chapter)) / most : 0;
}

int StageController::GetRequirementScoreEndlessMode() {
  if (const auto* next = ScoreReward(0)) return next->rank_receive_reward_max;
  throw Error("the endless mode has no rewards for points");
}

const ModeEndlessRewardConfigItem::RewardAttribute* StageController::TryGetNextScoreRewardEndlessMode() {
  // One further than GetRequirementScoreEndlessMode looks: at the last reward that one still
  // answers, while this is null.
  return ScoreReward(1);
}

void StageController::ResetBonusRewardInfiniteMode(int location) {
  auto& model = GetPlayerModel<GameModeInfinityModel>();
  model.GetModeData(location).ResetBonusReward();
  // The wave count belongs to the model, not to one location, so it goes back to 0 for whichever
  // location is given.
  model.infiniteModeWaveClearRx = 0;
  model.Save();
}

const char* StageController::ToNameDot(int partIndex) {
  constexpr const char* colours[] = {"white", "blue", "green", "orange", "purple", "red", "yellow"};
  // 0 and indexes outside the list give white: 1 is blue, 6 yellow, 7 white again.
  return partIndex > 0 && partIndex < static_cast<int>(std::size(colours)) ? colours[partIndex] : colours[0];
}

UnitForceChanceRateType SummonController::GetGradeChange(const Offer& detailCfg, UnitForceChanceRateType defaultRate) {
  const Entry* today = GetAttributeByGradeChange(detailCfg);
  return today ? today->unit_pickup_change_grade : defaultRate;
}

bool SummonController::IsFixedRewardClaimed(int index_num, int index) {
  // Without this test an index that doesn't exist would pass as claimed whenever it can't be
  // claimed.
  bool exists =
      index >= 0 && index < static_cast<int>(GetRow<SummonDetailConfig>(index_num).GetValidFixedRewards().size());
  return exists && !CanClaimFixedReward(index_num, index);
}

bool SummonController::IsPickUpUnitGroup(const SummonItemConfigItem& summonItemCfg) {
  auto entries = summonItemCfg.GetItemAttributesPickup();
  // The first entry speaks for the whole group. The test for none comes before it, as front()
  // needs an element.
  return !entries.empty() && PickupGroupTypeExt::IsUnitGroup(entries.front()->pickup_group_type);
}

bool SummonController::TryGetItems(const Offer& cfg, RankType rankType,
                                   const std::function<bool(const ItemConfigItem&)>& onFuncItem) {
  auto passes = [&](const std::string& item) { return item != NONE_STR && onFuncItem(GetRow<ItemConfig>(item)); };
  for (const Entry* entry : GetRow<SummonItemConfig>(cfg.summon_reward_ref).GetAttributes()) {
    // Both are evaluated, so onFuncItem sees the card and the pieces of an entry even when the
    // first passes, and before the rank is compared. A callback that collects items gets those of
    // other ranks too.
    const bool card = passes(entry->item_unitcard_index_ref), pieces = passes(entry->item_unitpiece_index_ref);
    if ((card || pieces) && entry->Rank() == rankType) return true;
  }
  return false;
}

bool TreasureController::IsBuffCollected(int page, RankType rankType) {
  const Tier* tier = GetConfig<TreasureBuffConfig>().GetAttribute(page, rankType);
  return tier && IsBuffCollected(*tier);
}

bool TutorialController::IsSameType(TutorialScriptOpenType type) {
  Keep<Step> step = TryGetCurrentStep();
  return step && step->main.type == type;
}

const TutorialConfigItem::Attribute* TutorialController::TryGetPreviousAttributeStep() {
  Keep<Step> step = TryGetCurrentStep();
  return step ? GetRow<TutorialConfig>(tutorialIndexRx.Get()).GetAttributeByStep(step->main.step - 1) : nullptr;
}

void TutorialController::SetCurrentContentType(TutorialOpenContentType type) {
  // NotifyManual runs for real changes only, and after the new value is in place.
  if (currentContentTypeRx.Get() == type) return;
  currentContentTypeRx = type;
  NotifyManual();
}

bool TutorialController::TrySetupProgress(TutorialScriptOpenType openType, Subscriptions& disposable,
                                          const std::function<void(Subscriptions&)>& onSetupProgress) {
  // True means that the callback ran, with disposable for its subscriptions, and not that a
  // tutorial is done.
  if (!IsTutorialUnfinished(openType)) return false;
  onSetupProgress(disposable);
  return true;
}

bool UnitController::CanExchangeOnUpgrade(int index_num) {
  // Gems for one piece are enough here, however many are missing; ExchangeOnUpgrade checks the
  // full price.
  return IsUnitNotEnoughPieceToUpgrade(index_num) &&
         GetPlayerModel<CurrencyModel>().Get(CurrencyType::gem) >= GemsForPiece(index_num);
}

Observable<bool> UnitController::GetCanExchangeOnUpgradeRx(int index_num) {
  // Either source triggers a fresh look; the values they carry are ignored, since
  // CanExchangeOnUpgrade reads the state itself.
  return Combine(*GetPlayerModel<CurrencyModel>().GetRx(CurrencyType::gem), GetRemainingPieceToUpgradeRx(index_num))
      .Map([index_num] { return CanExchangeOnUpgrade(index_num); });
}

bool UnitController::ExchangeOnUpgrade(int index_num, int amount) {
  const std::string gem = CurrencyTypeExtension::ToItemIndex(CurrencyType::gem);
  const RankType rank = GetRow<ItemConfig>(index_num).rank;
  // 40 pieces at 5 gems each cost 200. The multiplication is done in 64 bits, so that it can't
  // overflow.
  const int64_t price = int64_t{amount} * GemsForPiece(index_num);
  // An amount below 1 makes the price 0 or negative and is refused here.
  if (price <= 0 || !ItemController::IsEnoughItem(gem, price)) return false;
  ItemController::Cost(gem, price, "");
  RewardController::Reward(RankTypeExtensions::ToSharedUnitPieceItemIndex(rank), amount);
  RewardController::Save();
  return true;
}

bool UnitController::IsUnitNotEnoughPieceToUpgrade(int index_num) {
  return GetRemainingPieceToUpgrade(index_num).missing > 0;
}

std::pair<int, int> UnitController::GetCostPieceWhenPromote(int index_num_piece, int totalNeed) {
  // At a need of 50, 30 own pieces give {30, 20} and 80 give {50, 0}.
  const int own = std::min(GetPlayerModel<UnitModel>().GetUnitPieceValue(index_num_piece), totalNeed);
  return {own, totalNeed - own};
}

double UnitController::GetHighestCost(int deck) { return GetDescendingCost(deck).at(0); }

double UnitController::GetLowestCost(int deck) {
  std::vector<double> costs = GetDescendingCost(deck);
  // For an empty list size() - 1 wraps round to a huge number, and at() throws.
  return costs.at(costs.size() - 1);
}

Observable<bool> UnitController::GetNotifyNewUnitChangedRx(Subscriptions& owner) {
  struct Watch {
    // Flips with each notice of a level: the change is the message, not the value.
    Rx<bool> changed;
    Subscriptions levels;
  };
  // Held by the subscription to notifyNewUnitRx, so it lives as long as owner keeps that.
  auto watch = std::make_shared<Watch>();
  Observable<bool> changed = watch->changed;
  // A new unit's level joins those that are watched.
  GetPlayerModel<UnitModel>().notifyNewUnitRx.Subscribe(owner, [watch] {
    // Drops the old subscriptions first, or known units would be watched twice.
    watch->levels.Clear();
    std::vector<Observable<int>> levels;
    for (const auto& [index_num, unit] : GetPlayerModel<UnitModel>().units) levels.push_back(unit.levelRx);
    // A plain pointer, as levels belongs to the watch: a shared one would make it hold itself and
    // never be freed.
    Combine(std::move(levels)).Subscribe(watch->levels, [flag = watch.get()] { flag->changed = !flag->changed.Get(); });
  });
  return changed;
}

std::vector<ItemType> UnitController::GetUpgradeItemRequireType(int index_num) {
  std::vector<ItemType> types;
  // In the order of the price's items, with a type repeated when two items share it.
  for (const std::string& item : NextPrice(index_num).Items()) types.push_back(GetRow<ItemConfig>(item).item_type);
  return types;
}

std::optional<int> UnitController::TryGetUpgradeItemIndex(int indexUnit, ItemType itemType) {
  return NextPrice(indexUnit).ItemOfType(itemType);
}

Observable<int> UpgradeController::GetRemainingPieceToUpgradeTowerRx(const std::string& index_tower) {
  // Counted again when GetCanUpgradeTowerRx reports, whose own value is ignored.
  return GetCanUpgradeTowerRx(index_tower).Map([index_tower] {
    return GetRemainingPieceToUpgrade(index_tower).missing;
  });
}

bool UpgradeController::IsUpgradeTowerContainItemType(const std::string& index_tower, ItemType itemType) {
  return TryGetUpgradeTowerItemIndex(index_tower, itemType).has_value();
}
