// No scene has one: a camera that is to draw over another's picture stands in that one's `stack`.
#include "game/ui_graphics/HalvexCameraFix.h"

#include "engine/core/Log.h"
#include "game/shared/navigation/NavigationManager.h"

using namespace engine;
using QzMatch3::NavigationManager;

REGISTER(HalvexCameraFix)
REGISTER(HalvexCameraAssist)
REGISTER(HalvexCameraAssistFix)

void HalvexCameraFix::OnEnable() {
    overlapCamera = GetObject().Get<Camera>();
    if (!overlapCamera) return Log::Warning("{}: there is no camera to lay over another", GetObject().Path());
    overlapCamera->overlay = true;
    const Ref<NavigationManager> navigation = NavigationManager::instance();
    baseCamera = navigation ? navigation->GetCamera() : Ref<Camera>();
    if (!baseCamera) return Log::Debug("zzz{}", GetObject().name);
    baseCamera->stack.insert(baseCamera->stack.begin(), overlapCamera);
}

void HalvexCameraFix::OnDisable() {
    // A camera that is being destroyed already reads as none.
    if (baseCamera)
        std::erase_if(baseCamera->stack, [&](const Ref<Camera>& one) { return !one || one == overlapCamera; });
}

void HalvexCameraAssist::OnEnable() {
    HalvexCameraFix::OnEnable();
    const auto bit = [](const char* layer) { return 1u << (unsigned(ObjectLayer(layer)) % 32); };
    if (overlapCamera) overlapCamera->layers = bit("3DRoom") | bit("3DRoomEnv");
}
