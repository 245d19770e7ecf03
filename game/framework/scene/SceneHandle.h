#pragma once

#include "engine/core/World.h"

enum class LoadSceneMode { Single, Additive };

/// One load of a scene from a package, whose assets it keeps until the scene is unloaded.
class SceneHandle : public engine::Managed {
public:
    SceneHandle(std::string sceneName, LoadSceneMode mode, bool suspended, int priority, std::string packageName);

    const std::string SceneName, PackageName;
    const int Priority;  // of loads that wait together, the higher one begins first

    /// False when there is no such scene; then it never loads.
    bool IsValid() const { return LastError().empty(); }
    bool IsDone() const { return scene_ && scene_->IsDone(); }
    float Progress() const { return IsDone() ? 1 : scene_ ? scene_->progress : 0; }
    const std::string& LastError() const { return scene_ ? scene_->problem : problem_; }
    const engine::Ref<engine::Scene>& SceneObject() const { return scene_; }
    engine::Event<> Completed;

    /// A suspended load waits until it is let go.
    bool IsSuspended() const { return suspended_; }

    void Begin();
    void Unload(std::function<void()> done);

    // --- the game itself calls none of these ---
    void UnSuspend() { suspended_ = false; }

private:
    LoadSceneMode mode_;
    bool suspended_;
    std::string problem_;
    engine::Ref<engine::Scene> scene_;
};
