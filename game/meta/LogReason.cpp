/*
 * Gives a game mode the word that the statistics use for it; modes that the table doesn't list are
 * told as "Stage".
 */
#include "game/meta/LogReason.h"

#include "game/data/Match.h"

std::string LogReasonOf(PartType mode) {
  return Match<PartType, const char*>(mode,
                                      {{PartType::mode_infinite, "SuperWave"},
                                       {PartType::event_normal, "NormalEvent"},
                                       {PartType::event_frozen, "FrozenEvent"},
                                       {PartType::mode_endless, "Endless"}},
                                      "Stage");
}
