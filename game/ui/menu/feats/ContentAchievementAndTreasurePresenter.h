#pragma once
#include "engine/core/Event.h"
#include "game/app/BaseContentPresenter.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/menu/RedDotPresenter.h"
#include "game/ui/menu/treasures/ContentTreasurePresenter.h"

/// What the story's stars and treasures bring.
class ContentAchievementAndTreasurePresenter : public BaseContentPresenter {
  FIELDS(BaseContentPresenter, btnCloses, tabPresenter, contentTreasure, redDotTabs)
  void OnStart() override;

  static inline Event<> OnEventCloseContent;  // the map shows something next

  std::vector<Ref<Button>> btnCloses;
  Ref<MultiTabPresenter> tabPresenter;
  Ref<ContentTreasurePresenter> contentTreasure;
  std::vector<Ref<RedDotPresenter>> redDotTabs;  // chapters, treasures, chests
};
