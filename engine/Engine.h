#pragma once
// What most game code needs of the engine. Drawing, interface, sound and services have headers of their own.
#include "engine/core/Application.h"
#include "engine/core/Assets.h"
#include "engine/core/Call.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/core/Tween.h"
#include "engine/core/World.h"
