#pragma once
#include "engine/base/DateTime.h"
#include "game/base/SceneSingleton.h"
#include "game/data/Enums.h"
#include "game/data/ShopEnums.h"

/// The game's clock, which all rules go by, and two things that it drives: adverts for summons come back, and minutes
/// of play are counted.
class TimeController : public SceneSingleton<TimeController> {
 public:
  /// In UTC. Moved by developers only, never by the machine's clock.
  static DateTime UtcNow();
  static DateTime UtcNowNoCheat();
  /// The saves are there, and the backend has put a wrong clock right, or takes too long. Until then nothing is due: a
  /// day would end too early, and what runs out would be over.
  static bool IsTimeKnown();
  /// With these saves. Who has only just started the game hasn't played yet.
  static DateTime LastPlayed();

  /// For limits by minute and hour: each full one since the last time gives a purchase back, up to the limit.
  static void ShopResetBuyLimit(ShopBuyLimitType limitType);
  /// What the player began to wait for, or to use up, while the clock was ahead begins now: nothing takes longer than
  /// its own length.
  static void ShortenWaits();
  /// Adverts for summons come back when their period is over.
  static void CoolDownSummonSeconds();
  static void UpdateMinutePlayTime(int minutes);

  void OnStart() override;
};
