#pragma once
#include "game/data/GuideEnums.h"
#include "game/data/TutorialScriptConfig.h"
#include "game/ui/tutorial/MessageBoxItem.h"
#include "game/ui/tutorial/TutorialBoxController.h"

/// What screens could ask about the tutorial's message box, too.
namespace TutorialBoxExtensions {

/// Whether one was ever needed in this scene.
inline bool ContainMessageBox() {
  return !TutorialBoxController::instance->object().GetBelow<MessageBoxItem>().empty();
}

/// Whether the line only points at a unit's button in battle once more, after a line about `lastTargetType`.
inline bool SkipShowingBox(TutorialTargetNameType lastTargetType, const TutorialScriptConfigItem::Attribute& line) {
  return line.target_ui_name_type == TutorialTargetNameType::button_battle_unit_slot &&
         lastTargetType == line.target_ui_name_type;
}

}  // namespace TutorialBoxExtensions
