#pragma once
#include <vector>

#include "engine/core/Template.h"
#include "game/app/LocalizedText.h"
#include "game/data/ItemConfig.h"
#include "game/data/TreasureBuffConfig.h"
#include "game/devtools/cheats/CheatToolSetValuePresenter.h"
#include "game/ui/rewards/RewardCell.h"

/// Finds treasures, by the numbers of their items.
struct CheatToolTreasureInput {
  std::vector<int> items;

  static CheatToolTreasureInput Create(const TreasureBuffConfigItem::BuffAttribute& group);
  /// Of that chapter of the story.
  static CheatToolTreasureInput Create(int part, int chapter);
  static CheatToolTreasureInput CreateAllMaxResource();
  void ClaimReward() const;
};

/// Takes all treasures away, and lets the stages give them again.
struct CheatToolTreasureInputReset {
  void ClaimReward() const;
};

/// One treasure, found by a press, whatever number stands in its row.
class CheatToolTreasureItemPresenter : public Component {
  FIELDS(Component, cell, objFound)
  void Setup(const ItemConfigItem& itemCfg);

  Ref<RewardCell> cell;
  Ref<Object> objFound;
};

/// The treasures that strengthen together.
class CheatToolTreasureGroupPresenter : public Component {
  FIELDS(Component, txtTitleBuff, txtTitleChapter, parent, treasureItemPresenter, btnGetAll)
  void Setup(const TreasureBuffConfigItem::BuffAttribute& att);

  Ref<LocalizedText> txtTitleBuff, txtTitleChapter;
  Ref<Object> parent;
  Template treasureItemPresenter;
  Ref<Button> btnGetAll;
};

class CheatToolTabTreasurePresenter : public Component {
  FIELDS(Component, parent, cheatToolTreasureGroupPresenter, setValueBulk, massActionPresenter,
         massActionResetLevelPresenter)
  void OnStart() override;

  Ref<Object> parent;
  Template cheatToolTreasureGroupPresenter;
  Ref<CheatToolSetValuePresenter> setValueBulk;  // part and chapter
  Ref<CheatToolMassActionPresenter> massActionPresenter, massActionResetLevelPresenter;
};
