#pragma once
#include <vector>

#include "engine/core/Template.h"
#include "engine/ui/Widgets.h"
#include "game/data/ShopConfig.h"
#include "game/data/ShopEnums.h"
#include "game/ui/menu/MultiTabPresenter.h"
#include "game/ui/menu/RedDotPresenter.h"

/// The shop tab: the goods of one category side by side. The packages have a second row of tabs, by how often each can
/// be bought.
class ContentShop : public Component {
  FIELDS(Component, tabPresenter, redDots, tabPackagePresenter, view, parents, cardFull, cardMiddle, cardIndividual,
         objArrows, btnRestore)
  void OnStart() override;
  void OnUpdate() override { NarrowCards(); }
  void OnDestroy() override;

  /// The category on show, which other screens may choose before it is opened.
  static inline Rx<int> subtabIndexRx;
  /// The packages, or where gold is sold for gems while there is no store for them.
  static ShopCategoryType WithGold();

  Ref<MultiTabPresenter> tabPresenter;        // in the order of ShopCategoryType
  std::vector<Ref<RedDotPresenter>> redDots;  // one for each tab
  Ref<MultiTabPresenter> tabPackagePresenter;
  Ref<ScrollView> view;
  std::vector<Ref<Object>> parents;  // the cards lie in them in turn
  Template cardFull, cardMiddle, cardIndividual;
  Ref<Object> objArrows;   // not beside cards that sell one thing
  Ref<Button> btnRestore;  // hidden: what was paid comes by itself

 private:
  void Open(int tab);
  void Fill();
  void NarrowCards();
  ShopCategoryType Category() const { return static_cast<ShopCategoryType>(tabPresenter->indexRx.Get()); }
  std::vector<const ShopConfigItem*> Goods() const;
  const Template& CardOf(ShopSellingType type) const;
  float cardWidth_ = 0;  // as it was drawn
};
