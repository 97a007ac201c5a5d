#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/meta/StageController.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModelManager.h"
#include "tests/game/battle/TestBattle.h"

TEST(Offers, UsesOfTheCastlesSkillsAreSoldInBattle) {
  TestBattle battle;
  StageController::SetLocation(PartType::mode_story, 102001);
  GetPlayerModel<BattleSkillModel>().GetSkillAttribute("battle_skill_sword_01").useAmountRx_V3 = 0;
  auto& wallet = GetPlayerModel<CurrencyModel>();
  wallet.Set(CurrencyType::gem, 25);
  battle.Enter(102001);
  auto uses = [] { return AbilityController::instance->GetSkill(SkillType::super_range_attack)->useCountRx.Get(); };
  ASSERT_EQ(uses(), 0);

  const std::string buy = "tap ItemPurchaseBattleSkill[0]/btnBuy\nwait 0.1\n";
  ASSERT_TRUE(battle.world.Play("wait 3\ntap btnAbility[1]\nuntil PopupBuyBattleSkill\nwait 0.5"));
  EXPECT_TRUE(battle.game().isGamePausedRx().Get());
  ASSERT_TRUE(battle.world.Play(buy + buy));
  EXPECT_EQ(uses(), 4) << "two for each advert";
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 25);
  ASSERT_TRUE(battle.world.Play(buy + buy));
  EXPECT_EQ(uses(), 6) << "then for gems, as long as there are some";
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 5);
  ASSERT_TRUE(battle.world.Play("key back\nwait 1"));
  EXPECT_FALSE(battle.game().isGamePausedRx().Get());
}

TEST(Offers, TheHiredHeroComesAgainForGems) {
  TestBattle battle;
  StageController::SetLocation(PartType::mode_story, 101005);
  auto& wallet = GetPlayerModel<CurrencyModel>();
  wallet.Set(CurrencyType::gem, 40);
  battle.Enter(101005);
  auto& hero = *MercenaryController::instance;
  hero.UpdateProgress(MercenaryConditionType::kill_monster, 20);
  while (hero.TryGetMercenaryAttribute()->condition_type != MercenaryConditionType::gem) {
    hero.UpdateProgress(MercenaryConditionType::watch_ad, 1);
    ASSERT_TRUE(hero.CanSpawnMercenary());
    hero.SpawnMercenary();
  }
  ASSERT_FALSE(hero.CanSpawnMercenary());
  ASSERT_TRUE(battle.world.Play(
      "wait 3\ntap btnMecernaryItem\nuntil PopupMercenaryCostReward\nwait 0.5\ntap btnWatch\nwait 1"));
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 10);
  EXPECT_TRUE(hero.CanSpawnMercenary());
}
