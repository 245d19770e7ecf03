#include "game/framework/resource/ResourceManager.h"

#include "engine/core/Log.h"

using namespace engine;

REGISTER(ResourceManager)

void ResourceManager::InitResources(std::function<void(bool)> complete) {
    After(0, [this, complete = std::move(complete)] {
        isInit = true;
        for (const std::string& file : needed) {
            if (!Assets::FindFile(file).empty()) continue;
            Log::Error("The game's data lacks {}.", file);
            isInit = false;
        }
        complete(isInit);
    });
}
