#pragma once
#include "game/app/LocalizedText.h"
#include "game/battle/view/BattlePopup.h"

/// Hires the stage's unit: for an advert, gems or gold. The battle waits.
class PopupMercenaryCostReward : public BattlePopup {
  FIELDS(BattlePopup, txtCardUsed, btnWatch, imgIcon, imgCost, localizedCost)
  void OnStart() override;
  static void Open();

  Ref<Label> txtCardUsed;  // how often he comes
  Ref<Button> btnWatch;
  Ref<Image> imgIcon, imgCost;
  Ref<LocalizedText> localizedCost;

 private:
  void Pay();
};
