#pragma once
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Observable.h"

/// A badge that follows a flag of RedDotController, or several. The last call counts.
class RedDotPresenter : public Component {
  FIELDS(Component, objRedDot)
  void OnCreate() override { objRedDot->SetActive(false); }

  void Show(bool value);
  void Set(const Observable<bool>& rx);
  /// Shown while one of them says yes. Without any it stays as it is.
  void Set(std::vector<Observable<bool>> listRx);

  Ref<Object> objRedDot;

 private:
  Subscriptions disposables_;
};
