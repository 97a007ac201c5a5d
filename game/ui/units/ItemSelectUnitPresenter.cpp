#include "game/ui/units/ItemSelectUnitPresenter.h"

COMPONENT(ItemSelectUnitPresenter);
