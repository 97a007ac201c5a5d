/*
 * Declares the component that shows the selected unit, with the scene references it writes to and
 * its own state. The inherited OnStart calls Show for a newly selected unit, and from there level,
 * promotion and stats are redrawn separately.
 */
#pragma once
#include "engine/core/Template.h"
#include "engine/particle/Emitter.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/units/SelectedUnitPart.h"
#include "game/ui/units/StatItemPresenter.h"

/// The upper half of the hero panel: who the selected unit is, how it looks, and its stats now and at the next level.
class UnitDescriptionPresenter : public SelectedUnitPart {
  FIELDS(SelectedUnitPart, localizedUnitName, localizedRank, txtClassType, localizedLevel, txtFood, imgClass,
         imgElemental, btnElemental, skeletonGraphic, btnPreviewAnimation, btnViewGrowthAppearance,
         scriptableSizeUnitCharacter, objFXLegend, objFXSuperLegend, parentStatInfo, templateStatInfoUpgrade)
  void OnStart() override;
  // Also called directly when the running boosters change, so it must stand being called while
  // already shown.
  void OnShow() override;

  Ref<LocalizedText> localizedUnitName, localizedRank, txtClassType, localizedLevel;
  Ref<Label> txtFood;
  Ref<Image> imgClass, imgElemental;
  Ref<Button> btnElemental;
  Ref<SkeletonView> skeletonGraphic;
  Ref<Button> btnPreviewAnimation, btnViewGrowthAppearance;
  Asset<ScriptableSizeUnitCharacter> scriptableSizeUnitCharacter;
  Ref<Object> objFXLegend, objFXSuperLegend;
  Ref<Object> parentStatInfo;
  Template templateStatInfoUpgrade;

 private:
  void Show(const ItemConfigItem& unit) override;
  void ShowWho(const ItemConfigItem& unit);
  void ShowLevel(const ItemConfigItem& unit);
  void FollowStats(const ItemConfigItem& unit);
  void ShowStats(const ItemConfigItem& unit);

  // Filled once in OnStart, parallel to `mainUnitStats`; the rows are reused for each unit.
  std::vector<Ref<StatItemPresenter>> rows_;
  std::pair<std::string, std::string> looks_;  // character and skin
  // `stats_` is renewed with each promotion and so ends sooner than `selection`; `attack_` holds
  // the timer that returns the view to idle.
  Subscriptions stats_, attack_;
};
