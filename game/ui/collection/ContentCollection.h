#pragma once
#include <array>
#include <vector>

#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/ui/ListView.h"
#include "game/ui/collection/CollectionCell.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/units/DeferredSave.h"
#include "game/ui/widgets/InformationButtonPresenter.h"

struct StagePartConfigItem;

/// Chooses a part of the story.
class ItemCollectionPartButtonPresenter : public Component {
  FIELDS(Component, txtContent, btnSelect, objSelect, redDotPresenter)
  void Setup(const StagePartConfigItem& part, Rx<int>& indexPartSelectedRx);

  std::vector<Ref<LocalizedText>> txtContent;  // also that of the chosen look
  Ref<Button> btnSelect;
  Ref<Object> objSelect;
  Ref<RedDotPresenter> redDotPresenter;
};

/// The collection tab: all that can be found in the game, in five lists. Claims change no list, so that nothing moves
/// away under a finger: another tab or filter does.
class ContentCollection : public Component {
  FIELDS(Component, tabPresenter, redDotTabs, filterPresenter, parentPartTab, partTabTemplate, btnInformation,
         btnReceiveAll, redDotReceiveAll, fxReceiveAll, upload, list, objNothing)
  void OnStart() override;

  Ref<MultiTabPresenter> tabPresenter;
  std::vector<Ref<RedDotPresenter>> redDotTabs;
  Ref<MultiTabPresenter> filterPresenter;
  Ref<Object> parentPartTab;
  Template partTabTemplate;
  Ref<InformationButtonPresenter> btnInformation;
  Ref<Button> btnReceiveAll;
  Ref<RedDotPresenter> redDotReceiveAll;
  Ref<Object> fxReceiveAll;
  Ref<DeferredSave> upload;
  Ref<ListView> list;
  Ref<Object> objNothing;

 private:
  using Line = std::vector<CollectionPlace>;
  CollectionTab Tab() const { return static_cast<CollectionTab>(tabPresenter->indexRx.Get()); }
  std::vector<CollectionGroup> Claimable() const;
  void SwitchToTab();
  void ShowList();
  void AddGroup(const CollectionGroup& group);
  Task<> ReceiveAll();

  Rx<int> indexPartSelectedRx_;
  std::vector<Line> lines_;
  CollectionTab shown_ = CollectionTab::stages;
  std::array<Vec2, std::size(collectionTabs)> left_;  // how far each tab was scrolled
  Subscriptions tabShown_;
};
