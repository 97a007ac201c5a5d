#pragma once
#include <string>
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/skeleton/SkeletonView.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/menu/ItemCondition.h"
#include "game/ui/summon/SummonPickup.h"
#include "game/ui/summon/SummonWidgets.h"

/// An offer on the summon tab: its poster, and a button for each way to pay.
class ItemSummonPresenter : public Component {
  FIELDS(Component, contentAtts, imgBG, imgCharacter, localizedTitle, itemCondition, pickup, toggles, purse,
         parentSummonButton, itemSummonButtonPresenter, itemAdvertButton, itemRankButton, objTimeReset, txtTimeReset,
         objHideWhenLock, txtDescrptionUnlock, btnSummonRate, scriptableSizeUnitCharacter)
  struct ContentAttribute {
    RECORD_FIELDS(type, color, units)
    SummonType type = SummonType::summon;
    Color color;
    std::vector<std::string> units;  // characters: left, right, middle; who is special today takes the middle
  };

  void Setup(const SummonController::Offer& offer);

  std::vector<ContentAttribute> contentAtts;
  Ref<Image> imgBG;
  std::vector<Ref<SkeletonView>> imgCharacter;
  Asset<ScriptableSizeUnitCharacter> scriptableSizeUnitCharacter;
  Ref<LocalizedText> localizedTitle;
  // Of the title's lower edge and its outline: 2 for gems, 3 for gold, 1 for all others.
  Asset<ScriptableColorIndex> NameSummonColor{"summon-name-colors"}, OutLineSummonColor{"summon-outline-colors"};
  Ref<ItemCondition> itemCondition;
  Ref<SummonPickup> pickup;
  Ref<SummonToggles> toggles;
  Ref<SummonPurse> purse;
  Ref<Object> parentSummonButton;
  Template itemSummonButtonPresenter, itemAdvertButton, itemRankButton;
  Ref<Object> objTimeReset;
  Ref<LocalizedText> txtTimeReset;
  std::vector<Ref<Object>> objHideWhenLock;  // while the summon level is too low
  Ref<LocalizedText> txtDescrptionUnlock;
  Ref<Button> btnSummonRate;

 private:
  void ColorTitle();
  void ShowPoster();
  void MakeButtons();
  void FollowLevelLock();
  void ShowTimeReset();
  Task<> ShowRates();

  const SummonController::Offer* offer_ = nullptr;
  Keep<SummonSettings> settings_;
};
