#include "game/ui/units/UnitCard.h"

#include "game/app/AssetManager.h"
#include "game/app/LocalizedHelper.h"
#include "game/app/StringHelper.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/UnitController.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/UnitModel.h"

COMPONENT(UnitCard);

void UnitCard::Show(const ItemConfigItem& unit, double foodBuff) {
  shown_.Clear();
  auto& assets = *AssetManager::instance;
  const auto& nature = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  imgBoard->SetPicture(assets.LoadSpriteFrameBoardRarityUnit(unit.rank));
  imgClass->SetPicture(assets.LoadSpriteClassIcon(nature.class_type));
  imgElement->object().SetActive(nature.elemental_type != ElementalType::none);
  if (nature.elemental_type != ElementalType::none)
    imgElement->SetPicture(assets.LoadSpriteIconElement(nature.elemental_type));

  auto& units = GetPlayerModel<UnitModel>();
  units.GetUnitGrowth(unit.index_num).levelRx.Subscribe(shown_, [this, &unit, foodBuff] { ShowLevel(unit, foodBuff); });
  units.GetUnitPromotion(unit.index_num).promoLevelRx.Subscribe(shown_, [this](int promotion) {
    for (size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(static_cast<int>(i) < promotion);
  });
}

void UnitCard::ShowLevel(const ItemConfigItem& unit, double foodBuff) {
  const int number = unit.index_num;
  imgUnit->SetPicture(AssetManager::instance->LoadSpriteUnitCard(UnitController::GetAttribute(number).resource_icon));
  if (UnitController::IsUnitMaxLevel(number))
    localizedLevel->SetKey(LocalizedHelper::MAX);
  else
    localizedLevel->SetKeyAndParameters("uitext_common_lv",
                                        {GetPlayerModel<UnitModel>().GetUnitGrowth(number).Level()});
  txtFood->SetText(
      StringHelper::FormatRoundPreciseValue(UnitController::GetFoodCost(unit.index_name, foodBuff), "0.0", 1, true));
}
