/*
 * Fills a popup that previews a unit at a level passed in by the caller, not at the level it has.
 * OpenGrowthAppearance takes the unit from the menu, waits for the popup and hands both numbers to
 * Setup, which writes the texts and picks the skeleton from the unit's level bands.
 */
#include "game/ui/units/PopupViewGrowthAppearance.h"

#include "game/app/LocalizedHelper.h"
#include "game/app/PopupManager.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/UnitAllyConfig.h"
#include "game/data/UnitLevelConfig.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/UnitHead.h"
#include "game/ui/widgets/ElementIcon.h"

COMPONENT(PopupViewGrowthAppearance);

void PopupViewGrowthAppearance::Setup(int index_num, int level) {
  const auto& unit = GetRow<ItemConfig>(index_num);
  const auto& levels = LevelsOf(unit.index_name);
  localizedUnitName->SetKey(unit.name_text);
  txtViewAppearanceLevel->SetKeyAndParameters("uitext_appearance_growth_change", {level});
  if (level == levels.MAX_LEVEL())
    localizedLevel->SetKey(LocalizedHelper::MAX);
  else
    localizedLevel->SetKeyAndParameters("uitext_common_lv", {level});
  ShowElementIcon(*imgElemental, GetRow<UnitAllyConfig>(unit.ally_unit_detail_ref).elemental_type);
  ShowUnitStars(*parentStarUnit, starTemplate, unit);

  // The first band is the fallback when none starts exactly at `level`. With bands from 1, 30 and
  // 60, level 30 takes the second, but 31 falls back to the first.
  const auto* looks = &levels.attributes.front();
  for (const auto& band : levels.attributes)
    if (band.level_min == level) looks = &band;
  ShowUnitLooks(*skeletonGraphic, *scriptableSizeUnitCharacter, looks->resource_char, looks->resource_char_skin_type);
  btnPreviewAnimation->onClick.Subscribe(subs, [this] { ShowUnitAttack(*skeletonGraphic, attack_); });
}

Task<> OpenGrowthAppearance(int level) {
  // Read before the wait, so a selection that changes while the popup opens doesn't change the
  // unit shown.
  const int unit = MenuController::instance->selectedUpgradeIndexNumRx.Get();
  auto popup = co_await PopupManager::instance->OpenPopup<PopupViewGrowthAppearance>();
  popup->Setup(unit, level);
}
