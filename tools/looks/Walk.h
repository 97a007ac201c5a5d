#pragma once
#include <filesystem>
#include <optional>
#include <string>

#include "game/app/LocalizationConfig.h"

/// One player in one language, in a process of his own.
struct Walk {
  struct Size {
    int width, height;
    friend bool operator==(const Size&, const Size&) = default;
  };

  std::filesystem::path script;
  LocalizationConfig::Item language;
  Size size;  // of his pictures
  std::filesystem::path pictures;
  /// What he reads between the stops. He only looks at the texts then.
  std::optional<Language> between{};

  std::string Name() const { return script.stem(); }
  std::string Account() const { return Name().substr(0, Name().find('.')); }
  /// What he writes down: path, what and where, parted by tabs.
  std::filesystem::path Findings() const {
    return pictures / fmt::format("{}{}.txt", Name(), between ? LocalizationConfig::Get(*between).code : "");
  }
};

/// Takes it. What the program returns.
int Take(const Walk& walk);
