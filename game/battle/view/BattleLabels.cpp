/*
 * Fills two kinds of battle label. One turns the current location and mode into a text key with
 * its numbers and renews it when either changes; the other draws a colour from a list at a steady
 * interval.
 */
#include "game/battle/view/BattleLabels.h"

#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "game/battle/flow/GameController.h"
#include "game/data/StageUtils.h"

COMPONENT(TextLocation);
COMPONENT(TextRandomColorPresenter);

namespace {

// Events name only the stage, the tutorial, infinite and endless modes take no numbers, and every
// other mode gets part, chapter and stage.
LocalizedParameter StageName(int location, PartType mode) {
  const StagePoint point = StageUtils::GetLocation(location);
  switch (mode) {
    case PartType::event_normal:
      return {"name_text_event_normal_chapter_stage", {point.stage}};
    case PartType::event_frozen:
      return {"name_text_event_frozen_chapter_stage", {point.stage}};
    case PartType::tutorial_mode:
      return {"uitext_title_tutorial_progressing", {}};
    case PartType::mode_infinite:
      return {"name_text_title_mode_infinite", {}};
    case PartType::mode_endless:
      return {"name_text_title_sub_tab_mode_endless", {}};
    default:
      return {"name_text_part_chapter_stage", {point.part, point.chapter, point.stage}};
  }
}

}  // namespace

void TextLocation::OnStart() {
  Combine(GameController::locationRx, GameController::partTypeRx).Subscribe(subs, [this](int location, PartType mode) {
    auto [key, parameters] = StageName(location, mode);
    object().Get<LocalizedText>()->SetKeyAndParameters(key, parameters);
  });
}

void TextRandomColorPresenter::OnStart() {
  auto change = [this] {
    // The list must hold at least one colour, as the drawn number is used as an index straight
    // away.
    const auto& colors = sColor->GetColors();
    object().Get<Label>()->SetColor(
        colors[static_cast<size_t>(ShownChance().NextInt(0, static_cast<int>(colors.size())))]);
  };
  // Gives the label a colour from the start; the interval takes care of the later ones.
  change();
  Interval(subs, 1, change);
}
