#pragma once
#include "engine/core/Action.h"

/// Asks for the player's opinion, which he writes on the game's page in the store. Without such a page nobody is asked.
namespace ReviewManager {

/// Once in his life, when he has seen enough of the game.
bool IsCanShowReviewPopup();
void ShowReviewPopup();
/// Because he has asked for it.
void OpenReviewPopup();
/// After his next answer, whatever it is, and then no more.
inline Action<> onEventCompleteShow;

}  // namespace ReviewManager
