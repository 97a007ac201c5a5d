#pragma once
#include "game/app/LocalizedText.h"

/// Spans of time as parameters of texts, in the words of each language.
namespace TimeText {

/// Its largest units: "6 d 23 h", "30 min".
LocalizedParameter Span(int64_t seconds, int units = 2);
/// For what is counted down: the same, and a clock below a day: "05:12:34".
TextParameter Left(int64_t seconds);

}  // namespace TimeText
