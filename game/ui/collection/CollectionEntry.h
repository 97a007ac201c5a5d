#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Observable.h"
#include "game/app/LocalizedText.h"
#include "game/data/Enums.h"
#include "game/data/Rewards.h"

/// The tabs of the collection book, in their order.
enum class CollectionTab { stages, units, monsters, treasures, resources };
inline constexpr CollectionTab collectionTabs[] = {CollectionTab::stages, CollectionTab::units, CollectionTab::monsters,
                                                   CollectionTab::treasures, CollectionTab::resources};

/// What the player can find, and has a reward for him then. The rules are CollectionController's.
struct CollectionEntry {
  CollectionTab tab;
  int number;  // of its item; a stage's location

  FilterButtonCollectionType GetState() const;
  bool CanClaim() const { return GetState() == FilterButtonCollectionType::can_receive; }
  bool Claim(bool isClaimAll) const;
  std::pair<std::string, int64_t> GetReward() const;
  Rx<bool>& GetBadge() const;
};

/// Entries that stand together under a title.
struct CollectionGroup {
  LocalizedParameter title;  // no key: none
  int part;                  // of the story; 0 when it belongs to none
  std::vector<CollectionEntry> entries;
};

std::vector<CollectionGroup> GetCollection(CollectionTab tab);
Rx<bool>& GetCollectionBadge(CollectionTab tab);
/// Tells now and whenever an entry of the tab may have been found or claimed; what it says has no meaning.
Observable<bool> GetCollectionChanges(CollectionTab tab);

bool CanClaimAny(const std::vector<CollectionGroup>& groups);
/// Everything that is ready in these groups of one tab: grants the sum and saves once.
Rewards ClaimAllTab(CollectionTab tab, const std::vector<CollectionGroup>& groups);
