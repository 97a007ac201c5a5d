#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/meta/SummonController.h"

/// The unit that is special in an offer today, because it comes more often or at another rank; null for the others.
const SummonController::Entry* SpecialToday(const SummonController::Offer& offer);

/// What is special in an offer: in words, by how much, and for how long.
class SummonPickup : public Component {
  FIELDS(Component, objMain, localizedTextInfo, txtRate, objTime, localizedTime)
  void Setup(const SummonController::Offer& detailCfg);

  std::vector<Ref<Object>> objMain;  // gone where nothing is special
  Ref<LocalizedText> localizedTextInfo;
  Ref<Label> txtRate;
  Ref<Object> objTime;
  Ref<LocalizedText> localizedTime;

 private:
  void ShowToday();
  void ShowTime();
  const SummonController::Offer* offer_ = nullptr;
};
