/*
 * Writes unit cards, levels and pieces straight into UnitModel. The mass buttons and the single
 * rows take the same path: both fill one of three input structs and call its ClaimReward, which
 * writes every entry, saves once and reports. A written level also has its breaks and promotion
 * rebuilt by FollowLevel. The dropdown decides which rows List makes, and its first entry brings
 * up the mass buttons.
 */
#include "game/devtools/cheats/CheatToolTabUnitPresenter.h"

#include <algorithm>

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/data/UnitPromotionConfig.h"
#include "game/devtools/Tell.h"
#include "game/state/PlayerModel.h"
#include "game/state/RaiseFlag.h"
#include "game/state/UnitModel.h"
#include "game/ui/widgets/MyItemQuantity.h"

COMPONENT(CheatToolUnitSetValuePresenter);
COMPONENT(CheatToolTabUnitPresenter);

namespace {

UnitModel& Units() { return GetPlayerModel<UnitModel>(); }

// The level is asked of the function for each unit, with that unit's own level table, since units
// can differ in their highest and lowest level. The amount is the card's maximum in each case, so
// even the reset to the lowest level hands out full cards.
template <class F>
CheatToolUnit AllUnits(F level) {
  CheatToolUnit input;
  for (const auto* card : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, ItemType::unitcard))
    input.unitDatas.push_back({card->index_name, card->amount_max, level(LevelsOf(card->index_name))});
  return input;
}

OrderedMap<std::string, int> MostOfAll(ItemType type) {
  OrderedMap<std::string, int> amounts;
  for (const auto* item : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, type))
    amounts[item->index_name] = item->amount_max;
  return amounts;
}

/// Breaks and promotions as if the unit had risen to its level by itself. The last promotion waits for the player.
void FollowLevel(int unit, const std::string& index_name) {
  auto& growth = Units().GetUnitGrowth(unit);
  auto& promotion = Units().GetUnitPromotion(unit).promoLevelRx;
  // The level is read back from the growth and not passed in, so ClaimReward has to write levelRx
  // before it calls this.
  const int level = growth.Level();
  // The breaks to keep are gathered before the list is cleared. A break at the level itself goes
  // too: at level 20 one at 10 stays and one at 20 is dropped.
  std::vector<int> below;
  for (int broken : growth.levelBroke)
    if (broken < level) below.push_back(broken);
  growth.levelBroke.Clear();
  for (int broken : below) growth.AddLevelBreak(broken);
  // Stays 0 when the level has not passed any band.
  promotion = 0;
  for (const auto* band : PromotionsOf(index_name).GetAttributes(ConditionType::unit_level)) {
    // A band counts only once the level is above its value. With bands at 10, 20 and 30, a unit at
    // level 20 gets the break at 10 and the promotion of that band, while 20 is still to be done
    // by hand.
    if (band->condition_value >= level) continue;
    growth.AddLevelBreak(band->condition_value);
    // Each passed band overwrites the one before, so the result is right only if the bands come in
    // rising order.
    promotion = band->level_min;
  }
}

}  // namespace

// ---- What is written

CheatToolUnit CheatToolUnit::CreateAllMaxUnitLevel() {
  return AllUnits([](const auto& levels) { return levels.MAX_LEVEL(); });
}
CheatToolUnit CheatToolUnit::CreateAllMinUnitLevel() {
  return AllUnits([](const auto& levels) { return levels.MIN_LEVEL(); });
}
CheatToolUnit CheatToolUnit::CheatAllUnitLevel(int level) {
  // Units with a lower ceiling stop there: asked for 30, a unit whose highest level is 25 gets 25.
  return AllUnits([level](const auto& levels) { return std::min(level, levels.MAX_LEVEL()); });
}

void CheatToolUnit::ClaimReward() const {
  for (const auto& [index, amount, level] : unitDatas) {
    const int unit = GetRow<ItemConfig>(index).index_num;
    auto& growth = Units().GetUnitGrowth(unit);
    growth.amountRx = amount;
    growth.levelRx = level;
    FollowLevel(unit, index);
  }
  RaiseFlag(Units().notifyNewUnitRx);
  Units().Save();
  TellDone("Cheated unit successfully");
}

CheatToolUnitPiece CheatToolUnitPiece::CreateAllMaxResource() { return {MostOfAll(ItemType::unitpiece)}; }

void CheatToolUnitPiece::ClaimReward() const {
  // Amounts are set, not added, so a second press changes nothing more.
  for (const auto& [index, amount] : dUnitPieces)
    Units().GetUnitPiece(GetRow<ItemConfig>(index).index_num).amountRx = amount;
  Units().Save();
  TellDone("Cheat unit piece successfully");
}

CheatToolSharedUnitPiece CheatToolSharedUnitPiece::CreateAllMaxResource() {
  return {MostOfAll(ItemType::share_unitpiece)};
}

void CheatToolSharedUnitPiece::ClaimReward() const {
  // Shared pieces are kept by rank and not by item number. If two entries had the same rank, the
  // later one would win.
  for (const auto& [index, amount] : dShareUnitPiece)
    *Units().GetShareUnitPiece(GetRow<ItemConfig>(index).rank) = amount;
  Units().Save();
  TellDone("Cheated share unit piece successfully");
}

// ---- The tab

void CheatToolTabUnitPresenter::OnStart() {
  // Static, because the dropdown's handler reads it after OnStart has returned. The texts are made
  // in the same order, so the chosen place is an index into it.
  static constexpr ItemType types[] = {ItemType::none, ItemType::unitcard, ItemType::unitpiece,
                                       ItemType::share_unitpiece};
  std::vector<std::string> names;
  for (ItemType type : types) names.emplace_back(EnumName(type));
  _dropdown->SetupTexts(chosenRx_, names);
  chosenRx_.Subscribe(subs, [this](int place) { List(types[place]); });

  massActionUnitLevel->Set([] { CheatToolUnit::CreateAllMaxUnitLevel().ClaimReward(); });
  massActionUnitLevel20->Set([] { CheatToolUnit::CheatAllUnitLevel(20).ClaimReward(); });
  massActionUnitLevel30->Set([] { CheatToolUnit::CheatAllUnitLevel(30).ClaimReward(); });
  massActionResetUnitLevel->Set([] { CheatToolUnit::CreateAllMinUnitLevel().ClaimReward(); });
  massActionUnitPieces->Set([] { CheatToolUnitPiece::CreateAllMaxResource().ClaimReward(); });
  massActionShareUnitPieces->Set([] { CheatToolSharedUnitPiece::CreateAllMaxResource().ClaimReward(); });
}

void CheatToolTabUnitPresenter::List(ItemType type) {
  massActions->SetActive(type == ItemType::none);
  parent->DestroyAllChild();
  for (const auto* item : GetConfig<ItemConfig>().GetConfigs(ContentType::upgrade, type)) AddRow(*item);
}

void CheatToolTabUnitPresenter::AddRow(const ItemConfigItem& item) {
  auto& row = Instantiate<CheatToolUnitSetValuePresenter>(setValueTemplates, *parent);
  const std::string& index = item.index_name;
  if (item.item_type == ItemType::unitcard) {
    // The field order is that of UnitData: amount first, then level. The row is captured by
    // reference so that the press reads what the fields hold then.
    const UnitLevelConfigItem& levels = LevelsOf(item.index_name);
    row.Set(index, {{item.amount_max, levels.MAX_LEVEL()}, levels.MIN_LEVEL()},
            [&row, index] { CheatToolUnit{{{index, row.GetInt(0), row.GetInt(1)}}}.ClaimReward(); });
  } else if (item.item_type == ItemType::unitpiece) {
    // The 0 stands for the level field, which pieces don't have; Set hides it.
    row.Set(index, {{item.amount_max, 0}},
            [&row, index] { CheatToolUnitPiece{{{index, row.GetInt()}}}.ClaimReward(); });
  } else {
    row.Set(index, {{item.amount_max, 0}},
            [&row, index] { CheatToolSharedUnitPiece{{{index, row.GetInt()}}}.ClaimReward(); });
  }
}

void CheatToolUnitSetValuePresenter::Set(const std::string& itemName, const Limits& limits, Apply apply) {
  CheatToolSetValuePresenter::Set(itemName, limits, std::move(apply));
  imgIcon->SetPicture(LoadItemIcon(itemName));
  // Limits need an entry for every input field, as at() fails on a missing one. That is why unused
  // fields are given 0 instead of being left out.
  for (size_t i = 0; i < listInputModify.size(); ++i) listInputModify[i]->object().SetActive(limits.most.at(i) != 0);
}
