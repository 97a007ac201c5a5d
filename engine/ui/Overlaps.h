#pragma once
#include "engine/core/Component.h"

/// Its object, and all below, is meant to lie on others or to reach over the edge of its panel: the check of looks
/// (tools/looks) says nothing.
class Overlaps : public Component {};
