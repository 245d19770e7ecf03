#pragma once
#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"

/// Makes sure that the game's data is complete before anything stands on it. Assets are then loaded with `Assets::Get`.
class ResourceManager : public FrameworkModule {
    FIELDS(ResourceManager, engine::Component, needed)

    std::vector<std::string> needed;  // files without which the game cannot be played

    /// Answers in a later frame whether everything is there; it may be asked again.
    void InitResources(std::function<void(bool ready)> complete);
    bool isInit = false;
};
