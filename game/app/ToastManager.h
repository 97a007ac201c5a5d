#pragma once
#include <string>
#include <vector>

#include "engine/core/Tween.h"
#include "game/app/LocalizedText.h"
#include "game/app/ObjectPool.h"
#include "game/base/SceneSingleton.h"

/// A short text that rises and disappears.
class ToastItem : public Component {
  FIELDS(Component, objCheck, txtMsg, animDist, animDur, animEase)
  void Init(const std::string& msg, const TextParameters& pars, bool isTextMesh, bool isGood);
  void InitNoLocalized(const std::string& msg);
  /// Only stops it where it is: ToastManager takes it away.
  void Despawn();

  Ref<Object> objCheck;  // not before bad news
  Ref<LocalizedText> txtMsg;
  float animDist = 100;
  float animDur = 1.5;  // seconds
  Ease animEase = Ease::outCubic;

 private:
  void PlayAnim();
};

class ToastManager : public SceneSingleton<ToastManager> {
  FIELDS(SceneSingleton, poolItems)
  /// `msg` is a text key. Takes the place of every toast before it.
  void DisplayToast(const std::string& msg, const TextParameters& pars = {}, bool isTextMesh = true,
                    bool isGood = true);
  /// A ready text, beside the other toasts.
  void DisplayNoLocalizedToast(const std::string& msg);
  void Despawn(Ref<ToastItem> item);
  const std::vector<Ref<ToastItem>>& Items() const { return items_; }

  Ref<ObjectPool> poolItems;  // "item" and "item-no-localized"

 private:
  std::vector<Ref<ToastItem>> items_;
};
