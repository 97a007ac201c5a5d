#pragma once
#include "engine/core/Component.h"

/// For screens where one purchase follows another quickly: writes what changed, and begins an upload, when nothing more
/// has changed for a while, or when the player leaves.
class DeferredSave : public Component {
 public:
  static constexpr double secondsOfQuiet = 5;

  /// Something has changed.
  void Touch();

  void OnHide() override { SaveNow(); }
  void OnBackground(bool hidden) override {
    if (hidden) SaveNow();
  }
  void OnQuit() override { SaveNow(); }

 private:
  void SaveNow();
  Subscriptions wait_;
  bool pending_ = false;
};
