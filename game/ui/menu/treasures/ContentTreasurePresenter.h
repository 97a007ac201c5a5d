#pragma once
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/ScriptableAssets.h"
#include "game/meta/TreasureController.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/menu/ReusedCopies.h"

struct ItemConfigItem;

/// The way to a set of treasures.
class ItemTreasureSlotSelectPresenter : public Component {
  FIELDS(Component, btn, imgIcon, imgSelect, redDotPresenter)
  void Setup(int page);

  Ref<Button> btn;
  Ref<Image> imgIcon;
  Ref<Object> imgSelect;
  Ref<RedDotPresenter> redDotPresenter;
};

/// A treasure, grey until it is found. A press selects it, the next one lets it go.
class ItemTreasureSelectPresenter : public Component {
  FIELDS(Component, btnSelect, imgIcon, imgSelecting, objLock)
  void Setup(const ItemConfigItem& item);

  Ref<Button> btnSelect;
  Ref<Image> imgIcon;
  Asset<ScriptableColorStatus> scriptableColorStatus{"found-colors"};
  Ref<Object> imgSelecting, objLock;

 private:
  Subscriptions disposables_;
};

/// The treasures that belong together, what they do once all are found, and the reward for it.
class ItemTreasureGroupPresenter : public Component {
  FIELDS(Component, localizedLocation, localizedRank, parent, itemPresenter, txtValue, txtTotalValue, objLocks,
         imgReward, txtReward, btnReward, objChecked, redDotPresenter)
  void Setup(const TreasureController::Tier& tier);

  Ref<LocalizedText> localizedLocation, localizedRank;
  Ref<Object> parent;
  Template itemPresenter;
  Ref<Label> txtValue;       // of all of them
  Ref<Label> txtTotalValue;  // of those that were found
  Ref<Object> objLocks;
  Ref<Image> imgReward;
  Ref<Label> txtReward;
  Ref<Button> btnReward;
  Ref<Object> objChecked;
  Ref<RedDotPresenter> redDotPresenter;

 private:
  Task<> ClaimReward();
  const TreasureController::Tier* tier_ = nullptr;
  CopiesByNumber items_;
  Subscriptions disposables_;
};

/// The sets of treasures, one to a page, and where the selected treasure lies.
class ContentTreasurePresenter : public Component {
  FIELDS(Component, parentSlotItem, itemSlotPresenter, btnPrevious, btnNext, parentGroupBuff, itemGroupPresenter,
         imgIcon, localizedName, localizedDesc, sliderBuffLock, objBuffLock, localizedItem, localizedTextTip,
         btnShortcut, onlyOpenParts)
  void OnStart() override;

  Event<> onLeave;  // the map shows a stage next

  bool onlyOpenParts = false;  // of the story; the others' treasures are left out

  Ref<Object> parentSlotItem;
  Template itemSlotPresenter;
  Ref<Button> btnPrevious, btnNext;
  Ref<Object> parentGroupBuff;
  Template itemGroupPresenter;
  Ref<Image> imgIcon;
  Asset<ScriptableColorStatus> scriptableColorStatus{"found-colors"};
  Ref<LocalizedText> localizedName, localizedDesc;
  Ref<Slider> sliderBuffLock;  // how much of what makes the set work is found
  Ref<Object> objBuffLock;
  Ref<LocalizedText> localizedItem, localizedTextTip;
  Ref<Button> btnShortcut;

 private:
  void UpdateUI(int page);
  void ShowTip(int item);
  CopiesByNumber groups_;
  Subscriptions disposableProgress_;
};
