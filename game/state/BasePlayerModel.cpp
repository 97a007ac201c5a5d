/*
 * Passes a record to the model manager for saving, and checks layout versions before a record is
 * read or written.
 */
#include "game/state/BasePlayerModel.h"

#include "game/state/PlayerModelManager.h"

void BasePlayerModel::Save() { PlayerModelManager::instance->WriteModel(*this); }

void RequireVersion(int version, int newest, const char* message) {
  if (version >= 1 && version <= newest) return;
  InvalidVersion error(fmt::runtime(message), version);
  // With newest 3, version 5 sets this, while 0 or less leaves it false.
  error.fromNewerGame = version > newest;
  throw error;
}
