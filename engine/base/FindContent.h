#pragma once
#include <filesystem>

/// The folder "content": beside the program, or above it in a build folder.
std::filesystem::path FindContent();
