#include "game/framework/event/EventManager.h"

#include "game/framework/core/KnownType.h"

KNOWN_TYPE(EventManager)
