#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Image.h"
#include "game/data/BattleSkillLevelConfig.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/menu/runs/RunPanel.h"

/// What the enemy's castle does to those who come near.
class EnemyTowerSkillGroupInformationPresenter : public Component {
  FIELDS(Component, itemSkill, parentSkill)
  /// Rows of BattleSkillLevelConfig; "none" is passed over.
  void Setup(const std::vector<std::string>& skills);

  Template itemSkill;
  Ref<Object> parentSkill;
};

class ItemEnemySkillInformationPresenter : public Component {
  FIELDS(Component, imgSkill, localizedSkill)
  void Setup(const BattleSkillLevelConfigItem& cfg);

  Ref<Image> imgSkill;
  Ref<LocalizedText> localizedSkill;
};

/// The way into the endless mode: how far the player came against each element, what the castle there can do, and the
/// deck that will fight. Where he goes he chooses next.
class ContentBattleEndlessMode : public RunPanel {
  FIELDS(RunPanel, txtDailyWave, txtWeeklyWave, towerSkillInformation, btnNonElemental, btnFireElemental,
         btnWindElemental, btnWaterElemental, btnPoints, redDotPoints)
  ContentBattleEndlessMode() : RunPanel(PartType::mode_endless, isShowingRewardInfoRx) {}
  void OnStart() override;

  static inline Rx<bool> isShowingRewardInfoRx;  // stays over battles

  Rx<ElementalType> elementalSelectingRx{ElementalType::none};  // whose waves are shown

  Ref<LocalizedText> txtDailyWave, txtWeeklyWave;
  Ref<EnemyTowerSkillGroupInformationPresenter> towerSkillInformation;
  Ref<Button> btnNonElemental, btnFireElemental, btnWindElemental, btnWaterElemental;
  Ref<Button> btnPoints;  // what the points have earned
  Ref<RedDotPresenter> redDotPoints;

 private:
  LeaderboardType Board() const override { return LeaderBoardTypeExt::ToLeaderboardType(elementalSelectingRx.Get()); }
  void BindElements();
  void LoadTowerSkillInformation();
  Task<> ChooseElement();
  Subscriptions waves_;
};
