/*
 * Shows the message box at the pointed widget, looking up line and place anew in every frame. The
 * box is made when first needed and then reused; without a message box line or a visible target it
 * is hidden.
 */
#include "game/ui/tutorial/TutorialBoxController.h"

#include "game/data/GuideEnums.h"
#include "game/meta/TutorialController.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

COMPONENT(TutorialBoxController);

void TutorialBoxController::OnUpdate() {
  const auto* line = TutorialController::TryGetCurrentLine();
  const bool isBox = line && line->category_script_type == TutorialCategoryScriptType::message_box;
  const auto target = isBox ? TutorialItemPresenter::Pointed() : std::nullopt;
  if (target && !box_) box_ = &Instantiate<MessageBoxItem>(messageBoxItem, object());
  if (box_) box_->object().SetActive(target.has_value());
  if (target) box_->Show(*target, *line);
}
