/*
 * Edits decks by taps on the deck screen and checks the stored decks, the texts and the battle
 * that uses them. The fixture gives the player his units, fills the first deck and opens the
 * screen; Tap turns a short string into taps, and Deck turns the stored deck back into such a
 * string. Both rely on the same order of units, so a letter means the same unit in the input and
 * in the result. The tests run in a battle world because one of them enters a battle and restarts
 * the game.
 */
#include "engine/app/Script.h"
#include "game/app/GameReloader.h"
#include "game/app/LocalizationController.h"
#include "game/data/ItemConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/DeckMenuController.h"
#include "game/meta/StageController.h"
#include "game/meta/UnitController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/DeckModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"
#include "game/ui/deck/PopupUnlockDeck.h"
#include "game/ui/shell/MenuController.h"
#include "game/ui/units/ContentUpgrade.h"
#include "tests/game/battle/TestBattle.h"

namespace {

/// A player with eight units, called a to h as they stand in the grid. The first four are his deck.
class Decks : public testing::Test {
 protected:
  // At least eight common units must exist, as resize would pad a shorter list with null pointers.
  // The owned units are listed after the amounts are set, since they are the ones the grid shows,
  // and in that order they get their letters. The deck is emptied first, so it begins as
  // "abcd......".
  Decks() {
    StageController::SetLocation(PartType::mode_story, 102001);
    auto common = ContentUpgrade::GetUnitCfgs(RankType::common, FilterType::all_unit, false, {});
    common.resize(8);
    for (const auto* unit : common) GetPlayerModel<UnitModel>().GetUnitGrowth(unit->index_num).amountRx = 1;
    for (const auto* unit : ContentUpgrade::GetUnitCfgs(RankType::all, FilterType::all_unit, true, {}))
      units.push_back(unit->index_num);
    DeckController::UnEquipAllDeck(0, false);
    for (int slot = 0; slot < 4; ++slot) DeckController::EquipDeck(units[slot], slot, 0, false);
    Open();
  }

  void Open() {
    // The tab can be there while the loading picture still covers it, so both conditions are
    // needed before the menu is used.
    battle.RunUntil([] { return !FindShown("tab_upgrade_and_deck").empty() && FindShown("imgLoading").empty(); });
    MenuController::instance->SelectContent(MenuContentType::upgrade_and_deck);
    MenuController::instance->GotoSubTabOfUpgradeAndDeck(SubTabUpgradeAndDeck::deck);
    battle.RunSeconds(0.2);
  }

  /// "1 e x": taps the second slot, the fifth unit, the button that takes out.
  void Tap(const std::string& taps) {
    for (const std::string& one : Words(taps)) {
      // The x is tested first, or it would count as a letter and mean cell 23. Letters count from
      // a: e is cell 4.
      std::string target = one == "x"             ? "btnUnequips"
                           : std::isdigit(one[0]) ? "CurrentItemDeck[" + one + "]"
                                                  : fmt::format("OwnedItemDeck[{}]", one[0] - 'a');
      ASSERT_TRUE(battle.world.Play("tap " + target + "\nwait 0.05")) << taps;
    }
  }

  // One character for a slot: a dot for an empty one, else the unit's letter. A unit that isn't in
  // the list would show as the letter after the last.
  std::string Deck() const {
    std::string deck;
    for (int unit : GetPlayerModel<DeckModel>().GetDeck(0).GetDecksValue()) {
      auto place = std::ranges::find(units, unit) - units.begin();
      deck += unit == 0 ? '.' : static_cast<char>('a' + place);
    }
    return deck;
  }

  static std::string TextOf(const std::string& label) { return FindShown(label).at(0)->Get<Label>()->Text(); }

  TestBattle battle;
  std::vector<int> units;
};

}  // namespace

TEST_F(Decks, AreEditedByTaps) {
  struct Step {
    std::string taps, deck;
    // Compared with the controller's action type, which is undefined when neither a slot nor a
    // unit is picked.
    bool picks = false;  // something is still picked
  };
  // The steps share one deck, and each starts from the result of the one before. After a slot has
  // been filled, the pick moves on: with "8 f g h" the units go to slots 8 and 9 and then to 0,
  // where h replaces a. Slot 1 is picked next, so the later tap on 1 is a second tap and ends the
  // pick.
  for (const auto& [taps, deck, picks] : {
           Step{"1 1", "abcd......"},            // a second thought
           Step{"0 4", ".bcda....."},            // slots change places
           Step{"8 9", ".bcda....."},            // empty ones too
           Step{"e 1", ".ecda....."},            // a unit takes a place, who was there leaves
           Step{"a 0", "aecd......"},            // a unit is in the deck once
           Step{"f g", "aecd......"},            // a second unit ends the pick
           Step{"8 f g h", "hecd....fg", true},  // one after the other, from the last slot to the first
           Step{"f", "hecd....fg", true},        // is in the deck
           Step{"1", "hecd....fg"},
           Step{"h x", ".ecd....fg"},
           Step{"9 x", ".ecd....f."},
       }) {
    Tap(taps);
    EXPECT_EQ(Deck(), deck) << taps;
    EXPECT_EQ(DeckMenuController::instance->deckActionTypeRx.Get() != SelectDeckActionType::undefined, picks) << taps;
  }
}

TEST_F(Decks, KeepTheirLastUnit) {
  Tap("0 x 1 x 2 x");
  EXPECT_EQ(Deck(), "...d......");
  // First the slot is picked; then a second tap on it lets go and the unit itself is picked.
  // Neither way may offer the button for taking out.
  for (const std::string& taps : {"3", "3 d"}) {
    Tap(taps);
    EXPECT_TRUE(FindShown("btnUnequips").empty()) << taps;
  }
  // Calls the action directly, since the button is hidden. The last unit is still picked, and the
  // controller itself has to refuse.
  DeckMenuController::instance->TapUnequip();
  EXPECT_EQ(Deck(), "...d......");
}

TEST_F(Decks, KeepThePickedPlaceWhenAnotherOneIsChosen) {
  const auto& second = GetPlayerModel<DeckModel>().GetDeck(1);
  // A copy with slots 0 and 4 exchanged, made before the taps. The pick of slot 4 is made in the
  // first deck and must still count in the second, while the reference above shows that deck as it
  // is at the end.
  auto swapped = second.GetDecksValue();
  std::swap(swapped[4], swapped[0]);
  Tap("4");
  ASSERT_TRUE(battle.world.Play("tap SlotItemDeck[1]\nwait 0.1"));
  Tap("0");
  EXPECT_EQ(second.GetDecksValue(), swapped);
}

TEST_F(Decks, TellTheStatsOfWhoeverIsPicked) {
  // Asks for the unit's name in the current language, so the check doesn't depend on a fixed text.
  auto isShown = [this](int unit) {
    return battle.world.Play("expect ContentDeck/txtPicked " + LocalizationController::instance->GetLocalizationText(
                                                                   GetRow<ItemConfig>(units[unit]).name_text));
  };
  // Slot 0 is emptied and e put into it; the pick moves to slot 1, where b stands, so b's stats
  // are shown. The next tap on 1 ends the pick and brings back e.
  Tap("0 x 0 e");  // and on to the second slot
  EXPECT_TRUE(isShown(1));
  Tap("1");
  EXPECT_TRUE(isShown(4)) << "the last one who was picked";
  // Puts a known unit into slot 3 of the second deck, so that switching decks with that slot
  // picked must change the name.
  DeckController::EquipDeck(units[6], 3, 1, false);
  Tap("3");
  ASSERT_TRUE(battle.world.Play("tap SlotItemDeck[1]\nwait 0.1"));
  EXPECT_TRUE(isShown(6)) << "who has that place in the other deck";
}

TEST_F(Decks, FightAsTheyWereLeftAlsoAfterARestart) {
  GetPlayerModel<TowerModel>().GetStat("tower_level_ally_unit_cost_0001").levelRx = 6;  // costs have decimals then
  // First and fourth change places, giving "dbca", then e takes the second place from b.
  Tap("0 3 e 1");
  EXPECT_EQ(Deck(), "deca......");
  const std::string food = TextOf("CurrentItemDeck[0]/txtFood");
  // The costs of the two exchanged units must differ, or a battle that ignored the new order would
  // pass as well.
  ASSERT_NE(food, TextOf("CurrentItemDeck[3]/txtFood"));
  battle.Enter(101001);
  EXPECT_EQ(TextOf("ButtonDeckItem[0]/txtFood"), food);
  GameReloader::instance->Reload();
  battle.RunSeconds(1);
  EXPECT_EQ(Deck(), "deca......");
}

TEST_F(Decks, AnotherOneIsPaidOnce) {
  auto& gems = GetPlayerModel<CurrencyModel>().gemRx;
  auto& decks = GetPlayerModel<DeckModel>();
  // One gem short of the price of 100.
  gems = 99;
  ASSERT_TRUE(
      battle.world.Play("tap SlotItemDeck[4]\nuntil ItemBanner\nwait 2.5\n"
                        "tap SlotItemDeck[3]\nuntil PopupUnlockDeck\nwait 0.5\ntap buttonCost\nuntil ItemBanner"));
  EXPECT_EQ(decks.TotalDeckUnlocked(), 3);
  gems = 1000;
  const auto buy = FindShown("buttonCost").at(0)->Get<Button>();
  // Both clicks come without a frame in between, so the popup has no time to close. One deck and
  // 100 gems is all that may change.
  buy->onClick.Raise();
  buy->onClick.Raise();
  EXPECT_EQ(gems.Get(), 900);
  EXPECT_EQ(decks.TotalDeckUnlocked(), 4);
  ASSERT_TRUE(battle.world.Play("wait 1\ntap SlotItemDeck[3]\nwait 0.1"));
  EXPECT_EQ(decks.SelectedDeck(), 3);
}

TEST_F(Decks, LeadToAUnitWithTheirFilters) {
  auto& menu = *MenuController::instance;
  // The filter is set on the deck screen and must arrive in the upgrade screen along with the
  // unit. All eight units are common, so f is still the sixth cell.
  menu.dUnitRankTypeRx = RankType::common;
  battle.RunSeconds(0.1);
  Tap("f");
  ASSERT_TRUE(battle.world.Play("wait 0.4\ntap btnInfo\nwait 0.5"));
  EXPECT_FALSE(FindShown("ContentUpgrade").empty());
  EXPECT_EQ(menu.selectedUpgradeIndexNumRx.Get(), units[5]);
  EXPECT_EQ(menu.uRankTypeFilterRx.Get(), RankType::common);
}
