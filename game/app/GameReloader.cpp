/*
 * Passes the scene named in loadScene on to ReloadGame.
 */
#include "game/app/GameReloader.h"

#include "engine/core/Loop.h"

COMPONENT(GameReloader);

void GameReloader::Reload() { ReloadGame(loadScene); }
