#pragma once
#include "engine/core/Fields.h"

/// A panel that fills the menu, above the tab bar. The back key closes all that are shown. Those who override a step
/// call the base first.
class BaseContentPresenter : public Component {
 public:
  void OnShow() override;
  void OnHide() override { backKey_.Clear(); }
  void OnDestroy() override { isContentOpen = false; }

  virtual void OpenContent();
  virtual void CloseContent();

  /// One for all panels, and no count: closing any of them says no.
  static inline bool isContentOpen = false;

 private:
  Subscriptions backKey_;
};
