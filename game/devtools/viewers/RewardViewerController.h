#pragma once
#include <string>

#include "engine/ui/Widgets.h"
#include "game/devtools/viewers/BattleViewer.h"

/// Shows where an enemy fell what its kind can bring in this stage, until the next one.
class RewardViewerController : public BattleViewer {
 public:
  struct Data {
    std::string index;  // of the item
    double value = 0;
    double rate = 0;  // percent
  };
  static std::vector<Data> GetRewardFromEnemy(const UnitBase& enemy);

  static inline Rx<bool> isRewardViewedRx;

 private:
  bool IsOn() const override { return isRewardViewedRx.Get(); }
  void Watch(UnitBase& unit) override;
};

class ItemRewardView : public Component {
  FIELDS(Component, data, parentGroup)
  void Setup(const std::vector<RewardViewerController::Data>& datas);

  Template data;
  Ref<Object> parentGroup;
};
