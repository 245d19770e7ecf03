#include "game/events/common/EventBasics.h"

#include "game/persistence/stages/Match3StagesDB.h"

int PassedStages() { return Match3StagesDB::instance()->passedStages(); }
