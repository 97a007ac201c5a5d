#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/StageChapterConfig.h"

/// What one star of the stage asks for, and how far it is.
class ItemStarCondition : public Component {
  FIELDS(Component, starSelected, localizedCondition, txtAmount, sliderProgress, imgBackground, srBackgroundFirst,
         srBackgroundMiddle, srBackgroundLast)
  using Condition = StageChapterConfigItem::StageAchieveAttribute;
  /// Of `length` in one list.
  void Setup(int indexStar, const Condition& att, int length);

  Ref<Object> starSelected;
  Ref<LocalizedText> localizedCondition;
  Ref<Label> txtAmount;
  Ref<Slider> sliderProgress;
  Ref<Image> imgBackground;  // the last one's is upside down
  Picture srBackgroundFirst, srBackgroundMiddle, srBackgroundLast;

 private:
  void UpdateProgress();
  const Condition* condition_ = nullptr;
  int star_ = 0;
};

/// The stars of the stage that are the player's already; a click opens their conditions.
class ButtonStarAchievement : public Component {
  FIELDS(Component, btnStar, sProgress, achieveDetailObject, itemStar, parentConditionStar)
  void OnCreate() override;

  Ref<Button> btnStar;
  Ref<Slider> sProgress;
  Ref<Object> achieveDetailObject, parentConditionStar;
  Template itemStar;

 private:
  void LoadAchievement();
};
