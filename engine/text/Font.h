#pragma once
#include <string>

namespace Fonts {

/// For all labels at once; they lay themselves out anew. `set` names the character set ("Latin", "Korean", ...), whose
/// font files stand in content/localization/font/SET.asset; `language` the rules of line breaking ("en", "ko", "ja",
/// "zh-Hans", ...). Throws, and changes nothing, when a file is missing.
void Use(const std::string& set, const std::string& language);
/// Whether some font has a glyph for every letter of the text: what the content check asks.
bool CanShow(const std::string& text);

}  // namespace Fonts
