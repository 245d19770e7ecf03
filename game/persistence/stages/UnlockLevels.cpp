/*
 * Fetches the unlock table from the configuration and pushes levels out of reach in the reduced
 * game.
 */
#include "game/persistence/stages/UnlockLevels.h"

#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/config/ConfigAsset.h"

const UnlockLevels& UnlockLevels::Table() { return *ConfigAsset<UnlockLevels>("UnlockLevels"); }
int UnlockLevels::UnlessReduced(int level) { return ABTestConfig::IsReducedGame() ? never : level; }
