#pragma once
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"

/// Beside a button: a press opens a page of help.
class InformationButtonPresenter : public Component {
  FIELDS(Component, index, pageDefault)
  void OnStart() override;
  void SetNewIndex(InformationIndexType indexType) { index = indexType; }

  InformationIndexType index = {};
  int pageDefault = 1;
};
