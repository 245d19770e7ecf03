/*
 * Keeps the books on scenes by name while handles do the loading. A name moves from the loading
 * set to the loaded set in OnLoaded, and an unload puts it in the unloading set until the world
 * reports back. Added scenes keep their handles in a map, while the one that replaces all others
 * has a field of its own. Suspended handles wait in a list that OnUpdate works through by
 * priority.
 */
#include "game/framework/scene/SceneLoader.h"

#include "engine/core/Log.h"
#include "game/framework/core/FrameworkException.h"

using namespace engine;

REGISTER(SceneLoader)

Ref<SceneHandle> SceneLoader::GetSceneHandle(const std::string& name, LoadSceneMode sceneMode, bool suspendLoad,
                                             int priority, const std::string& packageName) {
    const auto handle = Make<SceneHandle>(name, sceneMode, suspendLoad, priority, packageName);
    // An invalid handle is never queued or begun; the caller has to check it.
    if (!handle->IsValid()) return handle;
    if (suspendLoad)
        suspended.push_back(handle);
    else
        handle->Begin();
    return handle;
}

// Only marks the handles; the next OnUpdate begins them, so that priorities still decide among
// those let go together.
void SceneLoader::UnSuspend(const std::string& name) {
    for (const auto& handle : suspended)
        if (handle->SceneName == name) handle->UnSuspend();
}

void SceneLoader::OnUpdate(float, float) {
    // The sort is stable, so loads of equal priority begin in the order they were asked for.
    std::ranges::stable_sort(suspended, std::greater(), [](const auto& handle) { return handle->Priority; });
    for (const auto& handle : suspended)
        if (!handle->IsSuspended()) handle->Begin();
    std::erase_if(suspended, [](const auto& handle) { return !handle->IsSuspended(); });
}

void SceneLoader::LoadScene(const std::string& name, LoadSceneMode sceneMode, Loaded loadSceneCallback,
                            bool suspendLoad, int priority, const std::string& packageName, std::any userData) {
    if (name.empty()) throw FrameworkException("Scene asset name is invalid.");
    // This check has to come first: a scene on its way out stays in the loaded set until it is
    // gone, and would otherwise run into the exception below.
    if (SceneIsUnloading(name)) return Log::Warning("Scene asset '{0}' is being unloaded.", name);
    if (SceneIsLoading(name)) return Log::Warning("Scene asset '{0}' is being loaded.", name);
    if (SceneIsLoaded(name)) throw FrameworkException("Scene asset '" + name + "' is already loaded.");
    const bool isMain = sceneMode == LoadSceneMode::Single;
    // While an earlier main scene is still loading, another one is dropped without an event or a
    // callback.
    if (isMain && m_CurrentMainScene && m_CurrentMainScene->IsValid() && !m_CurrentMainScene->IsDone()) return;

    const Ref<SceneHandle> handle = GetSceneHandle(name, sceneMode, suspendLoad, priority, packageName);
    (isMain ? m_CurrentMainScene : m_SceneHandles[name]) = handle;
    m_LoadingSceneAssetNames.insert(name);
    // A missing scene fails within this very call, so listeners must be in place before LoadScene.
    // The caller's callback is left out; only the failure event tells of it.
    if (!handle->IsValid()) return OnLoaded(*handle, {}, userData);
    Start(TellProgress(handle, userData));
    // The handle owns this event, so the listener keeps a plain pointer: a counted reference would
    // make the handle hold itself. The callback made in SceneHandle::Begin keeps it alive while
    // the event fires.
    handle->Completed.Add(this, [this, done = handle.Get(), loadSceneCallback, userData] {
        OnLoaded(*done, loadSceneCallback, userData);
    });
}

// Both parameters are taken by value because the routine goes on over many frames, long after its
// caller has returned.
Routine SceneLoader::TellProgress(Ref<SceneHandle> handle, std::any userData) {
    while (!handle->IsDone()) {
        co_await NextFrame();
        LoadSceneUpdateEvent(handle->SceneName, handle->Progress(), userData);
    }
}

void SceneLoader::OnLoaded(const SceneHandle& handle, const Loaded& callback, const std::any& userData) {
    // Copies, because erasing the map entry below may drop the last reference to the handle, and
    // with it the strings.
    const std::string name = handle.SceneName, error = handle.LastError();
    m_LoadingSceneAssetNames.erase(name);
    if (!handle.IsValid()) {
        m_SceneHandles.erase(name);
        Log::Error("Load scene failure, scene asset name '{0}', error message '{1}'.", name, error);
        return LoadSceneFailureEvent(name, error, userData);
    }
    // The name counts as loaded before anyone is told, so a listener may unload the scene straight
    // away.
    m_LoadedSceneAssetNames.insert(name);
    LoadSceneSuccessEvent(name, handle.SceneObject(), userData);
    if (callback) callback(handle.SceneObject());
}

void SceneLoader::UnloadScene(const std::string& name, const std::string&, std::any userData) {
    if (name.empty()) throw FrameworkException("Scene asset name is invalid.");
    if (SceneIsUnloading(name)) throw FrameworkException("Scene asset '" + name + "' is being unloaded.");
    if (SceneIsLoading(name)) throw FrameworkException("Scene asset '" + name + "' is being loaded.");
    if (!SceneIsLoaded(name)) throw FrameworkException("Scene asset '" + name + "' is not loaded yet.");
    // Taking the handle out of the map means HasSceneOutside stops counting the scene as soon as
    // its unload begins. Main scenes are not kept in this map.
    const auto handle = m_SceneHandles.extract(name);
    if (!handle) {
        UnloadSceneFailureEvent(name, userData);
        throw FrameworkException("Unload scene failure, scene asset name '" + name + "'.");
    }
    // Must come before the call, since the handle may run its callback at once, and that looks for
    // the name here.
    m_UnloadingSceneAssetNames.insert(name);
    handle.mapped()->Unload([self = Ref<SceneLoader>(this), name, userData] {
        // Shutdown empties the unloading set, so an unload that ends after it changes nothing and
        // fires no event.
        if (!self || !self->m_UnloadingSceneAssetNames.erase(name)) return;
        self->m_LoadedSceneAssetNames.erase(name);
        self->UnloadSceneSuccessEvent(name, userData);
    });
}

bool SceneLoader::HasSceneOutside(const std::string& packageName) const {
    return std::ranges::any_of(m_SceneHandles, [&](const auto& one) { return one.second->PackageName != packageName; });
}

void SceneLoader::Shutdown() {
    for (const auto& [name, handle] : std::exchange(m_SceneHandles, {}))
        if (SceneIsLoaded(name)) handle->Unload({});
    m_LoadedSceneAssetNames.clear();
    m_LoadingSceneAssetNames.clear();
    m_UnloadingSceneAssetNames.clear();
}
