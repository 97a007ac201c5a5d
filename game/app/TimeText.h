#pragma once
#include "game/app/LocalizedText.h"

namespace TimeText {

/// For what is counted down: "6 d 23 h" in the words of each language, and a clock below a day: "05:12:34".
TextParameter Left(int64_t seconds);

}  // namespace TimeText
