#include "game/battle/view/UnitSkillIcon.h"

COMPONENT(UnitSkillIcon);
