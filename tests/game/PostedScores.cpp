/*
 * Registers the component PostedScores, whose code is all in its header.
 */
#include "tests/game/PostedScores.h"

COMPONENT(PostedScores);
