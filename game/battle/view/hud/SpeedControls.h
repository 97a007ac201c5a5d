#pragma once
#include "engine/ui/Widgets.h"
#include "game/data/Enums.h"

/// Shows the battle's speed and opens the choice of it.
class ButtonSpeed : public Component {
  FIELDS(Component, btnSpeed, imgSpeed, srSpeed, objGroup)
  void OnStart() override;

  Ref<Button> btnSpeed;
  Ref<Image> imgSpeed;
  std::vector<std::string> srSpeed;  // pictures of normal, fast and very fast
  Ref<Object> objGroup;
};

/// One speed to choose. It is kept for later battles.
class ButtonSpeedItem : public Component {
  FIELDS(Component, btn, speedType, grayscale)
  void OnStart() override;
  Ref<Button> btn;
  GameSpeedType speedType = GameSpeedType::normal;
  Ref<Image> grayscale;

 private:
  void Choose();
};

/// What the battle does by itself: fight, go on to the next stage, fire the castle's arrows.
class BattleAutoModePresenter : public Component {
  FIELDS(Component, btnAutoOption, parentAutoOption, btnAuto, btnBreakthrough, btnAutoSkill)
  void OnStart() override;
  void OnUpdate() override;
  Ref<Button> btnAutoOption;
  Ref<Object> parentAutoOption;
  Ref<Button> btnAuto, btnBreakthrough, btnAutoSkill;
};
