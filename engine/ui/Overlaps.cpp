/*
 * Holds only the macro line of a component without own members.
 */
#include "engine/ui/Overlaps.h"

COMPONENT(Overlaps);
