#pragma once
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/BaseContentPresenter.h"
#include "game/ui/menu/RedDotPresenter.h"

struct BuffShopConfigItem;

/// A map of the battle tab, with the boosters that run.
class ContentBattleBase : public BaseContentPresenter {
  FIELDS(BaseContentPresenter, btnBooster, parentBooster, itemBuffIconMenuPresenter, redDotBoosterPresenter)
  void OnStart() override;

  Ref<Button> btnBooster;
  Ref<Object> parentBooster;
  Template itemBuffIconMenuPresenter;
  Maybe<RedDotPresenter> redDotBoosterPresenter;

 protected:
  virtual void DisplayParentBooster();

 private:
  void UpdateUIBuff();
  Subscriptions disposable_;
};

/// A booster that runs, and for how long it still does. Hidden while it doesn't.
class ItemBuffIconMenuPresenter : public Component {
  FIELDS(Component, btnItem, imgBooster, imgIcon, srBuffUp, srBuffDown, txtBuffDuration, imgDurationBooster)
  void Setup(const BuffShopConfigItem& row);

  Ref<Button> btnItem;
  Ref<Image> imgBooster;
  Ref<Image> imgIcon;  // whether it helps the player's side or weakens the other
  Picture srBuffUp, srBuffDown;
  Ref<Label> txtBuffDuration;
  Ref<Image> imgDurationBooster;

 private:
  void UpdateUI(const BuffShopConfigItem& row);
};
