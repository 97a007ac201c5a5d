#pragma once
#include <optional>
#include <vector>

#include "engine/core/Task.h"
#include "game/app/LocalizedText.h"
#include "game/ui/collection/CollectionEntry.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/rewards/RewardCell.h"

/// Something to find, with the reward for it, which a press takes.
class CollectionCell : public RewardCell {
  FIELDS(RewardCell, btnClaim, txtChapterStage, txtName, imgClass, imgSign, mediumBossIconSpr, largeBossIconSpr,
         objFXSuperLegend, imgLine, objCurrency, imgIconReward, objCanClaim, objCanClaimFX, objLock, objClaimed,
         redDotPresenter)
  void SetData(const CollectionEntry& entry);

  Ref<Button> btnClaim;
  Ref<LocalizedText> txtChapterStage;
  Ref<LocalizedText> txtName;    // of what has no face, while no reward stands there
  Ref<Image> imgClass, imgSign;  // the sign: a unit's element, or that a monster is a boss
  Picture mediumBossIconSpr, largeBossIconSpr;
  Ref<Object> objFXSuperLegend, objCurrency;
  Ref<Object> imgLine;  // from the stage before it in its chapter
  Ref<Image> imgIconReward;
  Ref<Object> objCanClaim, objLock, objClaimed;
  Ref<Object> objCanClaimFX;  // on monsters and resources
  Ref<RedDotPresenter> redDotPresenter;

 private:
  void ShowWhat(const CollectionEntry& entry);
  void ShowUnit(const ItemConfigItem& card);
  void ShowMonster(const ItemConfigItem& monster);
  void ShowState(const CollectionEntry& entry);
  Task<> Claim(CollectionEntry entry);
};

/// A place in a line of the book: an entry or nothing, and the title of the group that begins there.
struct CollectionPlace {
  std::optional<CollectionEntry> entry;
  LocalizedParameter title;
};

class CollectionLine : public Component {
  FIELDS(Component, cells, titles)
  static constexpr size_t places = 10;
  void SetData(const std::vector<CollectionPlace>& line);

  std::vector<Ref<CollectionCell>> cells;
  std::vector<Ref<LocalizedText>> titles;
};
