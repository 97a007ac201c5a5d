#pragma once
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/ui/menu/RedDotPresenter.h"

/// The frame of the menu: tabs along the lower edge, one panel for each, the name of the tab and the buttons in the
/// corner. A panel is made when its tab is first chosen, and only hidden afterwards.
class UIMainGeneral : public Component {
  FIELDS(Component, imgLoading, parentItemTabContent, templateItemTabContent, parentContent, contentBattleModeStory,
         contentUpgradeAndDeck, contentCollection, contentSummon, contentShop, localizedSelectedTab, imgSelectedTab,
         btnPass, btnAttendance, btnGametip, btnSetting, redDotGrowthPassPresenter, redDotAttendancePresenter)
  void OnCreate() override;
  void OnStart() override;
  void OnHide() override;

  /// What MenuController waits for.
  static inline bool isInitialized = false;          // the tabs stand
  static inline bool isStoryMapInitialized = false;  // the map can be seen
  static inline bool isCovered = false;              // the cover hasn't faded yet

  Ref<Object> imgLoading;  // hides the menu until both are true
  Ref<Object> parentItemTabContent;
  Template templateItemTabContent;
  Ref<Object> parentContent;
  Template contentBattleModeStory, contentUpgradeAndDeck, contentCollection, contentSummon, contentShop;
  Ref<LocalizedText> localizedSelectedTab;
  Ref<Image> imgSelectedTab;
  Ref<Button> btnPass, btnAttendance, btnGametip, btnSetting;
  Ref<RedDotPresenter> redDotGrowthPassPresenter, redDotAttendancePresenter;

 private:
  Template GetContentObject(MenuContentType type) const;
  void ShowTab(MenuContentType type);
  void OnShowUI();
  Task<> EndCover();

  OrderedMap<MenuContentType, Ref<Object>> cacheContents_;
  bool isUncovered_ = false;  // or about to be
};
