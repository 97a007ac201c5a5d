#pragma once
#include <string>
#include <vector>

#include "engine/core/Task.h"

/// Runs one of the machine's programs beside the game, found on the PATH and started without a shell: each word reaches
/// it as it stands. What it answered with, 0 when all went well, or -1 when it can't be run.
Task<int> RunProgram(std::vector<std::string> words);
