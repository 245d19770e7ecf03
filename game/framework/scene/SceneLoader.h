#pragma once
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/World.h"
#include "game/framework/core/FrameworkModule.h"

/// Loads the scenes that come and go beside the garage, and knows which of them are there.
class SceneLoader : public FrameworkModule {
    FIELDS(SceneLoader, engine::Component)

    using Loaded = std::function<void(engine::Ref<engine::Scene>)>;

    /// Adds a scene. One that is on its way, in or out, is left alone. A scene that cannot be loaded is reported by the
    /// failure event, and may be tried again.
    void LoadScene(const std::string& sceneAssetName, Loaded loadSceneCallback = {});
    void UnloadScene(const std::string& sceneAssetName);

    bool SceneIsLoading(const std::string& name) const { return Is(name, engine::Scene::State::Loading); }
    bool SceneIsLoaded(const std::string& name) const { return Is(name, engine::Scene::State::Loaded); }
    bool SceneIsUnloading(const std::string& name) const { return Is(name, engine::Scene::State::Unloading); }

    engine::Event<std::string, engine::Ref<engine::Scene>> LoadSceneSuccessEvent;
    engine::Event<std::string, std::string> LoadSceneFailureEvent;  // the name, and why
    engine::Event<std::string> UnloadSceneSuccessEvent;

    void Shutdown() override;

private:
    bool Is(const std::string& name, engine::Scene::State state) const;
    std::map<std::string, engine::Ref<engine::Scene>> scenes;
};
