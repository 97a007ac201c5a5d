/*
 * Registers the singleton for the terms, whose `OpenTerm` ends at once.
 */
#include "game/services/TermAndConditionManager.h"

COMPONENT(TermAndConditionManager);
