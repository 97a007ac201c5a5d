/*
 * Ties a panel's visibility to the shared open flag and, while the panel is shown, to the menu's
 * back event.
 */
#include "game/app/BaseContentPresenter.h"

#include "game/app/PopupManager.h"

void BaseContentPresenter::OnShow() {
  PopupManager::instance->onClickBtnBackContent.Subscribe(backKey_, [this] { CloseContent(); });
}

void BaseContentPresenter::OpenContent() {
  isContentOpen = true;
  object().SetActive(true);
}

void BaseContentPresenter::CloseContent() {
  isContentOpen = false;
  object().SetActive(false);
}
