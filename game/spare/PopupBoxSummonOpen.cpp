/*
 * Closes the popup when its box display asks for it.
 */
#include "game/spare/PopupBoxSummonOpen.h"

COMPONENT(PopupBoxSummonOpen);

void PopupBoxSummonOpen::OnCreate() {
  myBoxDisplay->cmdCloseBox.Subscribe(subs, [this] { ClosePopup(); });
}
