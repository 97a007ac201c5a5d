#pragma once
#include "game/app/LocalizedText.h"
#include "game/data/StageChapterConfig.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/menu/map/ItemStage.h"
#include "game/ui/widgets/UIGrayscale.h"

/// A stage of the story: its number and stars, a flag on the one to play next, and the chest for all its stars.
class ItemStageStory : public ItemStage {
  FIELDS(ItemStage, txtStage, parentStars, starObjects, flagObjects, imgFlagCurrent, parentBonusReward, btnEarnReward,
         objLockEarnReward, imgIconReward, grayscaleTreasure, redDotPresenter, effects)
  void Setup(int newLocation) override;

  /// The pop of a stage that was just reached.
  void DoBigger();
  void SetFlagLock() { imgFlagCurrent->grey = 1; }
  void DoAnimationUnlock();

  Ref<Label> txtStage;
  Ref<Object> parentStars;
  std::vector<Ref<Image>> starObjects;
  std::vector<Ref<Object>> flagObjects;
  Ref<Image> imgFlagCurrent;
  Asset<ScriptableEffects> effects;

  // The chest
  Ref<Object> parentBonusReward;
  Ref<Button> btnEarnReward;
  Ref<Object> objLockEarnReward;  // there for whoever has the stars
  Ref<Image> imgIconReward;
  Ref<UIGrayscale> grayscaleTreasure;
  Ref<RedDotPresenter> redDotPresenter;  // until it is empty

 private:
  using Bonus = StageChapterConfigItem::StageAchieveBonusAttribute;
  void Open() const;
  void ShowProgress(int next);
  void ShowStars();
  void ShowChest(const Bonus& bonus);
};
