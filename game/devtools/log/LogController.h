#pragma once
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"
#include "game/base/SceneSingleton.h"

enum class LOG_FILE_NAME { STAGE_FIRST_WIN, STAGE_TIME };
ENUM_MEMBERS(LOG_FILE_NAME, STAGE_FIRST_WIN, STAGE_TIME)

/// Keeps two tables for whoever balances the game, beside the saves: LogDatas/STAGE_TIME.csv has a row for every ten
/// minutes of play, LogDatas/STAGE_FIRST_WIN.csv one for each stage of the story that was won for the first time. They
/// hold what this run of the game has seen, and take the place of those of the run before.
class LogController : public SceneSingleton<LogController> {
 public:
  void OnStart() override;

  void AddLog(LOG_FILE_NAME logType, std::string row);
  static const std::vector<std::string>& GetHeader(LOG_FILE_NAME type);
  /// Says where the tables lie, or that there is none: yet, or because nobody keeps them.
  static void ShareFile();

 private:
  Task<> OnLoadTimePass();
  void WriteLog(LOG_FILE_NAME logType) const;
  OrderedMap<LOG_FILE_NAME, std::vector<std::string>> cacheLogBase_;
};
