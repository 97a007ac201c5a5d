#pragma once
#include "engine/particle/Emitter.h"
#include "game/meta/RandomBoxController.h"
#include "game/ui/rewards/RewardCell.h"

/// A chest. They are opened from left to right.
class ItemBoxPresenter : public Component {
  FIELDS(Component, imgChest, content, fxOpen, btnOpen, btnOpenChest)
  using Item = RandomBoxController::Item;
  void ShowClosed(bool isNext, bool isFree);
  void ShowOpened(const Item& item);
  /// It rattles, the lid flies up, and out comes the item.
  void ShowOpening(const Item& item);

  Ref<Image> imgChest;
  Ref<RewardCell> content;
  Ref<Emitter> fxOpen;
  Ref<Button> btnOpen, btnOpenChest;  // the first one, and those for an advert

 private:
  Subscriptions waiting_;
};

/// What may lie in the chests, and how likely.
class ItemTitleRewardPresenter : public RewardCell {
  FIELDS(RewardCell, txtRate, objsClaimed)
  void Setup(const RandomBoxController::Item& item, bool isTaken);
  /// From 0 to 1; 0 isn't said.
  void ShowChance(double chance);
  void ShowTaken();
  /// Its place in the box.
  int index() const { return index_; }

  Ref<Label> txtRate;
  Ref<Object> objsClaimed;

 private:
  int index_ = 0;
};
