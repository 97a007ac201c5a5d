#pragma once
#include "game/app/LocalizedText.h"

/// How long something still takes, for a place in a text: "6 d 23 h", below a day "23:59:59".
TextParameter TimeLeft(int64_t seconds);
