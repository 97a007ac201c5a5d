#include "game/battle/result/ItemCard.h"

#include "engine/base/Format.h"
#include "engine/core/Template.h"
#include "game/app/AssetManager.h"
#include "game/base/StringHelper.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/units/StatBase.h"
#include "game/data/ConfigManager.h"
#include "game/data/Match.h"
#include "game/data/StatEnums.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/units/StatItemPresenter.h"
#include "game/ui/units/UnitHead.h"

COMPONENT(ItemCard);

void ItemCard::Setup(const ModeInfinityConfigItem& card) {
  localizedHeader->SetKey(card.name_text);
  for (auto [label, key] :
       {std::pair(localizedTitle, &card.info_text_01), {localizedDescription, &card.info_text_02}}) {
    label->object().SetActive(*key != NONE_STR);
    if (*key != NONE_STR) label->SetKey(*key);
  }
  for (Object* part : {&imgClass->object(), &imgElement->object(), &*objCosts, &*parentDescription})
    part->SetActive(false);
  const auto* item = GetConfig<ItemConfig>().GetConfig(card.infinity_card_item_ref);
  auto assets = AssetManager::instance;
  if (item && item->rank > RankType::none) {
    imgBGRarity->SetPicture(assets->LoadSpriteFrameBoardRarityUnit(item->rank));
    imgOutlineRarity->SetPicture(assets->LoadSpriteFrameOutlineRarityUnit(item->rank));
  }
  using enum InfinityCardType;
  if (IsOneOf(card.infinity_card_type, {add_unit, add_install_unit, upgrade_install_unit})) return ShowUnit(card);
  txtAcquiredAmount->label().SetText(FormatNumber(card.acquired_quantity, "N0"));
  imgIcon->SetPicture(card.infinity_card_type == reward && item
                          ? assets->LoadSpriteResourceIcon(item->item_type, item->resource_icon, RankType::undefined,
                                                           SubContentType::none)
                          : assets->LoadSpriteInfiniteIcon(card.index_name));
}

void ItemCard::ShowUnit(const ModeInfinityConfigItem& card) {
  const auto& unit = GetRow<ItemConfig>(card.infinity_card_item_ref);
  const auto& nature = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  const bool isPlaced = card.infinity_card_type != InfinityCardType::add_unit;
  const bool isUpgrade = card.infinity_card_type == InfinityCardType::upgrade_install_unit;
  const int level = isPlaced ? InfinityCardController::instance->InstallLevel(card.infinity_card_item_ref)
                             : GetPlayerModel<UnitModel>().GetUnitGrowth(unit.index_num).Level();
  auto assets = AssetManager::instance;
  imgIcon->SetPicture(assets->LoadSpriteUnitCard(UnitController::GetAttribute(unit.index_num).resource_icon));
  imgClass->object().SetActive(true);
  imgClass->SetPicture(assets->LoadSpriteClassIcon(nature.class_type));
  imgElement->object().SetActive(nature.elemental_type > ElementalType::none);
  if (nature.elemental_type > ElementalType::none)
    imgElement->SetPicture(assets->LoadSpriteIconElement(nature.elemental_type));
  if (isPlaced) {
    txtAcquiredAmount->SetKeyAndParameters("uitext_common_lv", {level + (isUpgrade ? 1 : 0)});
  } else {
    ShowUnitLevel(*txtAcquiredAmount, unit.index_num);
    imgFlag->SetPicture(assets->LoadSpriteBannerLevel(level, false));
  }
  objCosts->SetActive(!isPlaced);  // who is placed costs nothing
  txtFood->SetText(StringHelper::FormatRoundPreciseValue(UnitController::GetFoodCost(unit.index_name), "0.0", 1, true));
  txtUnitCost->SetText(fmt::format("{}", nature.unit_limit_cost));
  ShowStats(unit, level, isUpgrade);
}

void ItemCard::ShowStats(const ItemConfigItem& unit, int level, bool withNext) {
  const auto& nature = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  UnitStatBase now, next;
  auto fill = [&](UnitStatBase& stat, int at) {
    stat.InitStat(nature.attack_type, TeamType::team, nature.character_type, nature.elemental_type,
                  AllyController::instance->GetAllStat(unit, at));
  };
  fill(now, level);
  fill(next, withNext ? level + 1 : level);
  parentDescription->SetActive(true);
  int line = 0;
  for (GroupStatType stat :
       {GroupStatType::attack_power, GroupStatType::hp_max, GroupStatType::atk_spd, GroupStatType::move_spd}) {
    if (nature.character_type == CharacterType::non_ally && now.GetFinal(stat) == 0) continue;  // he never walks
    auto& row = Instantiate<StatItemPresenter>(templateStatInfo, *parentDescription);
    row.Setup(stat, StatItemPresenter::GetFormatStat(stat, now.GetFinal(stat), next.GetFinal(stat), withNext));
    row.SetupBackground(line++);
  }
}
