/*
 * Registers the singleton component for notices, whose `Init` does nothing.
 */
#include "game/services/SystemNotificationController.h"

COMPONENT(SystemNotificationController);
