/*
 * Fills a unit's frame from two rows: rank and icon follow from the item row, class and element
 * from the row that ally_unit_detail_ref names. Nothing is subscribed here, so ShowPortrait has to
 * be called again for another unit.
 */
#include "game/ui/units/UnitPortrait.h"

#include "game/app/AssetManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/meta/UnitController.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(UnitPortrait);

void UnitPortrait::ShowPortrait(const ItemConfigItem& unit) {
  auto& assets = *AssetManager::instance;
  const auto& nature = GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref);
  imgBoard->SetPicture(assets.LoadSpriteFrameBoardRarityUnit(unit.rank));
  // Only portraits that were given an outline have one to fill; the others skip it.
  if (imgOutlineRarity) imgOutlineRarity->SetPicture(assets.LoadSpriteFrameOutlineRarityUnit(unit.rank));
  imgUnit->SetPicture(assets.LoadSpriteUnitCard(UnitController::GetAttribute(unit.index_num).resource_icon));
  imgClass->SetPicture(assets.LoadSpriteClassIcon(nature.class_type));
  ShowElementIcon(*imgElement, nature.elemental_type);
}
