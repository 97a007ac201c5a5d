#pragma once
#include <string>
#include <vector>

#include "engine/core/Template.h"
#include "game/data/StatEnums.h"
#include "game/ui/units/StatItemPresenter.h"

/// What the castle has of one stat, live. While the improvement that the line belongs to is selected, the value after
/// its next level stands beside, also when it reads the same.
class StatInfoItemUpgradeTowerPresenter : public StatItemPresenter {
 public:
  std::string index_stat;  // the improvement; set before Setup

  void Setup(GroupStatType stat) override;

 private:
  std::string ValueText(GroupStatType stat, const std::string& selected) const;
  Subscriptions shown_;
};

/// A list of stats, made anew each time.
class UpgradeStatInfoListPresenter : public Component {
  FIELDS(Component, parent, templateItem)
  struct StatInfo {
    GroupStatType name = {};
    double value = 0;
  };
  void Setup(const std::vector<StatInfo>& stats);

  Ref<Object> parent;
  Template templateItem;
};
