#pragma once
#include "engine/core/Task.h"
#include "engine/draw/Stage.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/data/ItemConfig.h"

/// The hired unit of the stage: its mission, and the summons that it brought.
class ButtonMercenaryItem : public Component {
  FIELDS(Component, objParent, objHighlighted, imgIcon, imgCooldown, txtAmount, btnMecernaryItem, btnSkill, txtLevel,
         txtProgress, imgMercenaryProgress, imgReward, imgMission, look)
  void OnCreate() override;

  Ref<Object> objParent, objHighlighted;
  Ref<Image> imgIcon, imgCooldown;  // what is left of its skill's waiting time
  Ref<Label> txtAmount, txtProgress, txtLevel;
  Ref<Button> btnMecernaryItem, btnSkill;
  Ref<Image> imgMercenaryProgress;  // what is left of the mission
  Ref<Image> imgReward;             // how it is bought, where it can be
  Ref<Image> imgMission;            // what is counted, where something is
  Ref<Tint> look;                   // grey until it can come

 private:
  void Setup();
  void ShowMission();
  void ShowAmount();
  void Summon();
  void ShowHint();
  const ItemConfigItem* card_ = nullptr;
  Subscriptions stage_;
};
