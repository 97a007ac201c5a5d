#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Observable.h"
#include "game/app/Refusal.h"
#include "game/data/Enums.h"

struct ContentConfigItem;

/// Which features of the game are open to the player, why one isn't, and which of the open ones he has been told about.
namespace ContentController {

/// `undefined` is always open. With `targetValue` a feature that waits for a unit's level is asked about that level;
/// otherwise any unit of the player will do.
bool IsUnlocked(ContentIndex index, int targetValue = -1);
/// Of a part of the story. Parts without a condition of their own are open.
bool IsUnlockedFromPartContentIndex(int part);
Observable<bool> GetObservableUnlocked(ContentIndex index);

/// While it is locked.
Refusal GetLocalizeNotReachCondition(ContentIndex index);
/// False, with a banner that says why, when it is locked.
bool RequireUnlocked(ContentIndex index);

// What the player has been told about: features by their name, sets of treasures by their number. Both save.
bool IsContentHasNotified(ContentIndex index);
void SetContentNotification(ContentIndex index);
void SetContentNotification(const std::string& index);

/// Open, and not yet told about.
std::vector<const ContentConfigItem*> GetNotificationAvailables();
/// How many of those there are, complete sets of treasures included.
Observable<int> GetNotificationAvailableObservable();
/// Tells at once and whenever a feature may have opened; what it says alternates and has no meaning.
Observable<bool> GetObservableNotification();

}  // namespace ContentController
