/*
 * Takes toasts from a pool, lets them rise and fade, and gives them back. The manager lists the
 * toasts on show; each one starts its animation in Init or InitNoLocalized and at its end asks the
 * manager to remove it.
 */
#include "game/app/ToastManager.h"

#include "engine/draw/Stage.h"

COMPONENT(ToastItem);
COMPONENT(ToastManager);

void ToastItem::Init(const std::string& msg, const TextParameters& pars, bool isTextMesh, bool isGood) {
  objCheck->SetActive(isGood);
  txtMsg->label().plain = !isTextMesh;
  txtMsg->SetKeyAndParameters(msg, pars);
  PlayAnim();
}

void ToastItem::InitNoLocalized(const std::string& msg) {
  txtMsg->label().SetText(msg);
  PlayAnim();
}

void ToastItem::PlayAnim() {
  Animate(showing, animDur, Ease::inExpo, [this](float part) { object().Get<Tint>()->color.a = 1 - part; });
  TweenPosition(object(), {0, animDist}, animDur).From(Vec2{}).SetEase(animEase).OnEnd([this] {
    // Going through the manager takes the toast off its list as well as back to the pool.
    ToastManager::instance->Despawn(this);
  });
}

void ToastItem::Despawn() {
  KillTweens(object());
  showing.Clear();
}

void ToastManager::DisplayToast(const std::string& msg, const TextParameters& pars, bool isTextMesh, bool isGood) {
  while (!items_.empty()) Despawn(items_.back());
  auto item = poolItems->Spawn<ToastItem>("item");
  items_.push_back(item);
  item->Init(msg, pars, isTextMesh, isGood);
}

void ToastManager::DisplayNoLocalizedToast(const std::string& msg) {
  auto item = poolItems->Spawn<ToastItem>("item-no-localized");
  items_.push_back(item);
  item->InitNoLocalized(msg);
}

// Taken by value: DisplayToast passes an element of the list itself, which the erase removes.
void ToastManager::Despawn(Ref<ToastItem> item) {
  std::erase(items_, item);
  if (item) ObjectPool::Despawn(item->object());
}
