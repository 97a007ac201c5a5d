#pragma once
#include <string>

#include "game/app/LocalizedText.h"

/// A part of the castle's panel: shows the stat that is selected in the menu.
class SelectedTowerPart : public Component {
 public:
  void OnStart() override;

 protected:
  /// What it subscribes to for this stat goes into `selection`.
  virtual void Show(const std::string& index_tower) = 0;
  static const std::string& SelectedStat();

  Subscriptions selection;  // ends when another stat is selected
};

/// "Lv. 7", or that there is nothing above it.
void ShowTowerLevel(LocalizedText& label, const std::string& index_tower);
