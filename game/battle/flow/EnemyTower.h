#pragma once
#include "game/battle/flow/TowerBase.h"

class EnemyTower : public TowerBase {};
