#pragma once
#include <vector>

#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"

struct MapChapter;

/// All battles of the game, chapter by chapter, each a press away. Stands in the battle tab while its map isn't there.
class StageList : public Component {
  FIELDS(Component, btnModes, btnPrevious, btnNext, txtChapter, txtPart, stages, stage)
  void OnStart() override;

  std::vector<Ref<Button>> btnModes;  // story, tower, endless, festival, frost
  Ref<Button> btnPrevious, btnNext;
  Ref<LocalizedText> txtChapter, txtPart;
  Ref<Object> stages;
  Template stage;

 private:
  void Show(const MapChapter& chapter);
  void GoTo(bool forward);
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
