#pragma once
#include <string>

#include "engine/ui/Widgets.h"

/// A reward in plain words: how many of which item. Screens show a RewardCell instead.
class ItemStageReward : public Component {
  FIELDS(Component, imageReward, txtReward, txtName)
  void Setup(const std::string& key, int64_t val);

  Ref<Image> imageReward;
  Ref<Label> txtReward, txtName;
};
