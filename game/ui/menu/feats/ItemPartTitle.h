#pragma once
#include "engine/core/Observable.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/StagePartConfig.h"

/// A part of the story in a list of them.
class ItemPartTitle : public Component {
  FIELDS(Component, btnPartTile, txtTitle, localizedPartTitle, txtChapterClear, txtInfo, txtStar)
  /// Sets `chosen` when it is pressed.
  void Setup(const StagePartConfigItem& cfg, Rx<int>& chosen);

  Ref<Button> btnPartTile;
  Maybe<LocalizedText> txtTitle;            // its number
  Maybe<LocalizedText> localizedPartTitle;  // its name
  Maybe<Label> txtInfo;                     // the key of that, for developers
  Maybe<Label> txtChapterClear;
  Ref<Label> txtStar;
};
