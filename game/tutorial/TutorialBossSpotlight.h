#pragma once
#include "engine/skeleton/SkeletonView.h"
#include "game/battle/flow/Enemy.h"
#include "game/ui/tutorial/TutorialItemPresenter.h"

/// Shows the boss where he stands, above the shade, when the tutorial speaks of him.
class TutorialBossSpotlight : public TutorialItemPresenter {
  FIELDS(TutorialItemPresenter, objMain, skelGraphic, imgElement)
  void OnStart() override;
  void OnUpdate() override;

  Ref<Object> objMain;
  Ref<SkeletonView> skelGraphic;
  Ref<Image> imgElement;

 private:
  void ShowBoss();
  void Stand();
  Ref<Enemy> boss_;
};
