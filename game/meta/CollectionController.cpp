/*
 * Works out the state of each entry in the collection book and pays its reward once. Each kind of
 * entry has a state function built on StateOf, and its claim goes ahead only in the state
 * can_receive. A claim marks the book first and then calls Give, which either grants, saves and
 * logs at once or, for a claim of many, leaves the granting to GiveAll. The monsters of the book
 * are derived from the waves of the story's stages, and reaching further stages marks them as
 * found.
 */
#include "game/meta/CollectionController.h"

#include <algorithm>
#include <set>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/StageConfig.h"
#include "game/data/StageMonGroupConfig.h"
#include "game/data/StagePartConfig.h"
#include "game/data/StageUtils.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/services/CloudServicesController.h"
#include "game/state/CollectionModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"

using State = FilterButtonCollectionType;

namespace {

CollectionModel& Book() { return GetPlayerModel<CollectionModel>(); }

// A claimed entry stays claimed whatever isReady says, so the order of the two tests matters.
// Stages pass their own state for claimed.
State StateOf(bool isClaimed, bool isReady, State claimed = State::in_possession) {
  if (isClaimed) return claimed;
  return isReady ? State::can_receive : State::all;
}

// The gift takes its amount from the entry's row and names that row in the log, while the item
// paid out is the currency.
ItemLog Gift(CurrencyType currency, int64_t amount, const std::string& reason, const ItemConfigItem& item) {
  return {.item = CurrencyTypeExtension::ToItemIndex(currency),
          .amount = amount,
          .reason = reason,
          .reason_detail = item.index_name};
}

// Whether a claim made as part of many is logged by itself. With whenGiven only a single claim is
// logged here; with always both are.
enum class Logged { whenGiven, always };

/// The book holds the claim already.
bool Give(const ItemLog& gift, bool isClaimAll, Logged logged = Logged::whenGiven) {
  // Done for a claim of many as well, so that the changed book is among the models to save even
  // though nothing is granted here.
  RewardController::AddModelUsed(Book());
  if (!isClaimAll) {
    // Skipped for a claim of many, because GiveAll grants the sum; granting here too would pay
    // twice.
    RewardController::Reward(gift.item, static_cast<double>(gift.amount));
    RewardController::Save();
  }
  // An entry without a reward item can still be claimed; it just leaves no log entry.
  if (gift.item != NONE_STR && (!isClaimAll || logged == Logged::always))
    CloudServicesController::LogEventMoneyItem(gift);
  return true;
}

}  // namespace

State CollectionController::GetStateStageButton(int location) {
  // The player's own location counts as reached: at location 12, stage 12 can be claimed and 13
  // can't.
  return StateOf(Book().IsStageClaimed(location), StageController::GetLocationValue(PartType::mode_story) >= location,
                 State::complete);
}
State CollectionController::GetStateUnitCardButton(int unit_index) {
  return StateOf(Book().IsUnitCardClaimed(unit_index), GetPlayerModel<UnitModel>().IsUnitCollected(unit_index));
}
State CollectionController::GetStateTreasureButton(int item_index_numb) {
  return StateOf(Book().IsTreasureItemClaimed(item_index_numb),
                 TreasureController::IsTreasureItemCollected(item_index_numb));
}
State CollectionController::GetStateCurrencyButton(CurrencyType type) {
  return StateOf(Book().IsCurrencyClaimed(type), GetPlayerModel<CurrencyModel>().IsCollected(type));
}
State CollectionController::GetStateMonsterButton(int item_index_numb) {
  return StateOf(Book().IsMonsterClaimed(item_index_numb), Book().IsMonsterFound(item_index_numb));
}

// The stages come from the row's part, but their state is measured against the progress in the
// story, so the row has to be one of the story.
bool CollectionController::CanClaimAnyPartStageCollection(int index_num) {
  const auto& part = GetRow<StagePartConfig>(index_num);
  auto stages = StageController::GetStages(part.part_type, part.Part());
  return std::any_of(stages.begin(), stages.end(),
                     [](int location) { return GetStateStageButton(location) == State::can_receive; });
}

bool CollectionController::ClaimStageCollection(int location, bool isClaimAll) {
  if (GetStateStageButton(location) != State::can_receive) return false;
  const StageConfigItem* stage = StageController::GetStage(PartType::mode_story, location);
  // Looked up before the book is marked, so a location without a stage isn't noted as claimed with
  // nothing given.
  if (!stage) return false;
  Book().ClaimStageCollection(location, isClaimAll);
  return Give(
      {.item = stage->gallery_reward_item_ref,
       .amount = stage->gallery_reward_item_value,
       .reason = "StageCollection",
       .reason_detail = fmt::format("{}-{}", StageUtils::GetLocationPartChapter(location).first, stage->Stage())},
      isClaimAll);
}
// The claims below follow one pattern: check the state, fetch the row, mark the book, then Give. A
// second call finds the entry claimed and returns false.
bool CollectionController::ClaimUnitCardCollection(int unit_index, bool isClaimAll) {
  if (GetStateUnitCardButton(unit_index) != State::can_receive) return false;
  const auto& card = GetRow<ItemConfig>(unit_index);
  Book().ClaimUnitCardCollection(unit_index, isClaimAll);
  return Give(Gift(CurrencyType::gem, card.gallery_reward_gem, "UnitCollection", card), isClaimAll);
}
bool CollectionController::ClaimTreasure(int item_index_numb, bool isClaimAll) {
  if (GetStateTreasureButton(item_index_numb) != State::can_receive) return false;
  const auto& treasure = GetRow<ItemConfig>(item_index_numb);
  Book().ClaimTreasureItem(item_index_numb, isClaimAll);
  return Give(Gift(CurrencyType::gem, treasure.gallery_reward_gem, "TrasureCollection", treasure), isClaimAll);
}
bool CollectionController::ClaimCurrencyCollection(CurrencyType type, bool isClaimAll) {
  if (GetStateCurrencyButton(type) != State::can_receive) return false;
  // The currency's own row sets the amount, but the reward is paid in gems, whichever currency was
  // found.
  const auto& currency = GetRow<ItemConfig>(CurrencyTypeExtension::ToItemIndex(type));
  Book().ClaimCurrencyCollection(type, isClaimAll);
  // Logged here even in a claim of many, so the caller should pass GiveAll no reason for these, or
  // they would be logged twice. The same goes for monsters.
  return Give(Gift(CurrencyType::gem, currency.gallery_reward_gem, "ResourceCollection", currency), isClaimAll,
              Logged::always);
}
bool CollectionController::ClaimMonsterCollection(int item_index_numb, bool isClaimAll) {
  if (GetStateMonsterButton(item_index_numb) != State::can_receive) return false;
  const auto& monster = GetRow<ItemConfig>(item_index_numb);
  Book().ClaimMonsterCollection(item_index_numb, isClaimAll);
  // Monsters pay gold from their own column, unlike cards, treasures and currencies, which pay
  // gems.
  return Give(Gift(CurrencyType::gold, monster.gallery_reward_gold, "MonsterCollection", monster), isClaimAll,
              Logged::always);
}

// Second half of a claim of many: the claims made with isClaimAll have marked the book but granted
// nothing, so this must follow them with their sum.
void CollectionController::GiveAll(const Rewards& rewards, const char* reason) {
  RewardController::Reward(rewards);
  Book().Save();
  for (const auto& [item, amount] : rewards)
    if (reason)
      CloudServicesController::LogEventMoneyItem(
          {.item = item, .amount = amount, .reason = reason, .reason_detail = "All"});
}

// Walks the stages of part 1 in order and keeps the first sighting of each enemy in a chapter. Two
// items that share an enemy_unit_detail_ref give one entry in the same chapter, with the item and
// location met first; in another chapter the enemy is listed again.
std::vector<CollectionController::Monster> CollectionController::GetMonsters() {
  std::vector<Monster> monsters;
  std::set<std::pair<int, std::string>> known;  // chapter and enemy
  for (int location : StageController::GetStages(PartType::mode_story, 1)) {
    const StageConfigItem& stage = *StageController::GetStage(PartType::mode_story, location);
    for (const auto& detail : GetRow<StageMonGroupConfig>(stage.wave_mon_group_ref).groupDetails)
      for (const auto* monster : detail.GetGroupMonsters())
        if (const auto& item = GetRow<ItemConfig>(monster->mon_item_ref);
            known.emplace(StageUtils::GetChapter(location), item.enemy_unit_detail_ref).second)
          monsters.push_back({item.index_num, location});
  }
  return monsters;
}

void CollectionController::UpdateDataForMonsterFoundCollection(int location, bool forceCheck) {
  auto& model = Book();
  // Without forceCheck this fills the book only while it is empty, which spares walking all the
  // waves again.
  if (!model.monsterFound.empty() && !forceCheck) return;
  // Must come after the early return only for cost, but before the loop, since 0 would match no
  // stage with a positive location.
  if (location == 0) location = StageController::GetLocationValue(PartType::mode_story);
  const size_t before = model.monsterFound.size();
  // Strictly below: for location 5, monsters first seen in stage 4 count and those first seen in
  // stage 5 don't.
  for (const Monster& monster : GetMonsters())
    if (monster.location < location) model.AddMonsterFound(monster.item);
  // If nothing was added, observers aren't told and the model isn't queued for saving.
  if (model.monsterFound.size() == before) return;
  RaiseFlag(model.notifyMonsterRx);
  RewardController::AddModelUsed(model);
}
