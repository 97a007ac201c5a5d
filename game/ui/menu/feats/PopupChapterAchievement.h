#pragma once
#include "game/app/BasePopup.h"
#include "game/ui/menu/feats/ContentAchievementPresenter.h"

/// The stars of the chapter that the map shows, and how many each of its chests takes.
class PopupChapterAchievement : public BasePopup {
  FIELDS(BasePopup, localizedChapter, txtCollected, sldStarProgress, parentReward, stageReward)
  void Setup(PartType part_type);

  Ref<LocalizedText> localizedChapter;
  Ref<Label> txtCollected;
  Ref<Slider> sldStarProgress;  // of all stars in the chapter
  Ref<Object> parentReward;     // as wide as the bar: each chest stands at its number of stars
  Template stageReward;
};
