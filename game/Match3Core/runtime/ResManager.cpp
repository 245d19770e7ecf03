/*
 * Answers the game's resource manager once it is initialised, otherwise null, which makes Load use
 * the engine's assets.
 */
#include "game/Match3Core/runtime/ResManager.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/resource/ResourceManager.h"

namespace Match3Core {

IResourceManager* ResManager::Module() {
    return GameModule::Resource && GameModule::Resource->isInit ? GameModule::Resource.Get().Get() : nullptr;
}

}  // namespace Match3Core
