#pragma once
#include <filesystem>
#include <string>

#include "game/data/ConfigReadWriteManager.h"
#include "tools/tables/Columns.h"

/// Puts every column in its place: a source names only those that it needs, and empty cells mean the usual value.
/// Throws where the source can't mean what it says, naming row and column.
std::string CompleteSource(const std::string& source, const std::vector<SourceColumn>& columns);

/// Fills the table from a source that needn't be complete.
void ReadSource(const ConfigReadWriteManager& tables, const ConfigReadWriteManager::Config& config,
                const std::string& source);
