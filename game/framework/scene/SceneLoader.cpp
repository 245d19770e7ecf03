#include "game/framework/scene/SceneLoader.h"

#include "engine/core/Log.h"
#include "game/framework/core/FrameworkException.h"

using namespace engine;

REGISTER(SceneLoader)

bool SceneLoader::Is(const std::string& name, Scene::State state) const {
    const auto scene = scenes.find(name);
    return scene != scenes.end() && scene->second->state == state;
}

void SceneLoader::LoadScene(const std::string& name, Loaded loadSceneCallback) {
    if (name.empty()) throw FrameworkException("Scene asset name is invalid.");
    if (SceneIsUnloading(name)) return Log::Warning("Scene asset '{}' is being unloaded.", name);
    if (SceneIsLoading(name)) return Log::Warning("Scene asset '{}' is being loaded.", name);
    if (SceneIsLoaded(name)) throw FrameworkException("Scene asset '" + name + "' is already loaded.");

    const Ref<SceneLoader> self = this;
    scenes[name] = World::Current().LoadScene(name, true, [self, name, loadSceneCallback](const Ref<Scene>& scene) {
        if (scene->state != Scene::State::Loaded) {
            Log::Error("Load scene failure, scene asset name '{}', error message '{}'.", name, scene->problem);
            if (!self) return;
            self->scenes.erase(name);
            return self->LoadSceneFailureEvent(name, scene->problem);
        }
        if (self) self->LoadSceneSuccessEvent(name, scene);
        if (loadSceneCallback) loadSceneCallback(scene);
    });
}

void SceneLoader::UnloadScene(const std::string& name) {
    if (name.empty()) throw FrameworkException("Scene asset name is invalid.");
    if (SceneIsUnloading(name)) throw FrameworkException("Scene asset '" + name + "' is being unloaded.");
    if (SceneIsLoading(name)) throw FrameworkException("Scene asset '" + name + "' is being loaded.");
    if (!SceneIsLoaded(name)) throw FrameworkException("Scene asset '" + name + "' is not loaded yet.");

    const Ref<SceneLoader> self = this;
    World::Current().UnloadScene(scenes[name], [self, name] {
        if (!self) return;
        self->scenes.erase(name);
        self->UnloadSceneSuccessEvent(name);
    });
}

void SceneLoader::Shutdown() {
    for (const auto& [name, scene] : scenes)
        if (scene->state == Scene::State::Loaded) World::Current().UnloadScene(scene);
    scenes.clear();
}
