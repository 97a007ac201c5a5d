#pragma once
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "game/data/Enums.h"

/// What the cloud keeps of a player.
struct CloudData {
  OrderedMap<std::string, std::string> dicModel;
  OrderedMap<std::string, int64_t> dicCurrency;
};

/// What a player does with his account, wherever the button for it stands. Each task tells him what went wrong, and
/// ends with either save as it was before or whole in the other's place.
namespace AccountFlow {

/// When the cloud keeps a save already, he chooses between that and the one here.
Task<> SignIn();
/// The same, on the popup of the rankings: his scores go along.
Task<> SignInFromRanking();
/// The progress here goes with him: it was saved before, or he has agreed to lose it.
Task<> SignOut();
/// In the menu, when the start has signed him in: what was played here while he was signed out goes up, or he chooses
/// between that and what another computer has saved.
Task<> FinishStart();

/// Throws when it can't be had; empty when there is none.
Task<CloudData> Download();
/// In place of everything here; the game begins anew with it. Throws and changes nothing when it can't be read.
void TakeOver(const CloudData& cloud);
/// Negative when the cloud hasn't taken it.
Task<ServerAPIResponseStatus> Upload();
/// The save here belongs to the account from now on, and the next start signs in by itself.
void Remember();
/// Otherwise somebody plays here who has no account, or another one.
bool IsSaveOfAccount();
/// What is here goes, and nothing is saved until the game is reloaded. The next start signs in.
void ClearPlayerData();

/// A notice, in the menu.
Task<> Tell(std::string key);
/// When the backend has ended his sign-in, because he is signed in elsewhere, he can sign in again.
void TellOfFailure(ServerAPIResponseStatus status = {});
void TellOfFailure(const std::exception& error);

}  // namespace AccountFlow
