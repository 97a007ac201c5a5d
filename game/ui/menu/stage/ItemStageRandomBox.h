#pragma once
#include "game/data/Enums.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/rewards/RewardCell.h"

/// The chest that the stars of a stage open.
class ItemStageRandomBox : public Component {
  FIELDS(Component, btnRandomBox, imgRandomBox, objClaimedAll, objLock, objWatchAds, txtStars, chestOpenSpr,
         chestClosedSpr, redDotPresenter)
  void Setup(PartType partType, int location);

  Ref<Button> btnRandomBox;
  Ref<Image> imgRandomBox;
  Ref<Object> objClaimedAll, objLock;
  Ref<Object> objWatchAds;  // the free pick is taken, an advert gives the next
  Maybe<Label> txtStars;    // had and needed
  Picture chestOpenSpr, chestClosedSpr;
  Ref<RedDotPresenter> redDotPresenter;

 protected:
  /// Pressed, and it opens.
  virtual void OnOpens(PartType /*partType*/, int /*location*/) {}
  /// Pressed too early: says what it takes.
  virtual void OnStarsMissing(PartType partType, int location);

 private:
  Subscriptions disposable_;
};
