#pragma once
#include <string>

#include "game/data/UnitLevelConfig.h"

/// The player's units: what they cost and how they rise. A unit goes by the number or the name of its card. Who hits
/// whom in a battle is in game/battle/units.
namespace UnitController {

using Attribute = UnitLevelConfigItem::Attribute;

/// The band that holds for the unit now: its price, its stats and its looks.
const Attribute& GetAttribute(int index_num);

// Food, before what the castle saves.
double GetBaseFoodCost(const std::string& index_name);
double GetBaseFoodCost(int index_num);
/// What the deck's units cost, the dearest first. An empty slot costs 0.
std::vector<double> GetDescendingCost(int deck);
/// The `rank` dearest of those that cost no more than `maximumFood`, counted from 1.
double GetHigherCost(int deck, double maximumFood, int rank);

}  // namespace UnitController
