/*
 * Plays what is offered to the player around a battle: uses of skills, a hired hero, ways to go on
 * after a defeat, buffs for one battle, and boosters. The battle tests enter a stage through
 * TestBattle, bring down a tower where a result is needed, and tap the cards by script. Outcomes
 * are then read from the wallet, the buff controllers, the pause state and the open popups. Gems
 * are set to small known amounts, so that the balance tells which purchases went through.
 */
#include "engine/app/Script.h"
#include "engine/core/Loop.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/flow/TowerBase.h"
#include "game/battle/flow/TowerController.h"
#include "game/battle/offers/PopupBuffCombat.h"
#include "game/battle/result/PopupLoseStage.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/CastleSkillEnums.h"
#include "game/meta/BuffController.h"
#include "game/meta/StageController.h"
#include "game/meta/StatController.h"
#include "game/state/BattleSkillModel.h"
#include "game/state/BuffModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/TimeModel.h"
#include "game/ui/offers/PopupBuffBooster.h"
#include "game/ui/offers/PopupRefresh.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/shop/ContentShop.h"
#include "tests/game/battle/TestBattle.h"

TEST(Offers, UsesOfTheCastlesSkillsAreSoldInBattle) {
  TestBattle battle;
  StageController::SetLocation(PartType::mode_story, 102001);
  // The stored uses are emptied before the battle is entered, so the skill begins with none, as
  // the assert below confirms.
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
  // One tap pays 20 gems for two uses, which gives 25 - 20 = 5 and 4 + 2 = 6. The second tap can't
  // be paid from 5 gems, changes neither number and brings up the shop instead.
  ASSERT_TRUE(battle.world.Play(buy + buy));
  EXPECT_EQ(uses(), 6) << "then for gems, as long as there are some";
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 5);
  ASSERT_TRUE(
      battle.world.Play("until PopupShop\nwait 0.5\ntap btnGotoGem\nwait 0.5\nkey back\nwait 0.5\nkey back\nwait 1"));
  EXPECT_FALSE(battle.game().isGamePausedRx().Get());
  EXPECT_EQ(ContentShop::subtabIndexRx.Get(), static_cast<int>(ShopCategoryType::gem)) << "next time it is open there";
}

TEST(Offers, WhatADefeatSuggestsOpensInTheMenu) {
  TestBattle battle;
  StageController::SetLocation(PartType::mode_story, 102001);
  battle.Enter(102001);
  // The team's own tower falls here, which is the defeat. HitTower with the enemy team is the win.
  battle.HitTower(TeamType::team);
  ASSERT_TRUE(battle.world.Play("until PopupLoseStage\nwait 1\ntap btnTowerUpgradeGo\nwait 3"));
  EXPECT_EQ(MenuController::instance->selectedContentType(), MenuContentType::upgrade_and_deck);
}

TEST(Offers, TheHiredHeroComesAgainForGems) {
  TestBattle battle;
  StageController::SetLocation(PartType::mode_story, 101005);
  auto& wallet = GetPlayerModel<CurrencyModel>();
  wallet.Set(CurrencyType::gem, 40);
  battle.Enter(101005);
  auto& hero = *MercenaryController::instance;
  hero.UpdateProgress(MercenaryConditionType::kill_monster, 20);
  // Each pass meets one advert condition and spawns the hero, which moves him on to his next
  // condition. The loop ends at the first condition that asks for gems.
  while (hero.TryGetMercenaryAttribute()->condition_type != MercenaryConditionType::gem) {
    hero.UpdateProgress(MercenaryConditionType::watch_ad, 1);
    ASSERT_TRUE(hero.CanSpawnMercenary());
    hero.SpawnMercenary();
  }
  ASSERT_FALSE(hero.CanSpawnMercenary());
  ASSERT_TRUE(battle.world.Play(
      "wait 3\ntap btnMecernaryItem\nuntil PopupMercenaryCostReward\nwait 0.5\ntap btnWatch\nwait 1"));
  // The hero took 30 of the 40 gems. He can be spawned now but hasn't been, and that is why
  // leaving after the defeat brings a warning.
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 10);
  EXPECT_TRUE(hero.CanSpawnMercenary());
  battle.HitTower(TeamType::team);
  EXPECT_TRUE(battle.world.Play("until PopupLoseStage\nwait 1\ntap btnHome\nuntil PopupWarningLeaveStage"))
      << "he still waits";
}

TEST(Offers, TheCastleStandsUpAgainAfterADefeat) {
  TestBattle battle;
  battle.Enter(101001);
  battle.HitTower(TeamType::team);
  ASSERT_TRUE(battle.world.Play("until PopupLoseStage\nwait 1\ntap ItemBuffRetry[0]/btnItem\nwait 4"));
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupLoseStage>());
  EXPECT_EQ(CurrentScene(), "5-story-mode");
  EXPECT_FALSE(battle.game().isGamePausedRx().Get());
  const auto& castle = TowerController::instance->towerAlly->stat;
  // The share of health is compared with a tolerance of 0.05, because the battle has already run
  // on for a while after the castle stood up.
  EXPECT_NEAR(castle.hp() / castle.hp_max.GetFinalValue(), 1, 0.05);
}

TEST(Offers, TheWaysToGoOnAreDearerEachTimeAndUsedUpUntilAnotherTry) {
  TestBattle battle;
  auto& wallet = GetPlayerModel<CurrencyModel>();
  battle.Enter(101001);
  // Both helpers return whether the script succeeded, so a round reads as lose() && goOn(card) and
  // doesn't tap a card when the defeat popup never came.
  auto lose = [&] {
    battle.HitTower(TeamType::team);
    return battle.world.Play("until PopupLoseStage\nwait 1");
  };
  auto goOn = [&](int card) { return battle.world.Play(fmt::format("tap ItemBuffRetry[{}]/btnItem\nwait 3", card)); };
  // The second pass comes after a restart and expects the same prices and levels again. The wallet
  // is refilled in each pass, so the balances can be compared directly.
  for (bool isFirstTry : {true, false}) {
    wallet.Set(CurrencyType::gem, 1000);
    int strength = 0;
    // The prices are 30, 60 and 90 gems: 1000 becomes 970, then 910, then 820. The level of buff
    // 302 is 0 after the first purchase and one higher after each further one.
    for (int left : {970, 910, 820}) {
      ASSERT_TRUE(lose() && goOn(1));
      EXPECT_EQ(wallet.Get(CurrencyType::gem), left);
      EXPECT_EQ(CombatBuffController::instance->GetCacheCombatBuff(302).StatLevel(), strength++);
    }
    ASSERT_TRUE(lose() && goOn(0));
    EXPECT_FALSE(CombatBuffController::instance->IsBuffRunning(302)) << "it ended with the defeat";
    ASSERT_TRUE(lose());
    // Three uses of card 1 and one of card 0 have been spent by now, so no card has a button left.
    EXPECT_TRUE(FindShown("ItemBuffRetry/btnItem").empty());
    if (isFirstTry) battle.world.Play("tap btnRestart\nwait 3");
  }
}

// The popup is set up only after it has opened, so callers detach the task and let their script
// wait for the popup. The condition is passed by value and stays alive in the coroutine across the
// wait.
static Task<> OfferToGoOn(ConditionType condition) {
  (co_await PopupManager::instance->OpenPopup<PopupBuffCombat>())->Setup(BuffType::buy_buff, {condition});
}

TEST(Offers, WhoTakesNoWayToGoOnBeginsAnew) {
  TestBattle battle;
  battle.Enter(101001);
  battle.RunSeconds(5);
  // The accepted offer comes first, since retryCount is compared with fixed numbers: it has to be
  // 0 after going on and 1 after the back key.
  for (const char* answer : {"tap ItemBuffRetry[0]/btnItem", "key back"}) {
    OfferToGoOn(ConditionType::stage_defeat).Detach();
    ASSERT_TRUE(battle.world.Play("until PopupBuffCombat\nwait 0.5"));
    EXPECT_EQ(FindShown("ItemBuffRetry").size(), 2u) << "those of the endless mode are others";
    battle.world.Play(fmt::format("{}\nwait 0.5", answer));
    // The answers differ in their first letter, so 't' stands for the tap on the card.
    const bool goesOn = answer[0] == 't';
    EXPECT_EQ(battle.game().retryCount, goesOn ? 0 : 1);
    EXPECT_TRUE(battle.RunUntil([&] { return !battle.game().isGamePausedRx().Get(); }));
  }
}

TEST(Offers, BuffsForOneBattleCostGems) {
  TestBattle battle;
  auto& wallet = GetPlayerModel<CurrencyModel>();
  wallet.Set(CurrencyType::gem, 20);
  StageController::SetLocation(PartType::mode_story, 102001);
  battle.Enter(102001);
  const std::string buy = "tap ItemBuffShop[0]/btnItem\nwait 0.1\n";
  ASSERT_TRUE(battle.world.Play("wait 3\ntap btnShop\nuntil PopupBuffCombat\nwait 0.5\n" + buy));
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 10);
  ASSERT_TRUE(battle.world.Play(buy));
  // The first purchase costs 10 and leaves 10, which is less than the 15 asked for the second. The
  // balance and the buy count of 1 must therefore both stay.
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 10) << "the second one costs 15";
  EXPECT_EQ(CombatBuffController::instance->GetCacheCombatBuff(201).buyCountRx.Get(), 1);
  EXPECT_TRUE(CombatBuffController::instance->IsBuffRunning(201));
  ASSERT_TRUE(battle.world.Play("key back\nwait 1\nexpect txtBuffDuration For this battle"));
  EXPECT_FALSE(battle.game().isGamePausedRx().Get());
  battle.HitTower(TeamType::team);
  ASSERT_TRUE(battle.world.Play("until PopupLoseStage\nwait 1\nkey back\nuntil PopupWarningLeaveStage"))
      << "it would be lost";
}

TEST(Offers, ABuffWithNothingLeftTellsWhatWorks) {
  TestBattle battle;
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, 1000);
  StageController::SetLocation(PartType::mode_story, 102001);
  battle.Enter(102001);
  ASSERT_TRUE(battle.world.Play("wait 3\ntap btnShop\nuntil PopupBuffCombat\nwait 0.5"));
  // Each text is read before its tap: the card promises 30, then 45, then 60 percent. After the
  // third purchase it keeps showing 60, although nothing more can be gained.
  for (const char* gain : {"+30.00%", "+45.00%", "+60.00%"})
    ASSERT_TRUE(battle.world.Play(
        fmt::format("expect ItemBuffShop[0]/txtValue {}\ntap ItemBuffShop[0]/btnItem\nwait 0.1", gain)));
  EXPECT_TRUE(battle.world.Play("expect ItemBuffShop[0]/txtValue +60.00%"));
}

TEST(Offers, NothingIsSoldForABattleThatIsWon) {
  TestBattle battle;
  StageController::SetLocation(PartType::mode_story, 102001);
  battle.Enter(102001);
  PopupBuffCombat::Open();  // comes when the battle is over
  battle.HitTower(TeamType::enemy);
  battle.RunSeconds(0.5);
  EXPECT_TRUE(PopupManager::instance->GetPopup<PopupBuffCombat>());
  // No frame runs between this call and the next check, so the popup has to be closed at once and
  // not when the new stage has loaded.
  battle.game().LoadNextStage().Detach();
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupBuffCombat>()) << "its cards look at buffs that are gone";
  battle.RunUntilLoaded();
  // Now the tower falls before the popup is asked for, the reverse of the order above, and nothing
  // may open.
  battle.HitTower(TeamType::enemy);
  PopupBuffCombat::Open();
  battle.RunSeconds(0.5);
  EXPECT_FALSE(PopupManager::instance->GetPopup<PopupBuffCombat>());
}

TEST(Offers, BoostersRunAndBeginAnewForGems) {
  TestBattle battle;
  auto& wallet = GetPlayerModel<CurrencyModel>();
  wallet.Set(CurrencyType::gem, 20);
  auto& booster = GetPlayerModel<BuffModel>().GetBuff(101);
  PopupBuffBooster::Open();
  ASSERT_TRUE(battle.world.Play(
      "until PopupBuffBooster\nwait 0.5\nexpect ItemBuffBooster[0]/localizedDurationAdd For 30\u00a0min"));
  // The refresh icon tells the two kinds of card apart: card 0 has it from the beginning, card 3
  // only once its booster has been started.
  auto stays = [](int card) { return !FindShown(fmt::format("ItemBuffBooster[{}]/imgIconRefresh", card)).empty(); };
  EXPECT_TRUE(stays(0) && !stays(3));
  battle.world.Play("tap ItemBuffBooster[3]/btnItem\nwait 0.1");
  EXPECT_TRUE(stays(3)) << "while it runs";
  for (const char* gain : {"+15.00%", "+15.00%", "+16.00%"}) {  // what the first one brings, then what works
    EXPECT_TRUE(battle.world.Play(
        fmt::format("expect ItemBuffBooster[0]/txtValue {}\ntap ItemBuffBooster[0]/btnItem\nwait 0.1", gain)));
    if (booster.levelRx.Get() == 1)
      EXPECT_EQ(StatController::GetBoosterBuff({ApplyTargetType::all_ally_unit}).begin()->second, 15);
  }
  // With the three purchases above these make six taps, but only five are counted. Five times 30
  // minutes are 9000 seconds, and the check allows 10 of them to have passed.
  for (int i = 0; i < 3; ++i) battle.world.Play("tap ItemBuffBooster[0]/btnItem\nwait 0.1");
  EXPECT_GT(BuffController::GetBuffTimeLeft(101), 5 * 1800 - 10);
  EXPECT_EQ(booster.purchasedCountRx.Get(), 5);
  // Renewing costs the 20 gems in the wallet and sets the purchase count back to 0. The time
  // already bought keeps running.
  const std::string renew = "tap btnRefresh\nuntil PopupRefresh\nwait 0.5\ntap PopupRefresh/btn\nwait 1";
  ASSERT_TRUE(battle.world.Play(renew));
  EXPECT_EQ(wallet.Get(CurrencyType::gem), 0);
  EXPECT_EQ(booster.purchasedCountRx.Get(), 0);
  EXPECT_FALSE(BuffController::IsExpired(101)) << "what runs stays";
  ASSERT_TRUE(battle.world.Play(renew));
  EXPECT_TRUE(PopupManager::instance->GetPopup<PopupRefresh>()) << "no gems are left";
  // Twelve hours are far more than the two and a half that were bought, so the booster has surely
  // ended.
  GetPlayerModel<TimeModel>().cheatMinuteRx += 12 * 60;
  EXPECT_TRUE(battle.world.Play("wait 1.1\nexpect ItemBuffBooster[0]/txtValue +21.00%"))
      << "it has run out, so the next";
}
