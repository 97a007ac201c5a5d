#pragma once
#include "engine/core/Component.h"
#include "game/data/Enums.h"

/// Starts things anew each day, week, month, minute and year: shop limits, entries, missions, offers. Looks once a
/// second; what fell due while the game was closed happens once, at the first look.
class GameloopController : public Component {
 public:
  void OnStart() override;
  void OnQuit() override;

  /// A look, once the time is known.
  static void Run();

  static void ResetDaily();
  static void ResetWeekly();
  static void ResetMonthly();
  static void ResetAnnually();
  static void ResetMinute();

  static void ResetShop(ResetType type);
  static void ResetEntries(ResetType type, PartType part_type);
  static void ResetMission(MissionCategoryType type);
  static void ResetBuffBooster(ResetType type);
  static void ResetBuyBattleSpeedLeft(ResetType resetType);
  static void ResetEndlessModeRank(ResetType resetType);
  /// It remembers how far the player had come when the day began.
  static void ResetInfiniteMode();
};
