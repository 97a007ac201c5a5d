#pragma once
#include <filesystem>

#include "engine/base/Log.h"

/// Two games that play with one folder of saves would mix them, file by file: the first that asks keeps the folder
/// until its program ends. False for every other.
bool LockSaves(const std::filesystem::path& folder);

/// They can't be loaded until the other game has ended.
struct SavesInUse : Error {
  using Error::Error;
};
