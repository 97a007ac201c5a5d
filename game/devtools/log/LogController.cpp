/*
 * Gathers comma-separated rows about the player's progress and writes them out as two tables. A
 * won story battle and the count of minutes played feed it. Each builds its row with Line, ending
 * in the same three blocks for money, deck and castle, and hands it to AddLog, which keeps it and
 * has WriteLog put out that table anew. Header lays out the column names in blocks of its own, so
 * a value added to a row needs a name there too.
 */
#include "game/devtools/log/LogController.h"

#include <algorithm>

#include "engine/base/Files.h"
#include "game/app/ToastManager.h"
#include "game/battle/flow/StoryModeGameController.h"
#include "game/data/ConfigReadWriteManager.h"
#include "game/data/ItemConfig.h"
#include "game/data/StageUtils.h"
#include "game/devtools/list/DeveloperTool.h"
#include "game/meta/StageController.h"
#include "game/state/CurrencyModel.h"
#include "game/state/DeckModel.h"
#include "game/state/PlayerModelManager.h"
#include "game/state/StatisticModel.h"
#include "game/state/TowerModel.h"
#include "game/state/UnitModel.h"

COMPONENT(LogController);

static const DeveloperTool gameplayLog("Gameplay log", DeveloperTool::anywhere, LogController::ShareFile);

namespace {

constexpr PartType story = PartType::mode_story;

/// A row of a table: a comma stands behind each value.
class Line {
 public:
  // Values go in as they are, without quotes, so none may hold a comma of its own. Returning the
  // line lets calls be chained: Add("none").Add(0) appends "none,0,".
  template <class T>
  Line& Add(const T& value) {
    text += fmt::format("{},", value);
    return *this;
  }
  std::string text;
};

// These five values stand under the five money names in Header, so both must keep the same order.
void AddMoney(Line& line) {
  auto& purse = GetPlayerModel<CurrencyModel>();
  const auto& statistic = GetPlayerModel<StatisticModel>();
  line.Add(purse.Get(CurrencyType::gold)).Add(statistic.goldSpendRx.Get());
  line.Add(purse.Get(CurrencyType::gem)).Add(statistic.gemSpendRx.Get());
  line.Add(statistic.summonCountRx.Get());
}

// Each slot gives two values, a name and a level. An empty slot, stored as 0, still gives "none"
// and 0, or all values behind it would slide to the left. Header names ten slots, so the columns
// of the castle fit only behind a deck of ten.
void AddDeck(Line& line) {
  auto& decks = GetPlayerModel<DeckModel>();
  for (int unit : decks.GetDeck(decks.SelectedDeck()).GetDecksValue()) {
    if (unit == 0)
      line.Add("none").Add(0);
    else
      line.Add(GetRow<ItemConfig>(unit).index_name).Add(GetPlayerModel<UnitModel>().GetUnitGrowth(unit).Level());
  }
}

void AddCastle(Line& line) {
  for (const char* stat :
       {"atk_dmg", "hp_max", "range", "food_storage", "food_production", "unit_limit", "unit_cost", "unit_time"}) {
    // The keys look like tower_level_ally_atk_dmg_0001. A stat without a record is written as 0,
    // which keeps its column filled.
    const auto* record = GetPlayerModel<TowerModel>().stat.Find(fmt::format("tower_level_ally_{}_0001", stat));
    line.Add(record ? record->levelRx.Get() : 0);
  }
}

std::string StageTimeRow(int minutes) {
  using Story = StoryModeGameController;
  Line line;
  line.Add(EnumName(story)).Add(minutes).Add(StageController::GetLocationValue(story));
  line.Add(Story::battle_count).Add(Story::stage_win).Add(Story::stage_loss);
  // Before the first battle the divisor is 1 instead of 0.
  line.Add(Story::battle_time / std::max(Story::battle_count, 1));
  AddMoney(line);
  AddDeck(line);
  AddCastle(line);
  return line.text;
}

std::string FirstWinRow(const GameController& battle) {
  const StagePoint stage = StageUtils::GetLocation(GameController::location());
  Line line;
  line.Add(EnumName(GameController::partType())).Add(stage.part).Add(stage.chapter).Add(stage.stage);
  line.Add(GetPlayerModel<StatisticModel>().minutePlayedRx.Get());
  line.Add(battle.retryCount).Add(GameController::stageDefeatCount).Add(battle.TotalAchievementPass());
  line.Add(static_cast<int>(battle.timeStart));
  AddMoney(line);
  AddDeck(line);
  AddCastle(line);
  return line.text;
}

std::vector<std::string> Header(const std::vector<std::string>& first, const std::string& prefix,
                                const std::string& firstUnit, const std::vector<std::string>& castle) {
  std::vector<std::string> names = first;
  for (const char* money : {"GOLD_REVENUE", "GOLD_SPEND", "GEM_REVENUE", "GEM_SPEND", "SUMMON"})
    names.push_back(prefix + money);
  for (int slot = 1; slot <= 10; ++slot) {
    const std::string deck = fmt::format("{}DECK{}", prefix, slot);
    // Only the name of the first slot can differ, not that of its level: with "ST_" and "UNIT_1"
    // it is ST_UNIT_1 and ST_DECK1_Lv, followed by ST_DECK2 and ST_DECK2_Lv.
    names.push_back(slot == 1 ? prefix + firstUnit : deck);
    names.push_back(deck + "_Lv");
  }
  for (const std::string& stat : castle) names.push_back(prefix + stat);
  return names;
}

std::filesystem::path Folder() { return Files::Data() / "LogDatas"; }

}  // namespace

void LogController::OnStart() {
  Bound(subs, OnLoadTimePass());
  // A win counts as the first only while the stage isn't marked as clear, so this must hear of it
  // before the mark is set.
  GameController::OnEventWinStage.Subscribe(subs, [this] {
    if (GameController::partType() == story && !StageController::IsStageClear(story, GameController::location()))
      AddLog(LOG_FILE_NAME::STAGE_FIRST_WIN, FirstWinRow(*GameController::instance));
  });
}

Task<> LogController::OnLoadTimePass() {
  // The minutes belong to a player model, so there is nothing to subscribe to until the models are
  // loaded.
  co_await Until([] { return PlayerModelManager::AreModelsLoaded(); });
  GetPlayerModel<StatisticModel>().minutePlayedRx.Subscribe(subs, [this](int minutes) {
    // Minute 20 gives a row, minute 25 none.
    if (minutes % 10 == 0) AddLog(LOG_FILE_NAME::STAGE_TIME, StageTimeRow(minutes));
  });
}

void LogController::AddLog(LOG_FILE_NAME logType, std::string row) {
  cacheLogBase_[logType].push_back(std::move(row));
  WriteLog(logType);
}

// Writes the whole table from memory, names first, instead of adding to the file. AddLog has to
// put a row in before, as Find needs an entry of this type to point to.
void LogController::WriteLog(LOG_FILE_NAME logType) const {
  std::string text;
  for (const std::string& name : GetHeader(logType)) text += name + ",";
  for (const std::string& row : *cacheLogBase_.Find(logType)) text += "\n" + row;
  Files::Write(Folder() / (EnumName(logType) + ".csv"), text + "\n");
}

/// In STAGE_TIME one name stands over the first two values, and those of the castle stand in another order than their
/// values. The sheets that read the tables count on it.
const std::vector<std::string>& LogController::GetHeader(LOG_FILE_NAME type) {
  // Both lists are made at the first call and kept, so the returned reference stays valid.
  static const std::vector<std::string> time =
      Header({"MODE PLAY_TIME(MIN)", "ST_REACH_STAGE", "ST_BATTLE_COUNT", "ST_STAGE_WIN", "ST_STAGE_LOSS",
              "ST_AVG_BATTLE_TIME"},
             "ST_", "UNIT_1",
             {"Cannon_DMG", "Cannon_RNG", "ELIXIR_PROD", "ELIXIR_STOR", "TOWER_HP", "UNIT_ELIXIR_DEC", "UNIT_TRAIN_DEC",
              "UNIT_LIMIT_INC"});
  // 9 names, 5 for money, 20 for the deck and 8 for the castle make 42, and FirstWinRow gives as
  // many values for a deck of ten.
  static const std::vector<std::string> firstWin =
      Header({"MODE", "PART", "CHAPTER", "STAGE", "SFW_PLAY_TIME(MIN)", "SFW_RETRY_NUM", "SFW_LOSS_NUM", "SFW_STAR",
              "SFW_BATTLE_TIME"},
             "SFW_", "DECK1",
             {"Cannon_DMG", "TOWER_HP", "Cannon_RNG", "ELIXIR_STOR", "ELIXIR_PROD", "UNIT_LIMIT_INC", "UNIT_ELIXIR_DEC",
              "UNIT_TRAIN_DEC"});
  return type == LOG_FILE_NAME::STAGE_TIME ? time : firstWin;
}

void LogController::ShareFile() {
  // The tool can be pressed while no controller exists, so the instance is tested before its rows.
  const bool hasRows = instance && !instance->cacheLogBase_.empty();
  ToastManager::instance->DisplayNoLocalizedToast(hasRows ? Folder().string() : "Data is null");
}
