#pragma once
#include <string>

#include "game/data/Enums.h"

struct ItemConfigItem;

/// Where most of it is found; the calls once no other place has any.
TooltipShortcutType WayTo(const ItemConfigItem& item);
/// Says which item is short and leads to where it is found. Nothing happens for an empty reference.
void ShowPopupLackingResource(const std::string& resource_lacking);
