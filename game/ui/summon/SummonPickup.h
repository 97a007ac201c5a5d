#pragma once
#include <string>
#include <vector>

#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/meta/SummonController.h"

/// The unit that is special in an offer today, because it comes more often or at another rank; null for the others.
const SummonController::Entry* SpecialToday(const SummonController::Offer& offer);

/// For a badge on a unit: how much more often it comes today, or at which rank instead of its own. Empty for others.
std::string SpecialText(const SummonController::Offer& offer, const SummonController::Entry& entry);
/// With up to four decimals: 1.25%, 33.3333%.
std::string ChanceText(double chance, const char* format = "0.####");

/// The unit that is special in an offer, in words and by how much; and how long the offer stays as it is.
class SummonPickup : public Component {
  FIELDS(Component, objBest, iconBestSummon, txtRate, objMain, localizedTextGradeChangeInfo, localizedTextInfo, objTime,
         localizedTime)
  void Setup(const SummonController::Offer& detailCfg);

  Ref<Object> objBest;
  Ref<Image> iconBestSummon;         // the special unit
  Ref<Label> txtRate;                // what is special about it, as a badge
  std::vector<Ref<Object>> objMain;  // gone where nothing is special
  Ref<LocalizedText> localizedTextGradeChangeInfo, localizedTextInfo;
  Ref<Object> objTime;
  Ref<LocalizedText> localizedTime;

 private:
  void ShowToday();
  void ShowTime();
  const SummonController::Offer* offer_ = nullptr;
};
