#pragma once
#include "engine/particle/Emitter.h"
#include "game/app/LocalizedText.h"
#include "game/meta/RandomBoxController.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/rewards/RewardCell.h"

/// A chest. They are opened from left to right.
class ItemBoxPresenter : public Component {
  FIELDS(Component, imgChest, content, fxOpen, btnOpen, btnOpenChest, redDotPresenter)
  using Item = RandomBoxController::Item;
  void ShowClosed(bool isNext, bool isFree, bool hasBadge);
  void ShowOpened(const Item& item);
  /// It rattles, the lid flies up, and out comes the item.
  void ShowOpening(const Item& item);

  Ref<Image> imgChest;
  Ref<RewardCell> content;
  Ref<Emitter> fxOpen;
  Ref<Button> btnOpen, btnOpenChest;  // the first one, and those for an advert
  Ref<RedDotPresenter> redDotPresenter;

 private:
  Subscriptions waiting_;
};

/// What may lie in the chests, and how likely. It is dark until it is found.
class ItemTitleRewardPresenter : public RewardCell {
  FIELDS(RewardCell, txtRate, txtRank, objsClaimed)
  void Setup(const RandomBoxController::Item& item, bool isTaken);
  /// From 0 to 1; 0 isn't said.
  void ShowChance(double chance);
  void ShowTaken();
  /// Its place in the box.
  int index() const { return index_; }

  Ref<Label> txtRate;
  Ref<LocalizedText> txtRank;  // of pieces that any unit of a rank takes
  Ref<Object> objsClaimed;

 private:
  void ShowClaimed(bool isClaimed);
  int index_ = 0;
};
