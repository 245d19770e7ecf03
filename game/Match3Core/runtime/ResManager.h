#pragma once
#include "engine/core/Assets.h"
#include "engine/core/Log.h"

namespace Match3Core {

/// Loads the board's assets by their paths below data/.
struct ResManager {
    /// None when there is none, or it cannot be read.
    template <class T> static engine::Ref<T> Load(std::string_view assetPath) {
        try {
            return engine::Assets::Get<T>(assetPath);
        } catch (const std::exception& error) {
            engine::Log::Error("{} could not be loaded: {}", assetPath, error.what());
            return {};
        }
    }
};

}  // namespace Match3Core
