#pragma once

/// A panel that fills the menu.
class BaseContentPresenter {
 public:
  static inline bool isContentOpen = false;
};
