#pragma once
#include "engine/core/Fields.h"

/// For screens where one purchase follows another quickly: writes what changed, and begins an upload, when nothing more
/// has changed for a while, or when the player leaves.
class DeferredSave : public Component {
  FIELDS(Component, endsWhenHidden)
  static constexpr double secondsOfQuiet = 5;

  /// Something has changed.
  void Touch();

  void OnHide() override {
    if (endsWhenHidden) SaveNow();
  }
  void OnDestroy() override { SaveNow(); }
  void OnBackground(bool hidden) override {
    if (hidden) SaveNow();
  }
  void OnQuit() override { SaveNow(); }

  bool endsWhenHidden = true;  // off: what changed is written by then, and its upload can wait behind other screens

 private:
  void SaveNow();
  Subscriptions wait_;
  bool pending_ = false;
};
