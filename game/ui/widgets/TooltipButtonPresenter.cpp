/*
 * Binds the button of its object to the tooltip of one item. Setup replaces the earlier item and
 * undoes Disable.
 */
#include "game/ui/widgets/TooltipButtonPresenter.h"

#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/ui/widgets/PopupTooltip.h"

COMPONENT(TooltipButtonPresenter);

void TooltipButtonPresenter::Setup(const std::string& item_index) {
  Button& button = *object().Get<Button>();
  disposables_.Clear();
  button.SetInteractable(true);
  button.onClick.Subscribe(disposables_, [item_index] {
    // Looked up at the press; an item without a shortcut reference opens nothing.
    if (GetRow<ItemConfig>(item_index).short_cut_ref != NONE_STR) PopupTooltip::Open(item_index).Detach();
  });
}

void TooltipButtonPresenter::Disable() {
  disposables_.Clear();
  object().Get<Button>()->SetInteractable(false);
}
