#pragma once
#include "game/data/ConfigReadWriteManager.h"
#include "tools/tables/Report.h"

/// Looks for all that the game would stumble over. The tables must be the current ones; texts and art are looked up in
/// the content folder.
Report CheckContent(const ConfigReadWriteManager& tables);

/// Whether each drawing can be read. The build doesn't ask: it goes on without one, as where art is missing.
void CheckDrawings(Report& report);

// The parts of CheckContent.
void CheckCells(const ConfigReadWriteManager& tables, Report& report);  // references, texts, art, enumerations, keys
void CheckSettings(Report& report);
void CheckUnits(Report& report);
void CheckStatKeys(Report& report);
void CheckCastles(Report& report);
void CheckStages(Report& report);
void CheckWaves(Report& report);
void CheckEffects(Report& report);
void CheckEconomy(Report& report);
void CheckSummons(Report& report);
void CheckTutorials(Report& report);
void CheckProgramTexts(Report& report);
void CountContent(const ConfigReadWriteManager& tables, Report& report);
