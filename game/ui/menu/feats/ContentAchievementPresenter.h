#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/StagePartConfig.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/menu/ReusedCopies.h"
#include "game/ui/menu/feats/PartTabs.h"

/// What a chapter gives for a number of stars.
class ItemStageRewardPresenter : public Component {
  FIELDS(Component, btnClaim, imgReward, txtReward, dotProgress, txtStarProgress, imgCanClaim, imgLock, imgClaimed,
         redDotPresenter)
  void Setup(PartType type, int part, int chapter, int index,
             const StagePartConfigItem::ChapterAchievementAttribute& att);

  Ref<Button> btnClaim;
  Ref<Image> imgReward;
  Ref<Label> txtReward;
  Asset<ScriptableColorStatus> scriptableColorStatus{"done-colors"};  // of all that, until it is claimed and then
  Maybe<Image> dotProgress;                                           // grey while stars are missing
  Maybe<Label> txtStarProgress;
  Ref<Object> imgCanClaim, imgLock, imgClaimed;
  Ref<RedDotPresenter> redDotPresenter;

 private:
  Subscriptions disposables_;
};

/// A chapter, its stars, and what they bring. Where its name stands already, the row has neither name nor buttons.
class ItemChapterAchievementPresenter : public Component {
  FIELDS(Component, txtTitle, txtName, sldStarProgress, parentReward, stageReward, btnClaimAll, redDotRewardPresenter,
         btnGo, btnDetails)
  void Setup(PartType partType, int part, int chapter);

  Maybe<LocalizedText> txtTitle, txtName;
  Ref<Slider> sldStarProgress;
  Ref<Object> parentReward;
  Template stageReward;
  Maybe<Button> btnClaimAll;
  Maybe<RedDotPresenter> redDotRewardPresenter;
  Maybe<Button> btnGo;       // to the chapter, while there is nothing to claim
  Maybe<Button> btnDetails;  // how many stars each reward takes

 private:
  void BindButtons(PartType partType, int part, int chapter);
  CopiesByNumber rewards_;
  Subscriptions disposables_;
};

/// The chapters of a part and their rewards.
class ContentAchievementPresenter : public Component {
  FIELDS(Component, partTabs, parentItemChapter, itemChapterAchievementPresenter)
  void OnStart() override;

  Ref<PartTabs> partTabs;
  Ref<Object> parentItemChapter;
  Template itemChapterAchievementPresenter;

 private:
  CopiesByNumber chapters_;
};
