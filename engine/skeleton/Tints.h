#pragma once
#include "engine/skeleton/SkeletonData.h"

/// Skins that every character has besides its own: the first one in other colours, as content/skeleton/tints.json says.
void AddTints(std::vector<Skeleton::Data::Skin>& skins);
