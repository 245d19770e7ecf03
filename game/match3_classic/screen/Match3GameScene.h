#pragma once
#include "engine/core/World.h"
#include "game/match3_classic/game/Match3GameStarter.h"

namespace QzMatch3 {

/// What makes the boards of a stage, and the scene that was loaded for it, if one was.
struct Match3GameScene {
    FIELDS(Match3GameScene, engine::Record, starter)
    engine::Ref<engine::Scene> scene;
    engine::Ref<Match3GameStarter> starter;

    /// With the starter of the first root that has one; a scene may have none.
    static Match3GameScene Of(const engine::Ref<engine::Scene>& scene) {
        for (const engine::Ref<engine::Object>& root : scene->roots)
            if (const auto starter = root ? root->Get<Match3GameStarter>() : nullptr) return {scene, starter};
        return {scene, nullptr};
    }
};

}  // namespace QzMatch3
