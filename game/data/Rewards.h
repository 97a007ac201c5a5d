#pragma once
#include <cstdint>
#include <string>

#include "engine/base/OrderedMap.h"

/// Items with their amounts, in the order in which they came: what was given, and what popups show. An operation that
/// refuses gives nothing and answers with an empty one.
using Rewards = OrderedMap<std::string, int64_t>;
