/*
 * Compares what a screen shows after a change with what it shows when it is built anew, so that a
 * display which forgets to follow a change is found. ExpectFollows does this for one deed: make
 * it, note what is seen, show the screen again, note it once more and report both differences. The
 * tests run it over the battle's display, its two offer windows and the cards of the infinite
 * mode. The deeds of a test share one battle and build on each other, so their order counts.
 */
#include "engine/core/Loop.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/AbilityController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/flow/MercenaryController.h"
#include "game/battle/offers/PopupBuffCombat.h"
#include "game/battle/offers/PopupBuyBattleSkill.h"
#include "game/battle/units/CombatBuffController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/meta/BuffController.h"
#include "game/meta/SkillController.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/TimeModel.h"
#include "tests/game/battle/TestBattle.h"
#include "tests/game/ui/SeenScreen.h"

namespace {

constexpr int haste = 102, soup = 201, stove = 203;  // rows of the shop
constexpr int stage = 101010;                        // a weak castle may call for help there

void Take(int row) {
  CombatBuffController::instance->GetCacheCombatBuff(row).AddQuantity();
  CombatBuffController::instance->Buff(GetRow<BuffShopConfig>(row)).Detach();
}
void BuySkill() { SkillController::BuyBattleSkill("battle_skill_sword_01", "", ""); }
void SetGems(int amount) { GetPlayerModel<CurrencyModel>().gemRx = amount; }

struct Deed {
  const char* name;
  std::function<void()> make;
};

class OpenBattle : public testing::Test {
 protected:
  OpenBattle() {
    StageController::SetLocation(PartType::mode_story, stage);
    SetGems(10'000);
  }
  /// What stands there after the deed is what stands there when it is shown anew.
  void ExpectFollows(const Deed& deed, const std::function<void()>& showAnew) {
    SCOPED_TRACE(deed.name);
    deed.make();
    // Both looks are taken 1.5 seconds after the last change, so movements that are still under
    // way don't count as differences.
    battle.RunSeconds(1.5);
    const auto stayed = Seen();
    showAnew();
    battle.RunSeconds(1.5);
    const auto anew = Seen();
    EXPECT_EQ(Difference(stayed, anew), "") << "is still there";
    EXPECT_EQ(Difference(anew, stayed), "") << "is missing";
  }

  TestBattle battle;
  // Declared after battle and so destroyed before it.
  Subscriptions pause;  // food doesn't grow meanwhile
};

}  // namespace

TEST_F(OpenBattle, ItsDisplayFollowsWhatChanges) {
  BuffController::BuyBooster(haste, 0);
  battle.Enter(stage);
  battle.world.Play("tap btnStar");
  auto& game = battle.game();
  // The second stove makes the first one grow, and the unit can be hired because the weak castle
  // before it earned the call. Moving a row changes what the later ones test.
  const Deed deeds[] = {
      {"a buff", [] { Take(soup); }},
      {"a second one", [] { Take(stove); }},
      {"it grows", [] { Take(stove); }},
      {"it ends", [] { CombatBuffController::instance->TryRemoveCombatBuff(stove); }},
      {"the last one ends", [] { CombatBuffController::instance->TryRemoveCombatBuff(soup); }},
      {"uses of a skill", BuySkill},
      {"a larger pot",
       [&] {
         // The food pays for the larger pot.
         game.GetStatTowerAlly().AddFood(1000);
         AbilityController::instance->UpgradeCapacity();
       }},
      {"a weak castle", [&] { battle.HitTower(TeamType::team, 0.6); }},
      {"a hired unit", [] { MercenaryController::instance->SpawnMercenary(); }},
      {"another language", SpeakAnotherLanguage},
  };
  game.Pause(pause);
  for (const Deed& deed : deeds) ExpectFollows(deed, [] { GameController::OnEventStageLoaded.Raise(); });
}

TEST_F(OpenBattle, ItsOffersFollowWhatChanges) {
  battle.Enter(stage);
  battle.game().Pause(pause);
  // The gems are taken away and given back before anything is bought. The new day comes after the
  // purchases, 24 * 60 = 1440 minutes later.
  const Deed deeds[] = {
      {"no gems", [] { SetGems(0); }},
      {"many gems", [] { SetGems(10'000); }},
      {"uses of a skill", BuySkill},
      {"the last ones at that price", BuySkill},
      {"a new day", [] { GetPlayerModel<TimeModel>().cheatMinuteRx += 24 * 60; }},
      {"a buff", [] { Take(soup); }},
      {"another language", SpeakAnotherLanguage},
  };
  for (auto open : {PopupBuyBattleSkill::Open, PopupBuffCombat::Open})
    for (const Deed& deed : deeds) {
      open();
      battle.RunSeconds(1);
      ExpectFollows(deed, [&] {
        PopupManager::instance->CloseAllPopup();
        battle.RunSeconds(0.5);
        open();
      });
      PopupManager::instance->CloseAllPopup();
      battle.RunSeconds(0.5);
    }
}

// Whoever leaves the window meanwhile comes back to a pause, in which he can choose another language.
TEST_F(OpenBattle, ItsCardsFollowTheLanguage) {
  // A test that wants to deal with the card page itself clears the picks first.
  battle.picks.Clear();
  GameController::InitGameMode(101001, PartType::mode_infinite);
  LoadScene("6-infinity-mode");
  ASSERT_TRUE(battle.world.Play("until PopupCardSelection 20"));
  battle.RunSeconds(1);
  // An empty change tells the subscribers about the page again without altering it, so the cards
  // are shown anew.
  ExpectFollows({"another language", SpeakAnotherLanguage},
                [] { InfinityCardController::instance->cardsPageRx.Change([](auto&) {}); });
}
