#pragma once
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/ItemTypeExtensions.h"
#include "game/data/Match.h"
#include "game/meta/RewardController.h"
#include "game/meta/TimeController.h"
#include "game/spare/Rules.h"
#include "game/state/CurrencyModel.h"
#include "game/state/TimeModel.h"
#include "tests/game/state/TestPlayer.h"

/// A new player with the tables that the game ships with, on a Monday at midnight. No screen is open.
class RulesTest : public testing::Test {
 protected:
  RulesTest() {
    player.tables.ReadShipped();
    player.Start();
  }

  static void PassMinutes(int64_t minutes) { GetPlayerModel<TimeModel>().cheatMinuteRx += minutes; }
  static void PassDays(int days) { PassMinutes(days * 24 * 60); }

  static int64_t Held(CurrencyType type) { return GetPlayerModel<CurrencyModel>().Get(type); }
  static void Give(CurrencyType type, int64_t amount) { GetPlayerModel<CurrencyModel>().Set(type, amount); }
  /// More of everything that can be held than anybody needs.
  static void GiveEverything() {
    for (const auto& item : GetConfig<ItemConfig>())
      if (IsOneOf(item.item_type, {ItemType::resource, ItemType::unitpiece, ItemType::share_unitpiece,
                                   ItemType::towercard, ItemType::towerpiece}) &&
          item.index_name != "item_resource_food")
        RewardController::Reward(item.index_name, item.amount_max);
  }

  TestPlayer player;
};
