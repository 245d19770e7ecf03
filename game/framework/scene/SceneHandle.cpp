/*
 * Follows one scene from a check of its layout file through loading to unloading. Until Begin,
 * errors come from that check; afterwards progress and errors are read from the scene itself.
 */
#include "game/framework/scene/SceneHandle.h"

#include "engine/core/Assets.h"

using namespace engine;

SceneHandle::SceneHandle(std::string sceneName, LoadSceneMode mode, bool suspended, int priority,
                         std::string packageName)
    : SceneName(std::move(sceneName)),
      PackageName(std::move(packageName)),
      Priority(priority),
      mode_(mode),
      suspended_(suspended) {
    if (Assets::FindFile("scenes/" + SceneName + ".layout").empty()) problem_ = "there is no such scene";
}

void SceneHandle::Begin() {
    // The callback holds a reference to the handle, so Completed can still fire when nobody else
    // keeps it.
    scene_ = World::Current().LoadScene(SceneName, mode_ == LoadSceneMode::Additive,
                                        [self = Ref<SceneHandle>(this)](const Ref<Scene>&) { self->Completed(); });
}

void SceneHandle::Unload(std::function<void()> done) {
    if (scene_ && scene_->state == Scene::State::Loaded) return World::Current().UnloadScene(scene_, std::move(done));
    if (done) done();  // a scene that replaced all others has taken it away already
}
