#include "game/ui/tutorial/TutorialBoxController.h"

#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"

COMPONENT(TutorialBoxController);

void TutorialBoxController::OnStart() {
  TutorialController::SubscribeTutorialNotify(subs, [this] {
    const auto* line = TutorialController::TryGetCurrentLine();
    if (!line || line->target_ui_name_type == TutorialTargetNameType::all_screen) DisableMessageBox();
  });
}

/// All units of the deck are that target: the box stays at the first.
bool TutorialBoxController::SkipShowingBox(const TutorialScriptConfigItem::Attribute& line) const {
  return boxExisted_ && boxExisted_->object().IsActive() && lastTargetType_ == line.target_ui_name_type &&
         lastTargetType_ == TutorialTargetNameType::button_battle_unit_slot;
}

void TutorialBoxController::ShowMessageBox(Object& target, Vec2 offset,
                                           const TutorialScriptConfigItem::Attribute& line) {
  if (SkipShowingBox(line)) return;
  if (!boxExisted_) boxExisted_ = Instantiate(messageBoxItem, target).Get<MessageBoxItem>();
  Object& box = boxExisted_->object();
  box.SetParent(target);
  box.SetActive(true);
  boxExisted_->Setup(target.Size(), offset, line);
  lastTargetType_ = line.target_ui_name_type;
}

void TutorialBoxController::DisableMessageBox() {
  if (boxExisted_) boxExisted_->object().SetActive(false);
}
