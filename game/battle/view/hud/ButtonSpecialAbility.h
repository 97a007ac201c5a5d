#pragma once
#include "engine/ui/Widgets.h"
#include "game/battle/flow/AbilityController.h"
#include "game/data/CastleSkillEnums.h"

/// Fires the castle's skill of one type; shows its lock, its uses and how long it still cools.
class ButtonSpecialAbility : public Component {
  FIELDS(Component, skillType, btnAbility, btnAdd, txtCdSkill, txtSkillAmount, objLock, imgCooldown, imgIcon,
         imgSkCanUse)
  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  SkillType skillType = SkillType::basic_range_attack;
  Ref<Button> btnAbility;
  Maybe<Button> btnAdd;  // buys more uses
  Ref<Label> txtCdSkill;
  Maybe<Label> txtSkillAmount;  // uses in hand, and those that this battle still allows
  Ref<Object> objLock;
  Ref<Image> imgCooldown;
  Maybe<Image> imgIcon;
  Maybe<Object> imgSkCanUse;  // shown while it is ready

 private:
  using SkillRow = AbilityController::SkillRow;
  bool CountsUses() const;
  void Bind();
  void ShowUses();
  void ShowAddButton();
  void Use();

  Keep<AbilityController::AbilityData> skill_;
  Subscriptions stage_;
};

/// Raises the castle's food storage for food.
class ButtonUpgradeCapacity : public Component {
  FIELDS(Component, btnUpgrade, txtCost, objBlack, objCanUse, objCost, objMax, txtLevel, isFree)
  void OnCreate() override;

  Ref<Button> btnUpgrade;
  Ref<Label> txtCost, txtLevel;
  Maybe<Object> objBlack, objCanUse;
  Ref<Object> objCost, objMax;
  bool isFree = true;  // off: until the highest level it only answers when the tutorial points at it

 private:
  void Bind();
  void Upgrade();
  Subscriptions stage_;
};
