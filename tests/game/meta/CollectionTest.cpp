/*
 * Takes the collection's entries from unknown to found to claimed, and checks state, readiness and
 * reward at each step. The kinds of entry share one loop through a table of functions, so a new
 * kind needs only a new row. The other tests look at what counts as held in saves with incomplete
 * records, at claims made in bulk, and at which monsters a stage brings. Calling player.Start()
 * again shows what was really saved.
 */
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/meta/CollectionController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/CollectionModel.h"
#include "game/state/TreasureModel.h"
#include "game/state/UnitModel.h"
#include "tests/game/meta/RulesTest.h"

namespace {

using namespace CollectionController;
using State = FilterButtonCollectionType;
using Collections = RulesTest;

int Number(const std::string& item) { return GetRow<ItemConfig>(item).index_num; }

/// One kind of entry: what makes it ready, its state and its claim.
struct Kind {
  const char* name;
  std::function<void()> find;
  std::function<State()> state;
  // Asks about the whole kind or part, not one entry, so nothing else there may be ready when the
  // loop begins.
  std::function<bool()> anyReady;
  // True claims as one of many: the entry is marked, but the giving is left to the caller. False
  // gives the reward at once.
  std::function<bool(bool)> claim;
  // The state after the claim. Stages end as complete, the others stay in possession.
  State claimed = State::in_possession;
};

}  // namespace

TEST_F(Collections, EverythingFoundGivesItsRewardOnce) {
  auto& units = GetPlayerModel<UnitModel>();
  // The player begins with units and currencies. They are taken back here, or their entries would
  // be ready before anything is found.
  for (auto& [unit, growth] : units.units) growth.amountRx = 0;
  auto& currencies = GetPlayerModel<CurrencyModel>();
  for (const auto* row : GetConfig<ItemConfig>().GetConfigs(ContentType::resource, ItemType::resource)) {
    auto type = CurrencyTypeExtension::ToCurrencyType(row->index_name);
    // Only those that count as collected are added, so the list gets no second entry for the
    // others.
    if (currencies.IsCollected(type)) currencies.typeNotCollected.Add(type);
  }
  const std::string card = "item_unit_unitcard_venus_fairy_01", treasure = "item_treasure_0101_1";
  int monster = 0;
  const int first = StageController::GetFirstLocation(PartType::mode_story);
  const int next = *StageController::TryGetNextStage(PartType::mode_story, first);
  // The player already stands at the first stage, so its entry is claimed beforehand; otherwise
  // the part would have something ready before the next stage is reached.
  GetPlayerModel<CollectionModel>().ClaimStageCollection(first, true);
  const Kind kinds[] = {
      {"a currency", [&] { RewardController::Reward("item_resource_summon_ticket", 1); },
       [&] { return GetStateCurrencyButton(CurrencyType::summon_ticket); }, CanClaimAnyCurrency,
       [&](bool all) { return ClaimCurrencyCollection(CurrencyType::summon_ticket, all); }},
      {"a stage", [&] { StageController::SetLocation(PartType::mode_story, next); },
       [&] { return GetStateStageButton(next); },
       [] {
         return CanClaimAnyPartStageCollection(
             GetConfig<StagePartConfig>().GetConfigByPart(PartType::mode_story, 1)->index_num);
       },
       [&](bool all) { return ClaimStageCollection(next, all); }, State::complete},
      {"a unit", [&] { RewardController::Reward(card, 1); }, [&] { return GetStateUnitCardButton(Number(card)); },
       CanClaimAnyUnitCardCollection, [&](bool all) { return ClaimUnitCardCollection(Number(card), all); }},
      {"a treasure", [&] { RewardController::Reward(treasure, 1); },
       [&] { return GetStateTreasureButton(Number(treasure)); }, CanClaimAnyTreasure,
       [&](bool all) { return ClaimTreasure(Number(treasure), all); }},
      {"a monster",
       [&] {
         UpdateDataForMonsterFoundCollection(0, false);
         // The number is known only once a monster has been found. The functions below capture the
         // variable by reference and so see it; before that they ask about number 0.
         monster = GetPlayerModel<CollectionModel>().monsterFound.front();
       },
       [&] { return GetStateMonsterButton(monster); }, CanClaimAnyMonsterCollection,
       [&](bool all) { return ClaimMonsterCollection(monster, all); }},
  };
  for (const Kind& kind : kinds) {
    EXPECT_EQ(kind.state(), State::all) << kind.name;
    // A claim that comes too early has to fail, and the steps after it show that it marked
    // nothing.
    EXPECT_FALSE(kind.anyReady() || kind.claim(false)) << kind.name;
    kind.find();
    EXPECT_EQ(kind.state(), State::can_receive) << kind.name;
    EXPECT_TRUE(kind.anyReady()) << kind.name;
    // One number for both currencies, with a gem counting as a million gold. For example, 2 gems
    // and 500 gold make 2,000,500.
    auto wealth = [] { return Held(CurrencyType::gem) * 1'000'000 + Held(CurrencyType::gold); };
    int64_t before = wealth();
    EXPECT_TRUE(kind.claim(false)) << kind.name;
    int64_t after = wealth();
    EXPECT_GT(after, before) << kind.name;
    // The second claim must fail and also leave the wealth as it is.
    EXPECT_FALSE(kind.claim(false)) << kind.name;
    EXPECT_EQ(wealth(), after) << kind.name;
    EXPECT_EQ(kind.state(), kind.claimed) << kind.name;
  }
  player.Start();
  EXPECT_EQ(GetStateUnitCardButton(Number(card)), State::in_possession);
}

TEST_F(Collections, OnlyWhatThePlayerHeldCanBeClaimed) {
  auto claimable = [] {
    std::set<CurrencyType> types;
    // The loop relies on endless_wave_point being the last value; a currency added after it would
    // not be looked at.
    for (int type = 0; type <= static_cast<int>(CurrencyType::endless_wave_point); ++type)
      if (GetStateCurrencyButton(static_cast<CurrencyType>(type)) == State::can_receive &&
          Held(static_cast<CurrencyType>(type)) >= 0)
        types.insert(static_cast<CurrencyType>(type));
    return types;
  };
  const std::set begun{CurrencyType::gem, CurrencyType::gold, CurrencyType::sweep_ticket};
  EXPECT_EQ(claimable(), begun);
  for (auto inOlderGames : {std::vector{CurrencyType::gem, CurrencyType::sweep_ticket}, std::vector<CurrencyType>{}}) {
    auto& currencies = GetPlayerModel<CurrencyModel>();
    currencies.typeNotCollected.Assign(inOlderGames);
    // Marks the list as one that can't be relied on, as in a save that never kept it fully. Start
    // then has to work out the same three currencies, whether the list names two or none.
    currencies.isCollectedKnown = false;
    currencies.Save();
    player.Start();
    EXPECT_EQ(claimable(), begun);
  }

  // Here isCollectedKnown is left alone, so an empty list means that everything has been held, and
  // Start must not work it out again.
  GetPlayerModel<CurrencyModel>().typeNotCollected.Clear();
  GetPlayerModel<CurrencyModel>().Save();
  const auto all = claimable();
  EXPECT_GT(all.size(), 30u);
  player.Start();
  EXPECT_EQ(claimable(), all) << "he has held everything, and spent most of it";
}

TEST_F(Collections, ManyClaimsLeaveTheGivingToWhoeverMakesThem) {
  int64_t gems = Held(CurrencyType::gem);
  RewardController::Reward("item_treasure_0101_1", 1);
  EXPECT_TRUE(ClaimTreasure(Number("item_treasure_0101_1"), true));
  // The claim has succeeded, yet the gems are unchanged, because true leaves them to the caller.
  EXPECT_EQ(Held(CurrencyType::gem), gems);
  RewardController::Save();
  player.Start();
  EXPECT_FALSE(ClaimTreasure(Number("item_treasure_0101_1"), true)) << "the save of the rewards keeps the claims";
}

TEST_F(Collections, MonstersAreMetBelowWhereThePlayerStands) {
  auto& met = GetPlayerModel<CollectionModel>().monsterFound;
  UpdateDataForMonsterFoundCollection(101003, true);
  size_t few = met.size();
  EXPECT_GT(few, 0u);
  // The same stage adds nothing with false, but does add monsters with true.
  UpdateDataForMonsterFoundCollection(103005, false);
  EXPECT_EQ(met.size(), few);
  UpdateDataForMonsterFoundCollection(103005, true);
  EXPECT_GT(met.size(), few);
  // A set drops duplicates, so equal sizes mean that no monster is listed twice.
  std::set<int> once(met.begin(), met.end());
  EXPECT_EQ(once.size(), met.size());
}
