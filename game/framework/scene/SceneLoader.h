#pragma once

#include <any>

#include "engine/core/Fields.h"
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/scene/SceneHandle.h"

// Each tells the scene's name first and the user data last.
using LoadSceneSuccessCallback = engine::Event<std::string, engine::Ref<engine::Scene>, std::any>;
using LoadSceneFailureCallback = engine::Event<std::string, std::string, std::any>;  // why
using LoadSceneUpdateCallback = engine::Event<std::string, float, std::any>;         // from 0 to 1
using LoadSceneDependencyAssetCallback =
    engine::Event<std::string, std::string, int, int, std::any>;  // which, of how many
using UnloadSceneSuccessCallback = engine::Event<std::string, std::any>;
using UnloadSceneFailureCallback = engine::Event<std::string, std::any>;

/// Loads the scenes that come and go beside the garage, and knows which of them are there.
class SceneLoader : public FrameworkModule {
    FIELDS(SceneLoader, engine::Component)

    using Loaded = std::function<void(engine::Ref<engine::Scene>)>;

    /// One that is on its way, in or out, is left alone. A scene that cannot be loaded is reported by the failure
    /// event, and may be tried again. The user data goes to the events.
    void LoadScene(const std::string& sceneAssetName, LoadSceneMode sceneMode, Loaded loadSceneCallback = {},
                   bool suspendLoad = false, int priority = 100, const std::string& packageName = "",
                   std::any userData = {});
    /// Adds a scene of the default package.
    void LoadScene(const std::string& sceneAssetName, Loaded loadSceneCallback = {}) {
        LoadScene(sceneAssetName, LoadSceneMode::Additive, std::move(loadSceneCallback));
    }
    void UnloadScene(const std::string& sceneAssetName, const std::string& packageName = "", std::any userData = {});

    /// Starts a load of which the loader keeps no list.
    engine::Ref<SceneHandle> GetSceneHandle(const std::string& sceneAssetName, LoadSceneMode sceneMode,
                                            bool suspendLoad, int priority, const std::string& packageName);

    bool SceneIsLoading(const std::string& name) const { return m_LoadingSceneAssetNames.contains(name); }
    bool SceneIsLoaded(const std::string& name) const { return m_LoadedSceneAssetNames.contains(name); }
    bool SceneIsUnloading(const std::string& name) const { return m_UnloadingSceneAssetNames.contains(name); }
    /// A scene of any other package is there, or on its way in.
    bool HasSceneOutside(const std::string& packageName) const;

    LoadSceneSuccessCallback LoadSceneSuccessEvent;
    LoadSceneFailureCallback LoadSceneFailureEvent;
    LoadSceneUpdateCallback LoadSceneUpdateEvent;                    // once a frame
    LoadSceneDependencyAssetCallback LoadSceneDependencyAssetEvent;  // our packages tell of none
    UnloadSceneSuccessCallback UnloadSceneSuccessEvent;
    UnloadSceneFailureCallback UnloadSceneFailureEvent;

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

    // --- the game itself calls none of these ---
    /// Lets a load go on that was asked for suspended.
    void UnSuspend(const std::string& sceneAssetName);

private:
    void OnLoaded(const SceneHandle& handle, const Loaded& callback, const std::any& userData);
    engine::Routine TellProgress(engine::Ref<SceneHandle> handle, std::any userData);

    std::set<std::string> m_LoadedSceneAssetNames, m_LoadingSceneAssetNames, m_UnloadingSceneAssetNames;
    std::map<std::string, engine::Ref<SceneHandle>> m_SceneHandles;  // of those that were added
    engine::Ref<SceneHandle> m_CurrentMainScene;                     // of the last that replaced all others
    std::vector<engine::Ref<SceneHandle>> suspended;
};
