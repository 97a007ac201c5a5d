#include "game/app/BaseContentPresenter.h"

#include <algorithm>

#include "game/app/PopupManager.h"

namespace {

/// Panels lie on each other in the order of their siblings.
bool IsCovered(const Object& panel) {
  const auto& siblings = panel.Parent()->Children();
  return std::any_of(siblings.begin() + panel.SiblingIndex() + 1, siblings.end(),
                     [](const Object* above) { return above->IsActive() && above->Get<BaseContentPresenter>(); });
}

}  // namespace

void BaseContentPresenter::OnShow() {
  PopupManager::instance->onClickBtnBackContent.Subscribe(backKey_, [this] {
    if (!IsCovered(object())) CloseContent();
  });
}

void BaseContentPresenter::OpenContent() {
  isContentOpen = true;
  object().SetActive(true);
}

void BaseContentPresenter::CloseContent() {
  isContentOpen = false;
  object().SetActive(false);
}
