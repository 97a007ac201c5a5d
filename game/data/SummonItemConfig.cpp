/*
 * Filters the rows of a summon pool, then counts them or draws one at random. Candidates is the
 * common start: it keeps the output rows of one rank that pass the caller's condition and whose
 * item exists. ThatGive then drops the rows without a reference of the wanted type. The draws
 * differ in what they do with the pick-up row: one treats it like the others, one moves it to
 * another rank, one gives it more weight. The lists hold pointers to rows rather than copies, so
 * they must not outlive the table.
 */
#include "game/data/SummonItemConfig.h"

#include "engine/base/OrderedMap.h"
#include "game/base/StaticUtilsRandom.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/RewardTypeExtensions.h"

using Entry = SummonItemConfigItem::ItemAttribute;
using Entries = SummonItemConfigItem::Entries;

namespace {

const ItemConfigItem* ItemOf(const std::string& item_ref) { return GetConfig<ItemConfig>().GetConfig(item_ref); }

/// Its card, or its pieces when it has no card, must be an item of the game.
bool GivesSomething(const Entry& entry) {
  // A row that names a card is judged by the card alone: if that card is unknown, valid pieces in
  // the same row do not save it.
  bool hasCard = entry.item_unitcard_index_ref != NONE_STR;
  return ItemOf(hasCard ? entry.item_unitcard_index_ref : entry.item_unitpiece_index_ref) != nullptr;
}

bool IsOfTodaysStep(const Entry& entry, const Entry& today) {
  // Step 0 stands for no step. Without the first test, a today's entry with step 0 would match all
  // the ordinary rows.
  return entry.pickup_step != 0 && entry.pickup_step == today.pickup_step;
}

// Takes the list by value, so it can erase in place and a caller can move its own list in.
Entries ThatGive(Entries entries, ItemType itemType) {
  std::erase_if(entries, [&](const Entry* entry) {
    return SummonItemConfigItem::GetItemRef(*entry, itemType).first == NONE_STR;
  });
  return entries;
}

}  // namespace

RankType Entry::Rank() const { return UnitForceChanceRateTypeExt::ToRankType(unit_force_chance_rate); }

Entries SummonItemConfigItem::GetAttributes(OutputDataType type) const {
  Entries entries;
  // The loop must go by reference, because the address of each row is kept; a copy would be gone
  // after its turn.
  for (const ItemAttribute& entry : attributes)
    if (entry.output_csv_data == type) entries.push_back(&entry);
  return entries;
}
Entries SummonItemConfigItem::GetAttributes(RankType rankType, OutputDataType type) const {
  Entries entries = GetAttributes(type);
  std::erase_if(entries, [&](const ItemAttribute* entry) { return entry->Rank() != rankType; });
  return entries;
}
Entries SummonItemConfigItem::GetItemAttributesPickup() const {
  Entries entries = GetAttributes();
  std::erase_if(entries, [](const ItemAttribute* entry) { return entry->pickup_group_type == PickupGroupType::none; });
  return entries;
}
const Entry* SummonItemConfigItem::GetPickup(int32_t step) const {
  // Only output rows with a pick-up group are searched, and the first in table order wins when two
  // share a step.
  for (const ItemAttribute* entry : GetItemAttributesPickup())
    if (entry->pickup_step == step) return entry;
  return nullptr;
}

std::pair<std::string, int32_t> SummonItemConfigItem::GetItemRef(const ItemAttribute& att, ItemType itemType) {
  // Only unitcard selects the card columns; every other type gets the pieces.
  if (itemType == ItemType::unitcard) return {att.item_unitcard_index_ref, att.item_unitcard_index_ref_count};
  return {att.item_unitpiece_index_ref, att.item_unitpiece_index_ref_count};
}

Entries SummonItemConfigItem::Candidates(RankType rank, const Condition& specificCondition) const {
  Entries candidates = GetAttributes(rank, OutputDataType::output);
  std::erase_if(candidates, [&](const ItemAttribute* entry) {
    // An empty condition must be tested before the call, since calling an empty std::function
    // throws.
    return (specificCondition && !specificCondition(*entry)) || !GivesSomething(*entry);
  });
  return candidates;
}

const Entry* SummonItemConfigItem::GetRandomItem(ItemType itemType, RankType rank,
                                                 const Condition& specificCondition) const {
  return IListExtentions::RandomElement(ThatGive(Candidates(rank, specificCondition), itemType));
}

const Entry* SummonItemConfigItem::GetRandomItemGradeChange(const ItemAttribute& today, ItemType itemType,
                                                            RankType rank, const Condition& specificCondition) const {
  Entries candidates = Candidates(rank, specificCondition);
  // Removal comes before the push below: today's entry shares its own step, so it goes too and is
  // not listed twice. For example, with step 3 and a change from legend to superlegend, a legend
  // draw loses all rows of step 3, and a superlegend draw gets just today's entry back.
  std::erase_if(candidates, [&](const ItemAttribute* entry) { return IsOfTodaysStep(*entry, today); });
  if (UnitForceChanceRateTypeExt::ToRankType(today.unit_pickup_change_grade) == rank) candidates.push_back(&today);
  return IListExtentions::RandomElement(ThatGive(std::move(candidates), itemType));
}

const Entry* SummonItemConfigItem::GetRandomItemPickup(ItemType itemType, RankType rank, int32_t step,
                                                       const Condition& specificCondition) const {
  // One entry for each card, the last one.
  OrderedMap<std::string, const ItemAttribute*> byCard;
  for (const ItemAttribute* entry : ThatGive(Candidates(rank, specificCondition), itemType))
    byCard.Set(entry->item_unitcard_index_ref, entry);
  const ItemAttribute* today = GetPickup(step);
  auto drawn = IEnumerableExtensions::RandomElementByWeight(byCard, [&](const auto& entry) {
    // Compared by card and not by pointer, because the map may have kept another row for the same
    // card.
    bool isToday = today && entry.first == today->item_unitcard_index_ref;
    // A rate of 50 gives weight 1.5 against 1 for each other card. Among four cards today's one
    // then comes with 1.5 / 4.5, a third, instead of a quarter. Dividing by 100.0 keeps the
    // fraction that whole numbers would lose.
    return isToday ? 1 + today->unit_pickup_rate_per / 100.0 : 1.0;
  });
  return drawn ? drawn->second : nullptr;
}

namespace {

/// Whether the entry gives that item as a card, or else as pieces.
bool GivesAs(const Entry& entry, bool isCard) {
  const ItemConfigItem* item = ItemOf(isCard ? entry.item_unitcard_index_ref : entry.item_unitpiece_index_ref);
  if (!item) return false;
  // Here the type of the item itself decides, so tower cards and tower pieces count along with
  // those of units.
  return isCard ? IsOneOf(item->item_type, {ItemType::unitcard, ItemType::towercard})
                : IsOneOf(item->item_type, {ItemType::unitpiece, ItemType::towerpiece});
}

}  // namespace

int32_t SummonItemConfigItem::GetCountOfItems(bool isCard, RankType rankType,
                                              const Condition& specificCondition) const {
  Entries entries = Candidates(rankType, specificCondition);
  return static_cast<int32_t>(std::count_if(entries.begin(), entries.end(),
                                            [&](const ItemAttribute* entry) { return GivesAs(*entry, isCard); }));
}

int32_t SummonItemConfigItem::GetCountOfItemsByGradeChange(const ItemAttribute& today, bool isCard, RankType rankType,
                                                           const Condition& specificCondition) const {
  bool isChangedRank = UnitForceChanceRateTypeExt::ToRankType(today.unit_pickup_change_grade) == rankType;
  int32_t count = isChangedRank ? 1 : 0;  // today's entry itself
  for (const ItemAttribute* entry : Candidates(rankType, specificCondition)) {
    if (entry->pickup_step != 0 && isCard && isChangedRank) continue;
    if (!IsOfTodaysStep(*entry, today) && GivesAs(*entry, isCard)) ++count;
  }
  return count;
}

const Entry* SummonItemConfig::GetAttributeOfCard(const std::string& card) const {
  // Reads the rows directly instead of through GetAttributes, so those not marked as output are
  // found too.
  for (const Item& pool : *this)
    if (const Entry* entry =
            FirstWhere(pool.attributes, [&](const Entry& each) { return each.item_unitcard_index_ref == card; }))
      return entry;
  return nullptr;
}
