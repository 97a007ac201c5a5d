/*
 * Fills one card of an infinite run from its config row. Setup writes the texts, hides the parts
 * that only some kinds use and then branches: units go to ShowUnit or ShowPlaced, which switch on
 * what they need, while the rest get just an icon and an amount. Both unit paths take their values
 * from StatController and end in ShowStats, which adds a row per stat group. Since it only adds
 * rows, a card is to be set up once.
 */
#include "game/battle/result/ItemCard.h"

#include "engine/base/Format.h"
#include "engine/core/Template.h"
#include "game/app/AssetManager.h"
#include "game/base/StringHelper.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/data/ConfigManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"
#include "game/data/StatTypeExtensions.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/units/StatItemPresenter.h"
#include "game/ui/units/UnitHead.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(ItemCard);

namespace {

const std::vector<GroupStatType> displayStats = {GroupStatType::attack_power, GroupStatType::hp_max,
                                                 GroupStatType::atk_spd, GroupStatType::move_spd};

/// All that the tables' decimals add up to, without the error of the sum.
std::string StatText(double value) { return FormatNumber(value, "0.####"); }

/// Those that are there, in their own order.
std::vector<GroupStatType> DisplayedOf(const StatController::Stats& stats) {
  std::vector<GroupStatType> groups;
  for (const auto& [type, value] : stats) {
    const GroupStatType group = GroupStatTypeExtension::ToGroupStatType(type);
    // Several stat types may belong to one group; it gets a single row, and ShowStats sums them up
    // later.
    if (Contains(displayStats, group)) AddOnce(groups, group);
  }
  return groups;
}

}  // namespace

void ItemCard::Setup(const ModeInfinityConfigItem& card) {
  localizedHeader->SetKey(card.name_text);
  for (auto [label, key] :
       {std::pair(localizedTitle, &card.info_text_01), {localizedDescription, &card.info_text_02}}) {
    // NONE_STR stands for no text: the label is hidden, and its key is left alone.
    label->object().SetActive(*key != NONE_STR);
    if (*key != NONE_STR) label->SetKey(*key);
  }
  // Hidden for every kind first, so that a branch only has to show its own parts. ShowPlaced
  // leaves class, element and costs hidden.
  for (Object* part : {&imgClass->object(), &imgElement->object(), &*objCosts, &*parentDescription})
    part->SetActive(false);
  const auto* item = GetConfig<ItemConfig>().GetConfig(card.infinity_card_item_ref);
  auto assets = AssetManager::instance;
  // A card whose reference finds no item, or one without a rank, keeps the frame its template came
  // with.
  if (item && item->rank > RankType::none) {
    imgBGRarity->SetPicture(assets->LoadSpriteFrameBoardRarityUnit(item->rank));
    imgOutlineRarity->SetPicture(assets->LoadSpriteFrameOutlineRarityUnit(item->rank));
  }
  using enum InfinityCardType;
  const bool isPlaced = IsOneOf(card.infinity_card_type, {add_install_unit, upgrade_install_unit});
  if (isPlaced || card.infinity_card_type == add_unit) {
    // The item is used unchecked here, so the row of a unit card must name an item that exists.
    imgIcon->SetPicture(assets->LoadSpriteUnitCard(UnitController::GetAttribute(item->index_num).resource_icon));
    return isPlaced ? ShowPlaced(card) : ShowUnit(card);
  }
  txtAcquiredAmount->label().SetText(fmt::format("{}", card.acquired_quantity));
  // Only a reward with a known item borrows that item's icon; the others have one under the card's
  // own name.
  imgIcon->SetPicture(card.infinity_card_type == reward && item
                          ? assets->LoadSpriteResourceIcon(item->item_type, item->resource_icon, RankType::undefined,
                                                           SubContentType::none)
                          : assets->LoadSpriteInfiniteIcon(card.index_name));
}

void ItemCard::ShowUnit(const ModeInfinityConfigItem& card) {
  const auto& unit = GetRow<ItemConfig>(card.infinity_card_item_ref);
  const auto& nature = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  auto assets = AssetManager::instance;
  imgClass->object().SetActive(true);
  imgClass->SetPicture(assets->LoadSpriteClassIcon(nature.class_type));
  ShowElementIcon(*imgElement, nature.elemental_type);
  ShowUnitLevel(*txtAcquiredAmount, unit.index_num);
  imgFlag->SetPicture(assets->LoadSpriteBannerLevel(GetPlayerModel<UnitModel>().GetUnitGrowth(unit.index_num).Level()));
  objCosts->SetActive(true);
  WriteText(*txtFood, [cost = UnitController::GetFoodCost(unit.index_name)] { return StringHelper::ToTenth(cost); });
  txtUnitCost->SetText(fmt::format("{}", nature.unit_limit_cost));
  const Stats stats = StatController::GetBaseUnitStat(unit, -1, true);
  // The same stats stand for now and next, so no row shows a rise. The fixed list gives each of
  // its groups a row even if the unit has no such stat, unlike DisplayedOf.
  ShowStats(displayStats, stats, stats);
}

/// He costs nothing, and takes no place.
void ItemCard::ShowPlaced(const ModeInfinityConfigItem& card) {
  const auto& unit = GetRow<ItemConfig>(card.infinity_card_item_ref);
  // A newly placed unit has no earlier level to compare with, so it shows the quantity and plain
  // values.
  if (card.infinity_card_type == InfinityCardType::add_install_unit) {
    txtAcquiredAmount->label().SetText(fmt::format("{}", card.acquired_quantity));
    const Stats stats = StatController::GetBaseUnitStat(unit, -1, false);
    return ShowStats(DisplayedOf(stats), stats, stats);
  }
  const int level = InfinityCardController::instance->InstallLevel(card.infinity_card_item_ref);
  // With an InstallLevel of 2 the card reads level 3, and its rows set the stats for 2 beside
  // those for 3.
  txtAcquiredAmount->SetKeyAndParameters("uitext_common_lv", {level + 1});
  const Stats stats = StatController::GetBaseUnitStat(unit, level, true);
  ShowStats(DisplayedOf(stats), stats, StatController::GetBaseUnitStat(unit, level + 1, true));
}

void ItemCard::ShowStats(const std::vector<GroupStatType>& groups, const Stats& now, const Stats& next) {
  parentDescription->SetActive(true);
  int line = 0;
  for (GroupStatType stat : groups) {
    auto& row = Instantiate<StatItemPresenter>(templateStatInfo, *parentDescription);
    row.Setup(stat);
    // The sums are taken now and copied into the writer, because the stats are locals of the
    // caller and gone if the text is written again later. Two types of 0.1 and 0.2 in one group
    // make a row of 0.3.
    row.SetTextValue([value = StatController::SumOf(now, stat), risen = StatController::SumOf(next, stat)] {
      return StatItemPresenter::WithNext(value, risen, true, StatText);
    });
    row.SetupBackground(line++);
  }
}
