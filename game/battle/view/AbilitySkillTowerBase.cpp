#include "game/battle/view/AbilitySkillTowerBase.h"

COMPONENT(AbilitySkillTowerBase);
