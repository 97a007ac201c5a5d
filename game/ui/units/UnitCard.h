#pragma once
#include <vector>

#include "game/app/LocalizedText.h"
#include "game/ui/units/UnitPortrait.h"

/// A unit as its card shows it everywhere: who it is, how far it has come and what it costs in a battle. It follows
/// level and stars by itself, and can be used again for other units: the last Show counts.
class UnitCard : public UnitPortrait {
  FIELDS(UnitPortrait, localizedLevel, hasPlainLevel, imgBannerLevel, txtFood, stars)
  /// `foodBuff`: what the castle saves, in per cent.
  void Show(const ItemConfigItem& unit, double foodBuff);

  Ref<LocalizedText> localizedLevel;
  bool hasPlainLevel = false;  // "12" in place of "Lv. 12"
  Ref<Image> imgBannerLevel;   // another colour for every ten levels
  Ref<Label> txtFood;
  std::vector<Ref<Object>> stars;

 private:
  void ShowLevel(const ItemConfigItem& unit, double foodBuff);
  Subscriptions shown_;
};
