/*
 * Gives the five kinds of collection entry one interface. Each tab has a row of functions and
 * member pointers in a table, and both the entry's methods and the free functions at the end look
 * up that row by tab. Builders make the titled groups from the config, CollectionController
 * decides states and claims, and RedDotController holds the badges. Claiming a whole tab takes
 * groups of that same tab, marks their ready entries, pays the sum together and then raises the
 * tab's flag.
 */
#include "game/ui/collection/CollectionEntry.h"

#include <algorithm>

#include "game/app/LocalizedHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/StageConfig.h"
#include "game/meta/CollectionController.h"
#include "game/meta/StageController.h"
#include "game/meta/TreasureController.h"
#include "game/services/UserReportManager.h"
#include "game/state/CollectionModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/RedDotController.h"

namespace {

using Groups = std::vector<CollectionGroup>;
constexpr PartType story = PartType::mode_story;

CollectionModel& Book() { return GetPlayerModel<CollectionModel>(); }

CurrencyType CurrencyOf(int item) { return CurrencyTypeExtension::ToCurrencyType(GetRow<ItemConfig>(item).index_name); }

/// One for each chapter of the part, with what `fill` finds in its stages.
template <class F>
void AddChapters(Groups& groups, const StagePartConfigItem& part, F fill) {
  // Chapters keep the order of the part's attributes, and each group takes its part number from
  // `part`.
  for (const auto& entry : part.attributes)
    UserReportManager::Watch(entry.chapter_ref, [&] {
      const int chapter = GetRow<StageChapterConfig>(entry.chapter_ref).Chapter();
      // The group is added before it is filled, so a chapter in which `fill` finds nothing still
      // appears with its title. The reference holds until the next emplace_back, which may move
      // the groups; by then it is no longer used.
      auto& group = groups.emplace_back(CollectionGroup{{LocalizedHelper::Chapter, {chapter}}, part.Part(), {}});
      for (int location : StageController::GetStages(story, part.Part(), chapter)) fill(group.entries, location);
    });
}

Groups Stages() {
  Groups groups;
  // Goes through every part of the story, and the entry's number is the stage's location itself.
  for (const auto* part : GetConfig<StagePartConfig>().GetConfigs(story))
    AddChapters(groups, *part,
                [](auto& entries, int location) { entries.push_back({CollectionTab::stages, location}); });
  return groups;
}

Groups Monsters() {
  Groups groups;
  const auto monsters = CollectionController::GetMonsters();
  // Monsters are placed by the stages of part 1 alone. Without that part in the config the result
  // is empty.
  if (const auto* part = GetConfig<StagePartConfig>().GetConfigByPart(story, 1))
    AddChapters(groups, *part, [&monsters](auto& entries, int location) {
      // The monsters are searched anew for each stage, which puts the entries in stage order. One
      // whose location isn't among these stages gets no entry.
      for (const auto& monster : monsters)
        if (monster.location == location) entries.push_back({CollectionTab::monsters, monster.item});
    });
  return groups;
}

Groups Units() {
  Groups groups;
  const auto& items = GetConfig<ItemConfig>();
  for (RankType rank : items.GetRankTypes(ItemType::unitcard)) {
    auto& group = groups.emplace_back(CollectionGroup{{LocalizedHelper::GetKeyRank(rank), {}}, 0, {}});
    // Tower cards and cards that aren't upgrades are left out. A rank with no card left keeps its
    // title and an empty list.
    for (const auto* card : items.GetConfigWithRanks(ItemType::unitcard, rank))
      if (card->content_type == ContentType::upgrade && card->subcontent_type != SubContentType::tower)
        group.entries.push_back({CollectionTab::units, card->index_num});
  }
  return groups;
}

Groups Treasures() {
  Groups groups;
  for (const auto& row : GetConfig<TreasureBuffConfig>())
    for (const auto& set : row.buffAttributes) {
      // A localized text in its own right, nested as the first parameter of the set's title next
      // to the gain.
      const LocalizedParameter part{LocalizedHelper::Part, {set.part}};
      auto& group = groups.emplace_back(
          CollectionGroup{{"uitext_collection_set", {part, TreasureController::GetGain(set)}}, set.part, {}});
      // A slot marked NONE_STR names no item, so it is passed over before its row would be looked
      // up.
      for (const auto& slot : set.items)
        if (slot.item_ref != NONE_STR)
          group.entries.push_back({CollectionTab::treasures, GetRow<ItemConfig>(slot.item_ref).index_num});
    }
  return groups;
}

Groups Resources() {
  CollectionGroup group{{}, 0, {}};
  // The mileage item is ruled out by name first, so CurrencyOf isn't called for it; food is then
  // ruled out by its currency type.
  for (const auto* row : GetConfig<ItemConfig>().GetConfigs(ContentType::resource, ItemType::resource))
    if (row->index_name != "item_resource_mileage" && CurrencyOf(row->index_num) != CurrencyType::food)
      group.entries.push_back({CollectionTab::resources, row->index_num});
  // One group without a title, returned even if no resource passes the filter.
  return {group};
}

// Brings sources of different value types down to one signal, so that all tabs can share the same
// return type.
template <class... T>
Observable<bool> AnyChange(const Observable<T>&... sources) {
  return Combine(sources...).Map([] { return true; });
}

// A card counts as changed when its amount moves, so the amount of each card that Units lists is
// watched, along with the flag raised for claims. The list is built once for each call.
Observable<bool> UnitChanges() {
  std::vector<Observable<int>> amounts;
  for (const auto& group : Units())
    for (const auto& card : group.entries)
      amounts.push_back(GetPlayerModel<UnitModel>().GetUnitGrowth(card.number).amountRx);
  return AnyChange(Combine(std::move(amounts)), Book().notifyUnitCardRx);
}

// What a tab supplies to the shared code. The first four are plain function pointers, so a lambda
// put there can't capture anything. `number` has the meaning it has in CollectionEntry: a location
// for stages, an item's index for the others.
struct Kind {
  Groups (*groups)();
  Observable<bool> (*changes)();
  FilterButtonCollectionType (*state)(int number);
  bool (*claim)(int number, bool isClaimAll);
  Rx<bool> CollectionModel::* notify;
  Rx<bool>& (RedDotController::*badge)(int number);
  Rx<bool> RedDotController::* tabBadge;
  const char* reason;  // of a claim of them all, in the statistics; null where every single one is told
};

using Dots = RedDotController;
namespace Rules = CollectionController;

const Kind& KindOf(CollectionTab tab) {
  // Built at the first call and kept. The rows must stand in the order of CollectionTab, because
  // the tab's value is the index: treasures is 3 and takes the fourth row. A row out of place
  // would give a tab another kind's rules and badges.
  static const Kind kinds[] = {
      {Stages, [] { return AnyChange(StageController::GetLocation(story), Book().notifyStoryModeRx); },
       Rules::GetStateStageButton, Rules::ClaimStageCollection, &CollectionModel::notifyStoryModeRx,
       &Dots::GetStageCollection, &Dots::stageCollectionState, "StageCollection"},
      {Units, UnitChanges, Rules::GetStateUnitCardButton, Rules::ClaimUnitCardCollection,
       &CollectionModel::notifyUnitCardRx, &Dots::GetUnitCollection, &Dots::unitCollectionState, "UnitCollection"},
      {Monsters, [] { return AnyChange(StageController::GetLocation(story), Book().notifyMonsterRx); },
       Rules::GetStateMonsterButton, Rules::ClaimMonsterCollection, &CollectionModel::notifyMonsterRx,
       &Dots::GetMonsterCollection, &Dots::monsterCollectionState, "MonsterCollection"},
      {Treasures,
       [] { return AnyChange(GetPlayerModel<TreasureModel>().listItemTreasure.Count(), Book().notifyTreasureRx); },
       Rules::GetStateTreasureButton, Rules::ClaimTreasure, &CollectionModel::notifyTreasureRx,
       &Dots::GetTreasureCollection, &Dots::treasureCollectionState, "TrasureCollection"},
      {Resources,
       [] { return AnyChange(GetPlayerModel<CurrencyModel>().typeNotCollected.Count(), Book().notifyCurrencyRx); },
       [](int number) { return Rules::GetStateCurrencyButton(CurrencyOf(number)); },
       [](int number, bool isClaimAll) { return Rules::ClaimCurrencyCollection(CurrencyOf(number), isClaimAll); },
       &CollectionModel::notifyCurrencyRx, &Dots::GetResourceCollection, &Dots::resourceCollectionState, nullptr}};
  return kinds[static_cast<size_t>(tab)];
}

}  // namespace

FilterButtonCollectionType CollectionEntry::GetState() const { return KindOf(tab).state(number); }
bool CollectionEntry::Claim(bool isClaimAll) const { return KindOf(tab).claim(number, isClaimAll); }
// The parentheses are needed: a call binds tighter than `->*`, so the member has to be picked from
// the controller before it is called with the number.
Rx<bool>& CollectionEntry::GetBadge() const { return (RedDotController::instance.Get()->*KindOf(tab).badge)(number); }

// Tells the reward whatever the entry's state is, so the cell can show it before it is earned and
// the claim can read it afterwards.
std::pair<std::string, int64_t> CollectionEntry::GetReward() const {
  if (tab == CollectionTab::stages) {
    // The stage is dereferenced without a check, so the number has to be the location of an
    // existing story stage.
    const auto& stage = *StageController::GetStage(story, number);
    return {stage.gallery_reward_item_ref, stage.gallery_reward_item_value};
  }
  const auto& item = GetRow<ItemConfig>(number);
  // Monsters give gold; units, treasures and resources go on to the gems below.
  if (tab == CollectionTab::monsters)
    return {CurrencyTypeExtension::ToItemIndex(CurrencyType::gold), item.gallery_reward_gold};
  return {CurrencyTypeExtension::ToItemIndex(CurrencyType::gem), item.gallery_reward_gem};
}

std::vector<CollectionGroup> GetCollection(CollectionTab tab) { return KindOf(tab).groups(); }
Rx<bool>& GetCollectionBadge(CollectionTab tab) { return RedDotController::instance.Get()->*KindOf(tab).tabBadge; }
Observable<bool> GetCollectionChanges(CollectionTab tab) { return KindOf(tab).changes(); }

bool CanClaimAny(const std::vector<CollectionGroup>& groups) {
  // Stops at the first entry that is ready. With no groups, or none but empty ones, the answer is
  // false.
  return std::any_of(groups.begin(), groups.end(), [](const CollectionGroup& group) {
    return std::any_of(group.entries.begin(), group.entries.end(), [](const auto& entry) { return entry.CanClaim(); });
  });
}

Rewards ClaimAllTab(CollectionTab tab, const std::vector<CollectionGroup>& groups) {
  Rewards rewards;
  for (const auto& group : groups)
    for (const auto& entry : group.entries) {
      // The claim is both the test and the marking: an entry that isn't ready returns false and
      // adds nothing. Passing true tells the rules that this is part of a claim of them all.
      if (!entry.Claim(true)) continue;
      const auto [item, amount] = entry.GetReward();
      // Rewards of the same item are added up: claims of 50, 50 and 20 gems become one sum of 120.
      // An entry whose reward is NONE_STR stays claimed but adds nothing.
      if (item != NONE_STR) rewards[item] += amount;
    }
  // Called once after the loop, also when nothing was claimed and the sum is empty. The reason is
  // null for resources.
  Rules::GiveAll(rewards, KindOf(tab).reason);
  // Raised after the payment, so whoever listens through GetCollectionChanges finds the entries
  // claimed and the rewards given.
  RaiseFlag(Book().*KindOf(tab).notify);
  return rewards;
}
