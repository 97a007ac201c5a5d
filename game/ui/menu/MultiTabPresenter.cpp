/*
 * Makes the shown panel, the selection mark and the button's pop follow indexRx, whoever sets it;
 * a press sets it as code does and then raises its event.
 */
#include "game/ui/menu/MultiTabPresenter.h"

#include "engine/core/Tween.h"

COMPONENT(MultiTabPresenter);

namespace {

void Pop(Object& button) {
  KillTweens(button);
  // A killed tween may have left the button small.
  button.SetScale(1);
  Tween::Sequence(button.Get<Button>()->subs)
      .Append(TweenScale(button, {0.8f, 0.8f}, 0.075))
      .Append(TweenScale(button, {1, 1}, 0.075).SetEase(Ease::outBack))
      .SetObject(button);
}

void ShowOnly(const std::vector<Ref<Object>>& objects, int index) {
  for (size_t i = 0; i < objects.size(); ++i) objects[i]->SetActive(static_cast<int>(i) == index);
}

}  // namespace

void MultiTabPresenter::OnStart() {
  indexRx.Subscribe(subs, [this](int index) { Select(index); });
  for (size_t i = 0; i < btnSelect.size(); ++i)
    btnSelect[i]->onClick.Subscribe(subs, [this, index = static_cast<int>(i)] {
      indexRx = index;
      onCloseTabsInfo.Raise(index);
    });
}

void MultiTabPresenter::Select(int index) {
  ShowOnly(objPanels, index);
  ShowOnly(objSelect, index);
  // An index outside the lists is allowed: it hides the panels and marks and pops nothing.
  if (index >= 0 && index < static_cast<int>(btnSelect.size())) Pop(btnSelect[static_cast<size_t>(index)]->object());
}
