/*
 * Gathers what is reported about a battle once it has ended. LogDataAnalytics fills one PlayEndLog
 * from the PlayEnd it is given, the controller's own state and three text builders, which turn
 * running buffs, running boosters and skill use into compact text. It then waits for the player's
 * place on the stage board and hands the finished log to CloudServicesController. LogDetail stands
 * apart and returns a short text on how far the player has come.
 */
#include "engine/base/Log.h"
#include "game/base/StaticUtilsMath.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/GameController.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/CastleSkillKind.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/StageConfig.h"
#include "game/data/StatEnums.h"
#include "game/meta/LeaderboardController.h"
#include "game/meta/StageController.h"
#include "game/services/CloudServicesController.h"
#include "game/services/ServerAPIController.h"

namespace {

/// -1 when the board doesn't answer, or doesn't know the player.
Task<int> StageRanking() {
  if (!ServerAPIController::IsLoggedIn()) co_return -1;
  try {
    auto board = co_await LeaderboardController::GetLeaderboardFromServer(LeaderboardType::stage_ranking);
    // An empty list or a missing rank_info falls through to -1, and so does a std::exception
    // thrown by the request. The caller can therefore always go on and log the battle, only
    // without a rank.
    if (board && !board->rank_list.empty() && board->rank_info) co_return board->rank_info->rank;
  } catch (const std::exception& error) {
    LogWarning("the player's rank after a battle: {}", error.what());
  }
  co_return -1;
}

/// Which of the bought buffs run, by what is special about them. The endless mode has rows of its own for the same.
std::string GetFormatJsonBuff() {
  OrderedMap<SpecificType, bool> runs;
  auto& buffs = *CombatBuffController::instance;
  // Several rows may carry the same specific, so the flags are joined with |=: one running row is
  // enough for "Y", and a later idle row can't clear it. Only the first attribute of a row is
  // looked at.
  for (const auto* row : GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff))
    for (const auto& specific : row->GetAttribute(0).specifics)
      runs[specific.specific_type] |= buffs.IsBuffRunning(row->index_num);
  auto answer = [&](SpecificType type) { return runs[type] ? "Y" : "N"; };
  return fmt::format(R"([{{"ER":{},"RSC":{}}}])", answer(SpecificType::recover_with_food),
                     answer(SpecificType::reduce_tower_skill_start_cooldown_per));
}

/// What the boosters that run add up to, by whom they reach.
std::string GetFormatJsonBooster() {
  struct Entry {
    const char* name;
    ApplyTargetType target;
    StatType stat;
  };
  using Target = ApplyTargetType;
  constexpr Entry entries[] = {{"AAD", Target::none, StatType::none},  // always 0
                               {"EAD", Target::all_enemy_unit, StatType::stat_skill_atk_dmg_dec_per},
                               {"AAS", Target::all_ally_unit, StatType::stat_buff_atk_spd_inc_per},
                               {"AMS", Target::all_ally_unit, StatType::stat_buff_mov_spd_inc_per},
                               {"SCR", Target::user, StatType::stat_buff_shop_clear_reward_inc_per_01},
                               {"BAD", Target::all_enemy_boss_unit, StatType::stat_buff_atk_dmg_dec_per},
                               {"BHM", Target::all_enemy_boss_unit, StatType::stat_buff_hp_max_dec_per}};
  std::string text;
  for (const Entry& entry : entries) {
    // Starts at 0 for each entry, so one without a running booster is still written. Two running
    // boosters for all_ally_unit with 10 and 5 of stat_buff_atk_spd_inc_per give AAS a sum of 15.
    double sum = 0;
    for (const auto* booster : CombatBuffController::instance->GetBoosterBuffs())
      if (booster->IsBuffRunning() && booster->att->apply_target == entry.target) {
        const auto stats = booster->att->GetStats(booster->lv);
        if (const double* value = stats.Find(entry.stat)) sum += *value;
      }
    text += fmt::format(R"({}"{}":{})", text.empty() ? "" : ",", entry.name, sum);
  }
  return "[{" + text + "}]";
}

/// How often the player used the skills that he pays for.
std::string SkillsText(const OrderedMap<SkillType, int>& used) {
  std::string text;
  for (const CastleSkillKind& kind : castleSkillKinds) {
    // Find leaves the map alone and gives null for a skill that was never used, which is then
    // written as 0.
    const int* count = used.Find(kind.type);
    if (kind.IsSold()) text += fmt::format(R"({}"{}":{})", text.empty() ? "" : ",", kind.logName, count ? *count : 0);
  }
  return "[{" + text + "}]";
}

}  // namespace

std::string GameController::LogDetail() {
  if (partType() == PartType::mode_endless) return {};
  // Both a missing controller and a mode that reports a negative wave end up below 0 here, and
  // then the number of cleared stages is returned instead.
  int waves = instance ? instance->WaveReached() : -1;
  return std::to_string(waves < 0 ? StageController::GetTotalStageCleared(partType(), location()) : waves);
}

Task<> GameController::LogDataAnalytics(PlayEnd playEnd) {
  const int* arrows = dicSkillUsed.Find(SkillType::basic_range_attack);
  PlayEndLog log{
      .mode = partType(),
      .result = playEnd.resultType,
      .location = location(),
      .difficulty = playEnd.modeDifficulty,
      .score = playEnd.achieveScore,
      .capacityLevel = AbilityController::instance->lvCapacityRx.Get(),
      .arrowsUsed = arrows ? *arrows : 0,
      .buffs = GetFormatJsonBuff(),
      .boosters = GetFormatJsonBooster(),
      .skills = SkillsText(dicSkillUsed),
      .goldEarned = playEnd.goldEarned,
      .gemEarned = playEnd.gemEarned,
      .playSeconds = StaticUtils::ToWhole<int>(timeStart),
      .wavesCleared = WaveReached(),
      .u_play_id = playEnd.logId,
      .element = stageCfg().GetElementByMonGroupInEndlessMode(),
      .isFirstPlay = isFirstPlay_,
  };
  // All that comes from the battle was copied into the local log before this wait. Keep it so:
  // members read after it could already belong to another state of the game.
  log.ranking = co_await StageRanking();
  CloudServicesController::LogEventPlayEnd(log);
}
