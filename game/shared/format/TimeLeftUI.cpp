/*
 * Registers the component, whose behaviour sits inline in its header.
 */
#include "game/shared/format/TimeLeftUI.h"

REGISTER(TimeLeftUI)
