#pragma once
#include <vector>

#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/BaseContentPresenter.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/ui/menu/feats/ItemPartTitle.h"
#include "game/ui/shell/MenuController.h"

/// One of the modes. A press makes it the menu's chosen one.
class ItemPartMode : public Component {
  FIELDS(Component, btn, imgSelected, localizedPartMode)
  void Setup(PartType part_type);

  Ref<Button> btn;
  Ref<Object> imgSelected;
  Ref<LocalizedText> localizedPartMode;
};

/// All battles of all modes, chapter by chapter, each a press away, locked or not. In the story it goes with the map.
class StageList : public BaseContentPresenter {
  FIELDS(BaseContentPresenter, btnClose, btnPrevious, btnNext, txtChapter, txtPart, stages, stage, parts, part,
         btnModes, tgViewers)
  void OnStart() override;
  void OpenContent() override;
  /// On the menu's battle tab; made at its first opening.
  static void Open();

  Ref<Button> btnClose, btnPrevious, btnNext;
  Ref<LocalizedText> txtChapter, txtPart;
  Ref<Object> stages;
  Template stage;
  Ref<Object> parts;
  Template part;
  std::vector<Ref<ItemPartMode>> btnModes;  // story, infinite, endless, frozen and normal event
  std::vector<Ref<Toggle>> tgViewers;       // buffs, room and reach, rewards, stats

 private:
  void ShowChosen();
  void Show(PartType mode, int location);
  void GoTo(bool forward);
  MapChapter map_;
};

/// One battle of the list.
class StageListItem : public Component {
  FIELDS(Component, btnStage, txtStage, stars, star)
  void Setup(PartType mode, int location);

  Ref<Button> btnStage;
  Ref<Label> txtStage;
  Ref<Object> stars;
  std::vector<Ref<Image>> star;
};
