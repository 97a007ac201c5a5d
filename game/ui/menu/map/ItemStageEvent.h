#pragma once
#include "game/app/LocalizedText.h"
#include "game/data/StageChapterConfig.h"
#include "game/ui/menu/map/ItemStage.h"
#include "game/ui/widgets/UIGrayscale.h"

/// A stage of an event: its number and stars, the element of its boss, and what all its stars bring.
class ItemStageEvent : public ItemStage {
  FIELDS(ItemStage, txtStage, parentStars, starObjects, vfxObjects, imgElemental, btnReward, imgReward, gsBoxReward)
  void SetupEvent(PartType mode, int newLocation);

  Ref<Label> txtStage;
  Ref<Object> parentStars;
  std::vector<Ref<Image>> starObjects;
  std::vector<Ref<Object>> vfxObjects;  // on the one to play next
  Ref<Image> imgElemental;
  Ref<Button> btnReward;
  Ref<Image> imgReward;
  Ref<UIGrayscale> gsBoxReward;

 private:
  void Open() const;
  void ShowElement();
  void ShowProgress(int next);
  void ShowChest();
  PartType mode_ = {};
};

/// Chooses a chapter of an event.
class TabChapterEvent : public Component {
  FIELDS(Component, btnChapter, objSelected, localizedChapter)
  void Setup(int chapter, Rx<int>& chosen);

  Ref<Button> btnChapter;
  Ref<Object> objSelected;
  std::vector<Ref<LocalizedText>> localizedChapter;
};
