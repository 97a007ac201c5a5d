#pragma once
#include <vector>

#include "engine/core/Action.h"
#include "engine/core/Observable.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/BaseContentPresenter.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"
#include "game/ui/menu/ReusedCopies.h"
#include "game/ui/widgets/UIGrayscale.h"

/// The open parts of the story on the left, the chapters of the chosen one on the right. A chapter opens on the map.
class ContentStoryModePresenter : public BaseContentPresenter {
  FIELDS(BaseContentPresenter, btnCloses, parent, itemPartStoryMode, parentChapter, itemChapterStoryMode)
  void OnShow() override;
  void OnStart() override;

  Rx<int> partIndexRx;  // the part whose chapters are listed

  std::vector<Ref<Button>> btnCloses;
  Ref<Object> parent, parentChapter;
  Template itemPartStoryMode, itemChapterStoryMode;

 private:
  void ShowChapters(int part);
  CopiesByNumber chapters_;
};

class ItemPartStoryModePresenter : public Component {
  FIELDS(Component, imgBG, txtTitle, txtName, txtStageCleared, imgLock, imgSelected, btnSelect, grayscale)
  /// Sets `chosen` when it is pressed.
  void Setup(int part, Rx<int>& chosen);

  Ref<Image> imgBG;
  Ref<LocalizedText> txtTitle, txtName, txtStageCleared;
  Asset<ScriptableColorStatus> scriptableColorStatus{"open-colors"};  // of its name
  Ref<Object> imgLock, imgSelected;
  Ref<Button> btnSelect;
  Ref<UIGrayscale> grayscale;
};

class ItemChapterStoryModePresenter : public Component {
  FIELDS(Component, txtTitle, txtName, txtStarCollected, txtTreasure, icons, objLock, objCurrent, btnSelect, openSpr,
         lockedSpr)
  void Setup(int part, int chapter, Action<> onClosePopup);

  Ref<LocalizedText> txtTitle, txtName;
  Ref<Label> txtStarCollected, txtTreasure;
  Ref<Object> icons;  // grey while the chapter is locked
  Ref<Object> objLock, objCurrent;
  Ref<Button> btnSelect;
  Picture openSpr, lockedSpr;

 private:
  Subscriptions disposables_;
};
