#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "engine/draw/Pages.h"

/// Large drawings as pixels, kept from one start to the next: making them takes longer than all else before the menu.
/// They can be made again at any time, so whatever fails here costs only that time.
namespace PixelCache {

/// Where they lie, with nothing else, and how many bytes they may take there, while as many more are free. Until it is
/// told nothing is kept.
void SetFolder(std::filesystem::path folder, uintmax_t most = 100 << 20);

/// Those of that size that were made of the same text, or else those that `make` makes now. May run in threads.
Pixels Get(const std::string& text, int width, int height, const std::function<Pixels()>& make);

}  // namespace PixelCache
