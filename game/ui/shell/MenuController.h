#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/core/Event.h"
#include "engine/core/RxList.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/meta/BattleChoice.h"
#include "game/meta/RemoteRewards.h"

/// A chapter of one of the modes, as the battle tab's map shows it.
struct MapChapter {
  PartType mode = PartType::mode_story;
  int part = 0, chapter = 0;
  friend bool operator==(const MapChapter&, const MapChapter&) = default;
};

/// What is chosen in the menu: tabs, map, filters. Screens bind to these values and lead to one another by setting
/// them. They begin anew with each visit; what a battle and the menu tell each other is class-wide.
class MenuController : public SceneSingleton<MenuController>, public MapReturn {
 public:
  MenuController();
  void OnStart() override;

  // Tabs
  const Observable<MenuContentType>& selectedContentTypeRx() const { return selectedContentTypeRx_; }
  MenuContentType selectedContentType() const { return selectedContentTypeRx_.Get(); }
  /// A locked tab stays closed, and a banner says why.
  void SelectContent(MenuContentType type);
  /// The inner tabs of each tab.
  OrderedMap<MenuContentType, Rx<int>> selectedSubTabIndexRx;

  // The map. The parts follow one another when they are set singly; SelectMap sets them all before anybody is told.
  Rx<PartType> selectedPartModeRx{PartType::mode_story};
  Rx<int> selectedPartIndexRx, selectedChapterIndexRx;
  const Observable<MapChapter>& selectedMapRx() const { return selectedMapRx_; }
  void SelectMap(PartType mode, int part, int chapter);
  /// Where the next stage of the story is.
  void SetDefaultHighLocation();
  Rx<MapZoomType> mapZoomRx;

  // Battle modes
  Rx<int> wavePageRx;   // its first wave
  Rx<int> waveIndexRx;  // which ten of the page
  Rx<EndlessDifficultModeType> endlessModeDifficultRx{EndlessDifficultModeType::easy};

  // Passes and treasures
  Rx<GroupGrowthPassType> selectedGroupGrowthPassTypeRx;
  Rx<std::string>& GetSelectedIndexPassRx(GroupGrowthPassType type) { return selectedIndexPass_[type]; }
  Rx<int> treasurePageSelectRx;
  Rx<int> treasureItemSelectRx{-1};  // -1: none

  // Heroes and castle
  Rx<ContentUpgradeType> selectedContentUpgradeTypeRx;
  Rx<int> selectedUpgradeIndexNumRx{-1};  // the unit's number; -1: none
  Rx<std::string> selectedStatTowerIndexRx;
  Rx<FilterType> uUnitFilterTypeRx{FilterType::all_unit}, dUnitFilterTypeRx{FilterType::all_unit};  // u: upgrade tab
  Rx<RankType> uRankTypeFilterRx{RankType::all}, dUnitRankTypeRx{RankType::all};                    // d: deck tab
  RxList<ElementalType> dFilterElementalRx;
  Rx<FilterType> towerFilterTypeRx{FilterType::all_tower};

  /// Ends when the map can be seen. What a late answer opens waits for it: no battle shall run on below.
  static Task<> InMenu();

  // Navigation

  /// Goes where a shortcut points. False, with a banner that says why, when that is locked.
  bool OnNavigate(TooltipShortcutType type);
  /// Shows the stage that gives an item; nothing happens for items that come from elsewhere.
  void Shortcut(int index_num);
  /// Not while that stage lies ahead.
  static bool CanShortcut(int index_num);
  void GotoSubTabOfUpgradeAndDeck(SubTabUpgradeAndDeck subTab);
  /// Places inside the battle tab, which its map opens.
  static inline Event<TooltipShortcutType> OnEventNavigate;

  static inline ContentIndex moveToContent = ContentIndex::undefined;         // what a defeat suggests
  static inline Rx<bool>& IsRemoteRewardAvaiRx = RemoteRewards::isWaitingRx;  // the backend holds a present

 private:
  void FollowMap();
  void RestoreLocation();
  void KeepReturnLocation();
  Task<> BeginTutorial();

  Rx<MenuContentType> selectedContentTypeRx_{MenuContentType::battle};
  Rx<MapChapter> selectedMapRx_;
  bool selectingMap_ = false;
  OrderedMap<GroupGrowthPassType, Rx<std::string>> selectedIndexPass_;
};
