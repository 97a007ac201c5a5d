#pragma once
#include <string>

/// Which fonts a language reads: the first that has a letter draws it.
struct FontChain;

namespace Fonts {
/// For all labels at once; they lay themselves out anew. `set` names the character set ("Latin", "Korean", ...),
/// `language` the rules of line breaking ("en", "ko", "ja", ...).
void Use(const std::string& set, const std::string& language);
/// Whether some font has a glyph for every letter of the text: what the content check asks.
bool CanShow(const std::string& text);
}  // namespace Fonts
