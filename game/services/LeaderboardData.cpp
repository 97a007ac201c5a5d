/*
 * Finds the endless board that belongs to an element and tells endless boards from the rest.
 */
#include "game/services/LeaderboardData.h"

#include "game/data/Match.h"

LeaderboardType LeaderBoardTypeExt::ToLeaderboardType(ElementalType element) {
  return Match(element,
               {{ElementalType::water, LeaderboardType::endless_mode_water},
                {ElementalType::fire, LeaderboardType::endless_mode_fire},
                {ElementalType::wind, LeaderboardType::endless_mode_wind}},
               LeaderboardType::endless_mode);
}

// Works by exclusion: a type added to the enum counts as endless until it is named here.
bool LeaderBoardTypeExt::IsEndlessMode(LeaderboardType type) {
  return type != LeaderboardType::undefined && type != LeaderboardType::stage_ranking &&
         type != LeaderboardType::infinite_mode;
}
