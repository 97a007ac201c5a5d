#pragma once
#include "engine/core/Event.h"
#include "engine/particle/Emitter.h"
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// The box of a summon, in the light of the best that is in it. It opens after a while, or when the player presses.
class MyBoxDisplay : public Component {
  FIELDS(Component, durationAnimation, btnSkip, imgBox, objFxRank, fxOpen, closed, opened)
  /// With `isSkipAnimation` it closes inside this call.
  void Setup(RankType highest, bool isSkipAnimation);

  Event<> cmdCloseBox;  // once for each Setup

  double durationAnimation = 2;  // seconds
  Ref<Button> btnSkip;
  Ref<Image> imgBox;
  std::vector<Ref<Object>> objFxRank;  // from common to superlegend
  Ref<Emitter> fxOpen;
  Picture closed, opened;

 private:
  void Open();
  void CloseBox();
  Subscriptions disposable_;
};
