/*
 * Gathers the findings of all checks in one Report; an exception from a check in the list becomes
 * a finding and the next one still runs, but one from CountContent or CheckCells reaches the
 * caller.
 */
#include "tools/tables/Check.h"

#include "game/data/BaseConfig.h"

Report CheckContent(const ConfigReadWriteManager& tables) {
  Report report;
  CountContent(tables, report);
  CheckCells(tables, report);
  for (auto check : {CheckSettings, CheckUnits, CheckStatKeys, CheckCastles, CheckStages, CheckWaves, CheckEffects,
                     CheckEconomy, CheckSummons, CheckTutorials, CheckProgramTexts})
    try {
      check(report);
    } catch (const std::exception& error) {
      report.wrong.push_back(error.what());  // of rows that can't be read at all
    }
  return report;
}
