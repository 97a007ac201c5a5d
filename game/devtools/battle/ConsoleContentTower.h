#pragma once
#include <vector>

#include "game/devtools/battle/ConsoleItem.h"

class TowerBase;

/// A castle. Food goes to the player's and skills are the enemy's, in whichever row their buttons stand.
class ConsoleItemTower : public ConsoleItem {
  FIELDS(ConsoleItem, txtTowerTeam, txtTowerName, txtTowerId, txtTowerHp, btnCopyTowerId, btnDmgTower25P,
         btnDmgTower50P, btnDmgTower75P, btnKillTower, btnMaxHPTower, btnElixirMax, btnNoSkill, btnSkillAdd99,
         btnApplySkillTimes, inputSkillTimes, itemStatTower)
  void Setup(TowerBase& castle);

  Ref<Label> txtTowerTeam, txtTowerName, txtTowerId, txtTowerHp;
  Ref<Button> btnCopyTowerId, btnDmgTower25P, btnDmgTower50P, btnDmgTower75P, btnKillTower, btnMaxHPTower, btnElixirMax,
      btnNoSkill, btnApplySkillTimes;
  std::vector<Ref<Button>> btnSkillAdd99;  // by the place of the skill
  Ref<TextInput> inputSkillTimes;
  Template itemStatTower;  // a label

 private:
  void UpdateHP();
  void UpdateName();
  void UpdateStat();
  void BindHealth();
  void BindFoodAndSkills();
  Ref<TowerBase> tower_;
};

/// The console's page of castles.
class ConsoleContentTower : public Component {
  FIELDS(Component, itemTower, parentTowerAlly, parentTowerMonster)
  void OnStart() override;

  Template itemTower;
  Ref<Object> parentTowerAlly, parentTowerMonster;

 private:
  void ShowCastles();
};
