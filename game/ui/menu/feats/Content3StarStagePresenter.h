#pragma once
#include <vector>

#include "game/app/LocalizedText.h"
#include "game/ui/menu/ReusedCopies.h"
#include "game/ui/menu/feats/PartTabs.h"
#include "game/ui/menu/stage/ItemStageRandomBox.h"
#include "game/ui/widgets/DropDown.h"

/// A stage with its chest. While stars are missing, a press leads to the stage; the sign of that is grey until the road
/// has come so far.
class Item3StarStagePresenter : public ItemStageRandomBox {
  FIELDS(ItemStageRandomBox, txtChapterStage)
  void Show(int location);

  Ref<LocalizedText> txtChapterStage;

 protected:
  void OnOpens(PartType partType, int location) override { MoveToStage(partType, location); }
  void OnStarsMissing(PartType partType, int location) override;

 private:
  static void MoveToStage(PartType partType, int location);
};

/// A chapter with those of its stages that the filter lets through.
class Item3StarChapterStagePresenter : public Component {
  FIELDS(Component, localizedPartTitle, parentStage, item3StarStagePresenter)
  void Setup(int chapter, const std::vector<int>& locations);

  Ref<LocalizedText> localizedPartTitle;
  Ref<Object> parentStage;
  Template item3StarStagePresenter;

 private:
  CopiesByNumber stages_;
};

/// The chests of a part, which three stars open.
class Content3StarStagePresenter : public Component {
  FIELDS(Component, partTabs, dropFilter, parentChapter, itemChapter, objEmpty)
  void OnShow() override { filter3StarTypeRx = Filter3StarType::all; }
  void OnStart() override;

  Rx<Filter3StarType> filter3StarTypeRx{Filter3StarType::all};

  Ref<PartTabs> partTabs;
  Ref<DropDown> dropFilter;
  Ref<Object> parentChapter;
  Template itemChapter;
  Ref<Object> objEmpty;

 private:
  void ShowChapters(int part, Filter3StarType filter);
  CopiesByNumber chapters_;
};
