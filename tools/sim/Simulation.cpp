/*
 * Raises a player to a named account, then lets a battle fight by itself and sums it up.
 * UseAccount changes the player's models, so it goes before the Simulation whose constructor asks
 * for the battle's scene. GoesOn is called before each frame: it waits for the scene and its
 * GameController, subscribes once to count food and losses, and picks cards. GetOutcome adds those
 * counts to what the controllers know, so it needs the battle still there.
 */
#include "tools/sim/Simulation.h"

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/Loop.h"
#include "game/app/PopupManager.h"
#include "game/battle/flow/AllyController.h"
#include "game/battle/flow/InfiniteModeGameController.h"
#include "game/battle/flow/InfinityCardController.h"
#include "game/battle/flow/WaveController.h"
#include "game/battle/result/PopupCardSelection.h"
#include "game/battle/units/UnitBase.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/Match.h"
#include "game/data/TowerBaseLevelConfig.h"
#include "game/meta/DeckController.h"
#include "game/meta/RewardController.h"
#include "game/meta/StageController.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModel.h"
#include "game/state/SettingModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"

namespace {

// Modes that aren't listed, mode_story among them, get the last name.
std::string SceneOf(PartType mode) {
  return Match<PartType, const char*>(mode,
                                      {{PartType::mode_infinite, "6-infinity-mode"},
                                       {PartType::event_normal, "7-event-normal"},
                                       {PartType::event_frozen, "8-event-frozen"},
                                       {PartType::tutorial_mode, "9-tutorial-battle-scene"},
                                       {PartType::mode_endless, "10-endless-battle-scene"}},
                                      "5-story-mode");
}

/// The treasures of the stages that he has won.
void FindTreasures() {
  const int next = StageController::GetLocationValue(PartType::mode_story);
  for (int location : StageController::GetStages(PartType::mode_story)) {
    // Ends at the first stage not yet won, which counts on locations that rise.
    if (location >= next) return;
    for (const auto& reward : StageController::GetBattleRewards(PartType::mode_story, location)) {
      const std::string& item = reward.rewardAtt->reward_item_ref;
      if (GetRow<ItemConfig>(item).item_type == ItemType::treasure_item) RewardController::Reward(item, 1);
    }
  }
}

}  // namespace

void UseAccount(const std::string& name) {
  // The last two arguments make broken JSON throw and allow comments in the file.
  Json accounts = Json::parse(*Files::Read(Files::Content() / "../tools/sim/accounts.json"), nullptr, true, true);
  if (!accounts.contains(name)) throw Error("there is no account \"{}\" in tools/sim/accounts.json", name);
  const Json& account = accounts[name];
  auto& units = GetPlayerModel<UnitModel>();
  int slot = 0;
  for (const Json& card : Member(account, "deck")) {
    // A card "x" in the deck stands for the item "item_unit_unitcard_x_01", whose index_num is the
    // unit's number.
    int unit = GetRow<ItemConfig>("item_unit_unitcard_" + card.get<std::string>() + "_01").index_num;
    if (!units.IsUnitCollected(unit)) units.UnlockUnit(unit);
    DeckController::EquipDeck(unit, slot++, GetPlayerModel<DeckModel>().SelectedDeck(), false);
  }
  // Null leaves the levels alone. It follows the deck, so that units unlocked there are raised
  // too.
  if (const Json& level = Member(account, "units"); !level.is_null())
    for (auto& [unit, growth] : units.units)
      if (growth.IsUnlocked()) growth.levelRx = level.get<int>();  // the menu may have looked at others already
  // Unlike the levels, promotions go to locked units too.
  if (const Json& promotions = Member(account, "promotions"); !promotions.is_null())
    for (const auto& [unit, growth] : units.units) units.GetUnitPromotion(unit).promoLevelRx = promotions.get<int>();
  // One level for the whole castle, cut to what each row allows: 30 becomes 20 where MAX_LEVEL is
  // 20.
  if (const Json& level = Member(account, "castle"); !level.is_null())
    for (const auto& row : GetConfig<TowerBaseLevelConfig>())
      GetPlayerModel<TowerModel>().GetStat(row.index_name).levelRx = std::min(level.get<int>(), row.MAX_LEVEL());
  if (const Json& location = Member(account, "location"); !location.is_null())
    StageController::SetLocation(PartType::mode_story, location.get<int>());
  // Reads the location set just above, so it must come last.
  FindTreasures();
}

Simulation::Simulation(const Setup& setup) : setup_(setup), begin_(Clock::Now()) {
  // Both chances are seeded before the scene loads, with different seeds (1 and 2 by default), so
  // that they don't run through the same numbers.
  Chance().Seed(setup.seed);
  ShownChance().Seed(setup.seed + 1);
  GetPlayerModel<SettingModel>().SetGameSpeed(setup.speed);
  InfiniteModeGameController::waveStartRx = 1;
  GameController::InitGameMode(setup.stage, setup.mode);
  LoadScene(SceneOf(setup.mode));
}

// Called once, from GoesOn, as a second call would count everything twice. The subscriptions hold
// `this`, so the Simulation must stay where it is while they last. A loss is counted when
// isAliveRx turns false; a change to true adds 0.
void Simulation::Watch() {
  watches_ = true;
  auto& game = *GameController::instance;
  game.isAutoBattleRx = true;
  game.isAutoSkillRx = true;
  AllyController::OnEventAllySpawn.Subscribe(subs_, [this](UnitBase& unit, const std::string&) {
    foodSpent_ += AllyController::instance->GetProductionCost(*unit.itemCfg);
    unit.isAliveRx.OnChange(unit.showing, [this](bool isAlive) { unitsLost_ += !isAlive; });
  });
}

bool Simulation::GoesOn() {
  // Loading, banners and cards take their time too.
  if (Clock::Now() - begin_ > 2 * setup_.longest) throw Error("the battle doesn't go on");
  // Without a controller there is nothing to watch or ask yet, so the caller just runs another
  // frame.
  if (IsSceneLoadPending() || !GameController::instance) return true;
  if (!watches_) Watch();
  PickFirstCard();
  // Reaching `longest` ends it undecided, which GetOutcome calls "timeout".
  return !GameController::instance->IsOver() && GameController::instance->timeStart < setup_.longest;
}

// Picks at most one card a call and does nothing without the controller, the open popup or a card
// to pick, so it can be called every frame.
void PickFirstCard() {
  auto cards = InfinityCardController::instance;
  if (cards && PopupManager::instance->GetPopup<PopupCardSelection>() && cards->isHaveCardToPick())
    cards->PickCard(*cards->cardsPageRx.Get().front());
}

// Call it once GoesOn has returned false, as the controllers are used here without asking whether
// they exist. Stars count only for a won battle.
Simulation::Outcome Simulation::GetOutcome() const {
  const auto& game = *GameController::instance;
  Outcome outcome{.result = Match<BattleEnd, const char*>(
                      game.endRx.Get(), {{BattleEnd::won, "won"}, {BattleEnd::lost, "lost"}}, "timeout"),
                  .battle_seconds = game.timeStart,
                  .wall_seconds = Clock::Now() - begin_,
                  .wave = WaveController::instance->waveClear(),
                  .stars = game.endRx.Get() == BattleEnd::won ? game.TotalAchievementPass() : 0,
                  .food_spent = foodSpent_,
                  .units_lost = unitsLost_};
  for (const auto& [item, count] : game.cacheMonsterCount) outcome.kills[GetRow<ItemConfig>(item).index_name] = count;
  return outcome;
}

std::string ToJson(const Simulation::Outcome& outcome) {
  // Two decimals: 12.346 becomes 1234.6, then 1235, then 12.35.
  auto rounded = [](double value) { return std::round(value * 100) / 100; };
  Json kills = Json::object();
  for (const auto& [item, count] : outcome.kills) kills[item] = count;
  return Json{{"result", outcome.result},
              {"battle_seconds", rounded(outcome.battle_seconds)},
              {"wall_seconds", rounded(outcome.wall_seconds)},
              {"wave", outcome.wave},
              {"stars", outcome.stars},
              {"kills", kills},
              {"food_spent", rounded(outcome.food_spent)},
              {"units_lost", outcome.units_lost}}
      .dump();
}
