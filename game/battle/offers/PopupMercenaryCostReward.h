#pragma once
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"

/// Hires the stage's unit: for an advert, gems or gold. The battle waits.
class PopupMercenaryCostReward : public BasePopup {
  FIELDS(BasePopup, txtCardUsed, btnWatch, imgIcon, imgCost, localizedCost)
  void OnCreate() override;
  void OnStart() override;
  static void Open();

  Ref<Label> txtCardUsed;  // how often he comes
  Ref<Button> btnWatch;
  Ref<Image> imgIcon, imgCost;
  Ref<LocalizedText> localizedCost;

 private:
  void Pay();
};
