/*
 * Checks that the red dots of the menu light up when there is something to do and go out when it
 * is done. The tests change the models or claim through the controllers, then read the states of
 * RedDotController. The fixture puts the player far into the story, where the features are open,
 * and lets the menu run for 60 frames. Two tests load the menu again, since what they prepare has
 * to be taken up by a fresh scene.
 */
#include "engine/app/Script.h"
#include "game/data/BuffShopConfig.h"
#include "game/data/ConfigManager.h"
#include "game/meta/BuffController.h"
#include "game/meta/RandomBoxController.h"
#include "game/meta/StageController.h"
#include "game/meta/UnitController.h"
#include "game/state/BuffModel.h"
#include "game/state/CurrencyModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/menu/RedDotController.h"
#include "tests/game/ui/MenuTest.h"

namespace {

class MenuBadges : public MenuTest {
 protected:
  MenuBadges() {
    StageController::SetLocation(PartType::mode_story, 201001);
    world.RunFrames(60);  // they come one after the other
  }
  static const RedDotController& Dots() { return *RedDotController::instance; }
};

}  // namespace

TEST_F(MenuBadges, SayThatAHeroOrTheCastleCanGrow) {
  auto& purse = GetPlayerModel<CurrencyModel>();
  purse.Set(CurrencyType::gold, 0);
  // Joined with "or", the check fails if even one of the three is lit; the one below, joined with
  // "and", needs all three.
  EXPECT_FALSE(Dots().unitUpgradeState.Get() || Dots().towerUpgradeState.Get() || Dots().upgradeState.Get());
  purse.Set(CurrencyType::gold, 1'000'000);
  EXPECT_TRUE(Dots().unitUpgradeState.Get() && Dots().towerUpgradeState.Get() && Dots().upgradeState.Get());
  // The gold is still there, so it is the place in the story that puts the dots out.
  StageController::SetLocation(PartType::mode_story, StageController::GetFirstLocation(PartType::mode_story));
  EXPECT_FALSE(Dots().unitUpgradeState.Get() || Dots().towerUpgradeState.Get()) << "before the first win";
}

TEST_F(MenuBadges, WhatIsStillClosedDoesntCall) {
  EXPECT_TRUE(Dots().boosterState.Get() && Dots().battleState.Get());
  StageController::SetLocation(PartType::mode_story, 101008);
  EXPECT_FALSE(Dots().boosterState.Get() || Dots().battleState.Get());
}

TEST_F(MenuBadges, LeadToWhatTheyAnnounce) {
  StageController::SetLocation(PartType::mode_story, 201005);
  LoadScene("4-menu");  // which looks for new steps
  world.RunFrames(60);
  const std::string ofStages = "tap ItemTabPass[1]\nwait 0.3\n";
  // The pass opens on its first tab. Each script goes on from there to one of three lists of
  // rewards.
  for (const std::string& tabs : {std::string(), ofStages, ofStages + "tap ItemTabSubPass[1]\nwait 0.3\n"}) {
    // The dot must stay lit until the last list has been claimed. The two back keys in the script
    // close the reward and then the pass, so that the next round can start from the menu.
    ASSERT_TRUE(Dots().growthPassState.Get());
    ASSERT_TRUE(world.Play("tap btnPass\nuntil PopupBattlePass\nwait 0.5\n" + tabs +
                           "tap PopupBattlePass/btnClaimAll\n"
                           "until PopupReceiveReward\nwait 0.5\nkey back\nwait 0.5\nkey back\nwait 0.5"));
  }
  EXPECT_FALSE(Dots().growthPassState.Get());
}

TEST_F(MenuBadges, AStarCanBePolishedOnceItsPromotionIsThere) {
  auto& units = GetPlayerModel<UnitModel>();
  const int unit = units.units.begin()->first;
  auto& purse = GetPlayerModel<CurrencyModel>();
  for (const auto& [name, held] : purse.GetDicCurrency())
    if (held >= 0) purse.Set(*EnumFromName<CurrencyType>(name), 1'000'000);
  // A full purse alone is not enough; the unit has to be promoted first.
  EXPECT_FALSE(Dots().unitPromoStarState.Get());
  units.GetUnitPromotion(unit).promoLevelRx += 1;
  EXPECT_TRUE(Dots().unitPromoStarState.Get() && Dots().promoState.Get());

  purse.Set(CurrencyType::gold, 0);  // nobody can rise
  // With no gold the heroes can't be upgraded, so what keeps the tab's dot lit is the star.
  ASSERT_TRUE(Dots().upgradeState.Get() && !Dots().unitUpgradeState.Get());
  Menu().SelectContent(MenuContentType::upgrade_and_deck);
  world.RunFrames(2);
  EXPECT_FALSE(FindShown("unitRedDotPresenter/objRedDot").empty()) << "the tab's badge leads on to the heroes";
}

TEST_F(MenuBadges, AChestCallsUntilItIsEmpty) {
  constexpr PartType story = PartType::mode_story;
  const int first = StageController::GetFirstLocation(story);
  // The chest opens once all three stars of the stage have been claimed.
  for (int star = 0; star < 3; ++star) StageController::SaveStageAchievementReward(story, first, star);
  // The dot is looked at before every pick, so a chest that is partly emptied must still call.
  for (int pick = 0; !StageController::IsStageBonusAchievementClaimed(story, first); ++pick) {
    EXPECT_TRUE(Dots().bonusChestState.Get() && Dots().battleState.Get()) << pick;
    StageController::SaveStageBonusReward(story, first, pick);
  }
  EXPECT_FALSE(Dots().bonusChestState.Get());
}

TEST_F(MenuBadges, TheTowersChestCallsUntilItIsEmptyForTheNextOneFillsOnlyThen) {
  constexpr PartType tower = PartType::mode_infinite;
  const RandomBoxController::Box box{RandomBoxLocationType::infinite_reward, tower,
                                     StageController::GetFirstLocation(tower), "box_infinite"};
  // A thousand waves are cleared, so the dot can't go out for want of progress, but just because
  // the chest is empty.
  GetPlayerModel<GameModeInfinityModel>().infiniteModeWaveClearRx = 1000;
  int picks = 0;
  // Draw gives nothing once the box is empty, and that ends the loop.
  while (auto item = RandomBoxController::Draw(box)) {
    EXPECT_TRUE(Dots().achievementInifiniteModeNotify.Get()) << "after " << picks;
    // ASSERT rather than EXPECT: if opening failed, the box would never empty and the loop would
    // not end.
    ASSERT_TRUE(RandomBoxController::Open(box, *item, ""));
    ++picks;
  }
  // With a single pick, the dot would not have been seen on a chest already begun.
  EXPECT_GT(picks, 1);
  EXPECT_FALSE(Dots().achievementInifiniteModeNotify.Get());
}

TEST_F(MenuBadges, EveryModeShowsWhatItHoldsReady) {
  EXPECT_FALSE(Dots().achievementState.Get());
  auto& waves = GetPlayerModel<GameModeInfinityModel>().infiniteModeWaveClearRx;
  // The dot of the mode also lights the common one, and both follow the count of waves back down
  // to 0.
  waves = 1000;
  EXPECT_TRUE(Dots().achievementInifiniteModeNotify.Get() && Dots().achievementState.Get());
  waves = 0;
  EXPECT_FALSE(Dots().achievementState.Get());
  constexpr PartType event = PartType::event_normal;
  // Three stars in the normal event light that event's dot and must leave the frozen one dark.
  for (int star = 0; star < 3; ++star)
    StageController::SaveStageAchievementReward(event, StageController::GetFirstLocation(event), star);
  EXPECT_TRUE(Dots().achievementEventNormalModeNotify.Get());
  EXPECT_FALSE(Dots().achievementEventFrozenModeNotify.Get());
}

TEST_F(MenuBadges, BoostersCallWhileTheyCanBeBought) {
  const auto offers = GetConfig<BuffShopConfig>().GetConfigs(BuffType::buy_buff_adshop);
  // The table hands out its rows as const. The first offer gets a price of 50 gems here, so that
  // one booster depends on the purse.
  auto& priced = const_cast<BuffShopConfigItem&>(*offers.front());
  priced.attributes[0].purchase_item_ref = "item_resource_gem";
  priced.attributes[0].purchase_cost_init = 50;
  auto& purse = GetPlayerModel<CurrencyModel>();
  purse.Set(CurrencyType::gem, 0);
  // Loaded after the price and the purse have been set, so that the menu starts from both.
  LoadScene("4-menu");
  world.RunFrames(60);
  for (const auto* row : offers) {
    EXPECT_TRUE(Dots().boosterState.Get()) << row->index_name;
    // Buys until the offer is refused. The group is read anew for each try, because a purchase may
    // move it on.
    const auto& offer = GetPlayerModel<BuffModel>().GetBuff(row->index_num);
    while (BuffController::BuyBooster(row->index_num, offer.groupIndexRx.Get())) continue;
  }
  EXPECT_FALSE(Dots().boosterState.Get());
  // Exactly the price of the first offer, which could not be bought with 0 gems, so the dot must
  // come back.
  purse.Set(CurrencyType::gem, 50);
  EXPECT_TRUE(Dots().boosterState.Get());
}
