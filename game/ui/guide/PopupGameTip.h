#pragma once
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "game/app/BasePopup.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/data/GuideEnums.h"
#include "game/ui/menu/MultiTabPresenter.h"

/// Chooses a page of the tips; a second press goes back to the overview.
class ItemSubTabGameTipPresenter : public Component {
  FIELDS(Component, txtContents, objSelected, btnSelect)
  void Setup(GameTipSubTabType type);

  std::vector<Ref<LocalizedText>> txtContents;
  Ref<Object> objSelected;
  Ref<Button> btnSelect;
};

/// Tips on the whole game: an overview for each tab, and pages behind it.
class PopupGameTip : public BasePopup {
  FIELDS(BasePopup, tabPresenter, parentMainTab, parentSubTab, itemSubTabTemplate)
  void OnStart() override;

  static inline Rx<GameTipTabType> gameTipTabTypeRx;
  static inline Rx<GameTipSubTabType> gameTipSubTabTypeRx;  // `main`: the overview

  Ref<MultiTabPresenter> tabPresenter;
  Ref<Object> parentMainTab, parentSubTab;
  Template itemSubTabTemplate;

 private:
  void ShowTab(GameTipTabType type);
  void ShareOut(int pages);  // the room for their buttons: one line, or two where there are many
  Task<> LoadContent();
  Latest loading_;
};
