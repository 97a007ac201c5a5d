/*
 * Plays whole runs of the infinite, endless, event and tutorial battles, from their start to the
 * window with the result. Simulation or TestBattle brings the player into a run, ClearWave ends
 * its waves quickly, HitTower decides it, and scripts tap what a player would tap. The tests then
 * look at the open windows, the player's models and sometimes the saved file. Most of what happens
 * needs battle or frame time, so a check often waits with RunUntil. Controllers are reached
 * through their instances, which exist once the battle is loaded.
 */
#include "engine/app/Script.h"
#include "engine/base/Files.h"
#include "engine/core/Loop.h"
#include "game/app/GameReloader.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/Ally.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/DeckGameController.h"
#include "game/battle/flow/EndlessGameController.h"
#include "game/battle/flow/EndlessModeWaveController.h"
#include "game/battle/flow/Enemy.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/flow/MonsterController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/result/PopupCompleteEventMode.h"
#include "game/battle/result/PopupCompleteInfiniteMode.h"
#include "game/battle/result/PopupLoseStageEndlessMode.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ContentsOpenTimeConfig.h"
#include "game/data/GeneralConfig.h"
#include "game/data/GuideEnums.h"
#include "game/meta/ItemController.h"
#include "game/meta/StageController.h"
#include "game/meta/TutorialController.h"
#include "game/services/ServerAPIController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/GameModeEndlessModel.h"
#include "game/state/GameModeModel.h"
#include "game/state/MissionModel.h"
#include "tests/game/PostedScores.h"
#include "tests/game/battle/TestBattle.h"
#include "tools/sim/Simulation.h"

namespace {

InfinityCardController& Cards() { return *InfinityCardController::instance; }

template <class T>
bool IsOpen() {
  return static_cast<bool>(PopupManager::instance->GetPopup<T>());
}

/// Ends the wave that runs: whoever comes falls at once.
void ClearWave(TestBattle& battle) {
  // Remembered first, because the wave is over when this number has grown.
  const int wave = WaveController::instance->waveClear();
  EXPECT_TRUE(battle.RunUntil(
      [&] {
        // The condition acts as well as asks: monsters come bit by bit, so their health is taken
        // at every check, not once. If the number hasn't grown within the limit of 200, the test
        // fails.
        for (Enemy* enemy : MonsterController::instance->GetMonsters()) enemy->stat.SetHP(0);
        return WaveController::instance->waveClear() > wave;
      },
      200));
}

/// Something that the card raises.
double WorthOf(const ModeInfinityConfigItem& card) {
  // Comparing this number before and after a pick tells whether the card did something. It means
  // something else for each kind of card, so only values for the same card can be compared.
  auto& allies = *AllyController::instance;
  const auto* item = GetConfig<ItemConfig>().GetConfig(card.infinity_card_item_ref);
  switch (card.infinity_card_type) {
    case InfinityCardType::add_install_unit:
      return static_cast<double>(allies.GetAllies(true, CharacterType::non_ally).size());
    case InfinityCardType::upgrade_install_unit:
      return allies.GetAlly(item->index_name)->stat.atk_power.GetFinalValue();
    case InfinityCardType::add_unit: {
      std::vector<int> deck = DeckGameController::instance->GetDeckValue(0);
      return static_cast<double>(std::count(deck.begin(), deck.end(), item->index_num));
    }
    case InfinityCardType::battle_skill: {
      auto& skills = *AbilityController::instance;
      const auto* skill = skills.GetSkill(card.infinity_card_skill_ref);
      // A card may raise the capacity or the uses, so both are added. A skill that isn't there yet
      // counts 0.
      return skills.lvCapacityRx.Get() + (skill ? skill->useCountRx.Get() : 0);
    }
    case InfinityCardType::reward:
      return static_cast<double>(ItemController::GetAmount(item->index_name));
    default:
      return allies.GetUnitMaxLimit();
  }
}

/// Reports what the tutorial waits for, as the battle and its dialogue would.
void GoOn() {
  auto step = TutorialController::TryGetCurrentStep();
  // A script step may wait for a click or for a highlight, so both are reported. Another step is
  // set to its final value at once.
  if (step->IsCurrentStepAreScript())
    for (auto answer : {ScriptActionType::click, ScriptActionType::highlight})
      TutorialController::UpdateTutorialProgress(answer, 1);
  else
    TutorialController::SetTutorialProgress(step->main.type, step->main.completeValue);
}

// The ASSERTs leave only this function: a test that calls it goes on after a failure.
void EnterTutorial(TestBattle& battle) {
  battle.RunSeconds(0.1);
  battle.player.KnowsNoTutorial();
  ASSERT_TRUE(TutorialController::TrySetupTutorial(TutorialOpenContentType::first_battle));
  ASSERT_TRUE(TutorialController::TryAutoUpdateTutorialProgress());
  battle.RunUntilLoaded();
}

}  // namespace

TEST(InfiniteMode, CardsStandBetweenTheWaves) {
  TestBattle battle;
  battle.picks.Clear();
  Simulation({.mode = PartType::mode_infinite});
  // The second of waiting before the tap is needed: cards that have just appeared don't take one
  // yet, see WhoStillTapsOnHisUnitsChoosesNoCard.
  const char* pick = "until PopupCardSelection\nwait 1\ntap PopupCardSelection/btnCards[0]\nwait 1";
  battle.world.Play(pick);
  const auto& settings = GetConfig<GeneralConfig>();
  while (Cards().isHaveCardToPick()) battle.world.Play(pick);
  EXPECT_FALSE(DeckGameController::instance->GetDeckValue(0)[0] == 0);
  EXPECT_TRUE(battle.RunUntil([&] { return !battle.game().isGamePausedRx().Get(); }));
  EXPECT_EQ(AllyController::instance->GetUnitMaxLimit(), settings.mode_infinity_setting_start_unit_limit());

  // Each cleared wave pauses the battle for one page. The first clear leads to wave 2, the second
  // to wave 3.
  for (int wave : {2, 3}) {
    ClearWave(battle);
    EXPECT_TRUE(battle.game().isGamePausedRx().Get());
    battle.world.Play(pick);
    EXPECT_TRUE(battle.RunUntil([&] { return !battle.game().isGamePausedRx().Get(); }));
    EXPECT_EQ(InfiniteModeGameController::GetWaveReached(), wave);
  }

  // ExitGameMode first, WinStage second: this is how the tests leave a run and still get its
  // result. The mission for cleared stages stays at 0, yet the best wave is kept.
  GameController::ExitGameMode();
  battle.game().WinStage();
  EXPECT_TRUE(battle.RunUntil(IsOpen<PopupCompleteInfiniteMode>));
  EXPECT_EQ(GetPlayerModel<MissionModel>().GetItem("daily_stage_clear").GetProgress(), 0) << "to leave is no win";
  EXPECT_EQ(GetPlayerModel<GameModeInfinityModel>().infiniteModeHighestClearRx.Get(), 3);
}

TEST(InfiniteMode, EveryRunCountsOnTheBoard) {
  TestBattle battle;
  // Takes the server's place before the run begins and keeps the posted scores.
  const auto& server = Replace<PostedScores, ServerAPIController>();
  // A best of 50 that this run doesn't reach. Its score is posted all the same, and just once.
  GetPlayerModel<GameModeInfinityModel>().infiniteModeHighestClearRx = 50;
  Simulation({.mode = PartType::mode_infinite});
  battle.RunUntilLoaded();
  ClearWave(battle);
  const int reached = InfiniteModeGameController::GetWaveReached();
  GameController::ExitGameMode();
  battle.game().WinStage();
  EXPECT_TRUE(battle.RunUntil(IsOpen<PopupCompleteInfiniteMode>));
  EXPECT_EQ(server.scores, std::vector<int64_t>{reached}) << "the board begins anew every week";
}

TEST(InfiniteMode, TheResultTellsTheFloorWhereverTheRunBegan) {
  TestBattle battle;
  Simulation({.mode = PartType::mode_infinite});
  // Set before the battle has loaded. One cleared wave then leads from 40 to floor 41.
  InfiniteModeGameController::waveStartRx = 40;
  battle.RunUntilLoaded();
  ClearWave(battle);
  GameController::ExitGameMode();
  battle.game().WinStage();
  battle.world.Play("until PopupCompleteInfiniteMode 10\nwait 1\nexpect txtFloor Floor 41");
}

TEST(InfiniteMode, WhoStillTapsOnHisUnitsChoosesNoCard) {
  TestBattle battle;
  battle.picks.Clear();
  Simulation({.mode = PartType::mode_infinite});
  battle.world.Play("until btnCards");
  const auto page = Cards().cardsPageRx.Get();
  // Tapped 0.4 seconds after they appear, the cards stay. The same spot works after 1.6 seconds,
  // which proves that the first tap did lie on a card.
  battle.world.Play("wait 0.4\ntap 0 -440\nwait 1.2");
  EXPECT_EQ(Cards().cardsPageRx.Get(), page);
  battle.world.Play("tap 0 -440\nwait 1.2");
  EXPECT_NE(Cards().cardsPageRx.Get(), page);
}

TEST(InfiniteMode, EveryCardKeepsItsWord) {
  TestBattle battle;
  battle.picks.Clear();
  Simulation({.mode = PartType::mode_infinite});
  battle.world.Play("until PopupCardSelection\nwait 0.5");
  AllyController::instance->LoadAlly();
  battle.game().GetStatTowerAlly().SetFood(1000);
  // The rows share one battle, and what a card installs isn't cleared away between them. The unit
  // that an upgrade raises must stand before its row is measured, because WorthOf reads its power.
  for (const auto& card : GetConfig<ModeInfinityConfig>()) {
    // A fresh deck for each row, so that a card for a unit finds a place. The cast holds only in
    // the infinite mode.
    static_cast<InfiniteModeDeckController&>(*DeckGameController::instance).LoadDeck();
    const double before = WorthOf(card), food = battle.game().GetStatTowerAlly().food_capacity();
    // One more than the picks that follow, so a page is left after them. The other tests that call
    // PickCard set it in the same way.
    Cards().remainingPage = 2;
    Cards().PickCard(card);
    EXPECT_GT(WorthOf(card), before) << card.index_name;
    EXPECT_EQ(battle.game().GetStatTowerAlly().food_capacity(), food) << card.index_name;
  }
}

TEST(InfiniteMode, ACardForACastleSkillCanBeUsedWhenItsLimitIsReached) {
  TestBattle battle;
  battle.picks.Clear();
  Simulation({.mode = PartType::mode_infinite});
  battle.world.Play("until PopupCardSelection\nwait 0.5");
  const auto& card = *GetConfig<ModeInfinityConfig>().GetConfig("card_skill_sword");
  auto& skills = *AbilityController::instance;
  auto canUse = [&] {
    // Without the cooldown, the number of uses decides.
    skills.GetSkill(card.infinity_card_skill_ref)->cooldown.End();
    return skills.CanUseSkill(card.infinity_card_skill_ref);
  };
  // The uses are spent first, so the one that follows the card can come only from the card. After
  // it the limit holds again.
  skills.AddOrUpdateAbility(card.infinity_card_skill_ref, 10);
  while (canUse()) skills.UsePower(TeamType::team, card.infinity_card_skill_ref);
  Cards().remainingPage = 2;
  Cards().PickCard(card);
  ASSERT_TRUE(canUse());
  skills.UsePower(TeamType::team, card.infinity_card_skill_ref);
  EXPECT_FALSE(canUse());
}

TEST(InfiniteMode, TheArcherStaysOnTopOfHisTower) {
  TestBattle battle;
  battle.picks.Clear();
  Simulation({.mode = PartType::mode_infinite});
  battle.world.Play("until PopupCardSelection\nwait 0.5");
  Cards().remainingPage = 2;
  Cards().PickCard(*GetConfig<ModeInfinityConfig>().GetConfig("card_install_archer"));
  battle.RunSeconds(1);
  const Ally& archer = *AllyController::instance->GetAllies(true, CharacterType::non_ally).at(0);
  // The first child of the pool gives the ground. The archer has to stand 1.2 above it, give or
  // take 0.1.
  const float ground = Cards().pool->object().Children().at(0)->WorldPosition().y;
  EXPECT_NEAR(archer.skeleton->object().WorldPosition().y, ground + 1.2f, 0.1f);
}

TEST(InfiniteMode, ACardThatRaisesTheArcherLeavesHimWhatWasBought) {
  TestBattle battle;
  battle.picks.Clear();
  Simulation({.mode = PartType::mode_infinite});
  battle.world.Play("until PopupCardSelection\nwait 0.5");
  Cards().remainingPage = 3;
  Cards().PickCard(*GetConfig<ModeInfinityConfig>().GetConfig("card_install_archer"));
  // This reference lives on across the second card, so the upgrade has to raise the same unit and
  // not put a new one in its place.
  UnitStatBase& archer = AllyController::instance->GetAllies(true, CharacterType::non_ally).at(0)->stat;
  constexpr int soup = 201;  // strengthens everybody's blows
  CombatBuffController::instance->GetCacheCombatBuff(soup).AddQuantity();
  CombatBuffController::instance->Buff(GetRow<BuffShopConfig>(soup)).Detach();
  const double gain = archer.atk_power.GetBuffStat(), before = archer.atk_power.GetBaseStat();
  ASSERT_GT(gain, 0);
  archer.TakeDamage(500);
  Cards().PickCard(*GetConfig<ModeInfinityConfig>().GetConfig("card_upgrade_install_archer"));
  EXPECT_GT(archer.atk_power.GetBaseStat(), before);
  // The bought part isn't only kept: it grows along with the raised base.
  EXPECT_GT(archer.atk_power.GetBuffStat(), gain);
  EXPECT_EQ(archer.hp(), archer.hpMax());
  EXPECT_EQ(archer.shieldDetail.shield(), archer.defense_shield.GetFinalValue());
}

TEST(InfiniteMode, APageOffersWhatTheRunCanUse) {
  TestBattle battle;
  battle.picks.Clear();
  Simulation({.mode = PartType::mode_infinite});
  battle.world.Play("until PopupCardSelection\nwait 0.5");
  const auto& table = GetConfig<ModeInfinityConfig>();
  const auto& upgrade = *table.GetConfig("card_upgrade_install_archer");
  const auto& archer = *table.GetConfig("card_install_archer");
  EXPECT_FALSE(Cards().IsPassCondition(upgrade));
  Cards().remainingPage = 3;
  Cards().PickCard(archer);
  EXPECT_TRUE(Cards().IsPassCondition(upgrade));
  EXPECT_FALSE(Cards().IsPassCondition(archer)) << "there is one place for it";

  battle.game().GetStatTowerAlly().SetFood(1000);  // a larger pot is offered to those who can pay for it
  std::map<InfinityCardType, int> seen;
  // Pages are mixed by chance. 200 of them have to show all six kinds of card, and each page must
  // hold three different ones.
  for (int i = 0; i < 200; ++i) {
    InfinityCardController::Page page = Cards().MixedPage();
    EXPECT_EQ(page.size(), 3u);
    EXPECT_EQ(std::set(page.begin(), page.end()).size(), 3u);
    for (const auto* card : page) {
      EXPECT_TRUE(Cards().IsPassCondition(*card)) << card->index_name;
      ++seen[card->infinity_card_type];
    }
  }
  EXPECT_EQ(seen.size(), 6u);

  const auto& cannon = *table.GetConfig("card_install_cannon");
  Cards().PickCard(cannon);
  // Both fall, yet their upgrades fare differently: the archer's is gone from the pages, the
  // cannon's still comes.
  for (const auto* fallen : {&archer, &cannon})
    AllyController::instance->GetAlly(fallen->infinity_card_item_ref)->stat.SetHP(0);
  // Brings the limit to its highest, so cards for more beds must disappear.
  AllyController::instance->AddUnitMaxLimit(1000);
  int forTheNextCannon = 0;
  for (int i = 0; i < 200; ++i)
    for (const auto* card : Cards().MixedPage()) {
      EXPECT_NE(card, &upgrade) << "he has fallen";
      EXPECT_NE(card->infinity_card_type, InfinityCardType::unit_limit) << "there are no more beds";
      forTheNextCannon += card->index_name == "card_upgrade_install_cannon";
    }
  EXPECT_GT(forTheNextCannon, 0);
}

TEST(EndlessMode, AClearedWaveBringsPointsAndTheNextOne) {
  TestBattle battle;
  // Has to be set before the battle is entered: the count then starts at 1 + 3 = 4.
  EndlessModeWaveController::waveAdd = 3;
  battle.Enter(101002, PartType::mode_endless);
  EXPECT_EQ(WaveController::instance->waveClear(), 4);
  auto points = [] { return GetPlayerModel<CurrencyModel>().Get(CurrencyType::endless_wave_point); };
  const int64_t before = points();
  ClearWave(battle);
  ClearWave(battle);
  const int earned = static_cast<EndlessGameController&>(battle.game()).wavePointRx.Get();
  EXPECT_GT(earned, 0);
  EXPECT_EQ(points() - before, earned);
  // Unlike in the infinite mode, no page of cards halts the battle between waves.
  EXPECT_FALSE(battle.game().isGamePausedRx().Get());

  battle.HitTower(TeamType::team);
  EXPECT_TRUE(battle.RunUntil(IsOpen<PopupLoseStageEndlessMode>));
  // Reads the file as well as the model in memory, so a record that is only remembered and not
  // saved is found. The highest wave is 6: the 4 from the start and two clears.
  GameModeEndlessModel saved;
  saved.name = "GameModeEndlessModel";
  PlayerModelFile_binary().ReadModel(*Files::Read(battle.player.File("GameModeEndlessModel.bin")), saved);
  for (GameModeEndlessModel* model : {&saved, &GetPlayerModel<GameModeEndlessModel>()}) {
    auto& progress = model->GetWaveProgression(ElementalType::fire);
    EXPECT_EQ(progress.highestWaveRx.Get(), 6);
    EXPECT_EQ(progress.highestPointRx.Get(), earned);
  }

  // Changes the shared row to close the mode on the day of the test. The restart then shows a
  // banner and leaves the lost battle as it is, until the row opens the mode again.
  auto& times = const_cast<ContentsOpenTimeConfigItem&>(*GetConfig<ContentsOpenTimeConfig>().GetConfig("part_endless"));
  times.start_day_str = times.end_day_str = "Tuesday";  // it is Monday
  times.time_type = TimeType::day_in_week;
  battle.world.Play("wait 1\ntap btnRestart\nuntil ItemBanner");
  EXPECT_EQ(WaveController::instance->waveClear(), 6) << "no battle begins";
  times.time_type = TimeType::all_time;
  battle.world.Play("tap btnRestart\nwait 3");
  EXPECT_FALSE(IsOpen<PopupLoseStageEndlessMode>());
  EXPECT_EQ(WaveController::instance->waveClear(), 6) << "goes on with the wave that was lost";
}

TEST(EndlessMode, ARecordOutlivesASecondDefeat) {
  TestBattle battle;
  GetPlayerModel<CurrencyModel>().Set(CurrencyType::gem, 1000);
  battle.Enter(101002, PartType::mode_endless);
  // Held across the revival, so the battle must go on in the same controller. The two record flags
  // live in it.
  const auto& run = static_cast<EndlessGameController&>(battle.game());
  ClearWave(battle);
  for (const char* goOn : {"wait 1\ntap PopupLoseStageEndlessMode/btnItem[1]\nwait 3", ""}) {
    battle.HitTower(TeamType::team);
    EXPECT_TRUE(battle.RunUntil(IsOpen<PopupLoseStageEndlessMode>));
    EXPECT_TRUE(run.isNewRecordWave && run.isNewRecordScore);
    battle.world.Play(goOn);
  }
}

TEST(Events, AWonStageOpensTheNextOne) {
  TestBattle battle;
  for (PartType mode : {PartType::event_normal, PartType::event_frozen}) {
    const int first = StageController::GetFirstLocation(mode);
    battle.Enter(first, mode);
    battle.HitTower(TeamType::enemy);
    EXPECT_EQ(StageController::GetLocationValue(mode), *StageController::TryGetNextStage(mode, first));
    EXPECT_TRUE(battle.RunUntil([&] {
      return mode == PartType::event_normal ? IsOpen<PopupCompleteEventNormalMode>()
                                            : IsOpen<PopupCompleteEventFrozenMode>();
    }));
    battle.GoToMenu();
  }
}

TEST(Events, TheNextStageFollowsByItselfAlsoWhenItHasAllStars) {
  TestBattle battle;
  const int first = StageController::GetFirstLocation(PartType::event_normal);
  const int next = *StageController::TryGetNextStage(PartType::event_normal, first);
  for (int star = 0; star < 3; ++star)
    AddOnce(*StageController::GetStageAchievementObject(PartType::event_normal, next), star);
  battle.Enter(first, PartType::event_normal);
  // This lets the next stage follow by itself: the location changes within 7 seconds without a
  // tap.
  battle.game().isBreakthroughRx = true;
  battle.HitTower(TeamType::enemy);
  battle.world.Play("until PopupCompleteEventNormalMode 60\nwait 1");
  EXPECT_TRUE(FindShown("btnNextStage").empty()) << "but it isn't offered";
  EXPECT_TRUE(battle.RunUntil([&] { return GameController::location() == next; }, 7));
}

TEST(Runs, WhoLeavesOneBeforeItBeginsHasLeftIt) {
  for (PartType mode : {PartType::mode_infinite, PartType::mode_endless}) {
    TestBattle battle;
    Simulation({.mode = mode});
    // Leaves early: a second after the menu is gone, the back key opens the pause.
    battle.RunUntil([] { return CurrentScene() != "4-menu"; });
    battle.world.Play("wait 1\nkey back\nuntil PopupPause\nwait 0.5\ntap PopupPause/btnBackToHome\nwait 15");
    EXPECT_TRUE(battle.game().IsOver());
    EXPECT_EQ(PopupManager::instance->countListPopupOpen(), 1) << "its result";
    EXPECT_TRUE(MonsterController::instance->monsters.empty());
  }
}

TEST(Runs, WhoClosesTheWindowInOneKeepsWhatHeReached) {
  TestBattle battle;
  battle.Enter(101002, PartType::mode_endless);
  ClearWave(battle);
  // The game hears that it ends and then starts anew, so the record has to come from what was
  // saved by then. One clear leads to wave 2.
  World::TellQuit();
  GameReloader::instance->Reload();
  battle.RunUntil([] { return CurrentScene() == "4-menu"; });
  EXPECT_EQ(GetPlayerModel<GameModeEndlessModel>().GetWaveProgression(ElementalType::fire).highestWaveRx.Get(), 2);
}

TEST(TutorialBattle, HandsOutOneUnitAtATimeAndIsTriedUntilTheTutorialIsOver) {
  TestBattle battle;
  EnterTutorial(battle);
  EXPECT_TRUE(TutorialController::IsHolding());

  auto& allies = *AllyController::instance;
  const auto& hero = GetRow<ItemConfig>(DeckGameController::instance->GetDeckItemValue(0, 0));
  ASSERT_TRUE(allies.CanSpawnAlly(&hero));
  // Without a cooldown, so the refusal that follows comes from the unit that still stands. Once he
  // has fallen, the next may come after about a second.
  allies.SpawnAlly({.item_index = hero.index_name, .applyCooldown = false});
  EXPECT_FALSE(allies.CanSpawnAlly(&hero));
  allies.GetAlly(hero.index_name)->stat.SetHP(0);
  battle.RunSeconds(1.1);
  EXPECT_TRUE(allies.CanSpawnAlly(&hero));

  battle.HitTower(TeamType::team);
  EXPECT_TRUE(battle.game().IsOver());
  // The lost battle starts again by itself, without a tap.
  EXPECT_TRUE(battle.RunUntil([&] { return !battle.game().IsOver(); }));

  while (TutorialController::InTutorial()) {
    // The scene must not change before the last step; the menu comes after it.
    EXPECT_FALSE(IsSceneLoadPending());
    GoOn();
  }
  EXPECT_TRUE(battle.RunUntil([] { return CurrentScene() == "4-menu"; }));
}

TEST(TutorialBattle, IsOverWhenItIsWonTooSoon) {
  TestBattle battle;
  EnterTutorial(battle);
  // Won before the steps were gone through: the tutorial counts as complete all the same, and the
  // player lands in the menu.
  battle.HitTower(TeamType::enemy);
  EXPECT_TRUE(battle.RunUntil([] { return CurrentScene() == "4-menu"; }));
  EXPECT_TRUE(TutorialController::IsTutorialComplete());
}
