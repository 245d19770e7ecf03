#include "game/events/common/EventBasics.h"

#include "engine/input/Input.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/persistence/stages/Match3StagesDB.h"

int PassedStages() { return Match3StagesDB::instance()->passedStages(); }

bool IsDeveloperKeyPressed(const std::string& key) {
    return engine::Single<Match3Core::TestConfig>()->isEnableDebug && engine::Input::KeyPressed(key);
}
