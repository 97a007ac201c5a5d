#pragma once
#include <functional>

#include "engine/core/Task.h"
#include "game/app/BasePopup.h"
#include "game/data/Enums.h"
#include "game/ui/widgets/ScriptableTween.h"

/// Covers the way from a stage's panel into its battle.
class PopupTransition : public BasePopup {
  FIELDS(BasePopup, rtBall, autoCloseDuration, rdPos, seqClose)
  void OnStart() override;
  static Task<> LeadIntoBattle(PartType mode, int location);
  static constexpr bool staysOverScenes = true;

  Ref<Object> rtBall;
  float autoCloseDuration = 0.5f;
  std::vector<Vec2> rdPos;  // it begins at one of them
  Asset<ScriptableSequenceTween> seqClose;
  std::function<void()> OnEventClosePopup;  // when all is covered
};
