#pragma once
#include "game/shared/match3/QuestCollectData.h"  // it has moved
