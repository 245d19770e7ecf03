#pragma once
#include "engine/core/Enum.h"

/// Who speaks in stories and dialogs. Each of them brings a car.
ENUM(CharacterName, int, Mechanic, Racer, Farmer, Baker, Captain, Surfer, Professor, Singer, Ranger)
