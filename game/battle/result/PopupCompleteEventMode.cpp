/*
 * Fits the result of a won stage to the events: the name carries the stage number without a
 * chapter, and the way on is narrowed by the stars.
 */
#include "game/battle/result/PopupCompleteEventMode.h"

#include "game/battle/flow/GameController.h"
#include "game/data/StageUtils.h"
#include "game/meta/StageController.h"

COMPONENT(PopupCompleteEventNormalMode);
COMPONENT(PopupCompleteEventFrozenMode);

LocalizedParameter PopupCompleteEventMode::StageName() const {
  const bool isNormal = GameController::partType() == PartType::event_normal;
  return {isNormal ? "name_text_event_normal_chapter_stage" : "name_text_event_frozen_chapter_stage",
          {StageUtils::GetStage(GameController::location())}};
}

// The next stage must pass the base test first, then still have stars open.
bool PopupCompleteEventMode::CanGoOn(int location, int next) const {
  return PopupCompleteNormalMode::CanGoOn(location, next) &&
         !StageController::IsStageStarClearedEvent(GameController::partType(), next);
}
