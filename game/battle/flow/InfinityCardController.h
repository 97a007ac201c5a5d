#pragma once
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/core/Event.h"
#include "engine/core/Observable.h"
#include "engine/core/Task.h"
#include "game/app/ObjectPool.h"
#include "game/base/SceneSingleton.h"
#include "game/data/ModeInfinityConfig.h"

class UnitBase;

/// The cards of an infinite run: the player picks his units before it begins, and one card after every wave.
class InfinityCardController : public SceneSingleton<InfinityCardController> {
  FIELDS(SceneSingleton, pool)
  void OnStart() override;

  using Card = ModeInfinityConfigItem;
  using Page = std::vector<const Card*>;

  /// How many pages are left, and whether the run has begun.
  static inline Event<int, bool> OnEventPickCard;

  /// The pages before the run. Goes on when all of them are picked.
  Task<> InitCardSelection();
  bool isHaveCardToPick() const { return remainingPage > 0; }
  /// Takes the card and offers the next page, if there is one.
  void PickCard(const Card& card);

  /// Whether a card may be offered now.
  bool IsPassCondition(const Card& cfg) const;
  /// Units to choose from before the run; fewer than a page holds when there are no more.
  Page UnitPage() const;
  /// A bit of everything: a kind comes as often as it has cards to offer.
  Page MixedPage() const;

  /// Of a unit that was installed: it rises with its cards.
  int InstallLevel(const std::string& item_ref) const;

  Rx<Page> cardsPageRx;  // on offer
  int remainingPage = 0;
  Ref<ObjectPool> pool;  // "tower": what the archer stands on

 private:
  Task<> OnCardPageOpen();
  void OfferPage();
  void CountPick();
  Page CardsToOffer(InfinityCardType type) const;
  /// Not where all is reached that it could give, or where who would rise by it has fallen.
  bool BringsAnything(const Card& card) const;
  int TimesPicked(const Card& card) const;

  void AddInstallUnit(const Card& card);
  void UpgradeInstallUnit(const Card& card);
  void AddUnit(const Card& card);
  void AddBattleSkill(const Card& card);

  OrderedMap<std::string, int> cacheCardUse_;            // picks of each card
  OrderedMap<std::string, Rx<int>> cacheLvInstallUnit_;  // upgrades of each installed unit
  bool isInitialized_ = false;
};
