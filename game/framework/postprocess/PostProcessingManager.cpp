#include "game/framework/postprocess/PostProcessingManager.h"

#include "engine/core/Application.h"
#include "engine/core/Tween.h"
#include "engine/render/Graphics.h"

using namespace engine;

namespace {

constexpr float radius = 14;

struct Blur {
    int requests = 0;
    Event<bool> switched;

    void Switch(bool on) {
        float& shown = Application::Current().graphics->sceneBlur;
        Tween::KillAll("scene blur");
        Tween::Value(shown, on ? radius : 0, [&shown](float value) { shown = value; }).Over(0.25f).RealTime().Id("scene blur");
        switched(on);
    }
};

}  // namespace

void PostProcessingManager::ShowBlurredBack() {
    if (++Single<Blur>()->requests == 1) Single<Blur>()->Switch(true);
}

void PostProcessingManager::HideBlurredBack() {
    Blur& blur = *Single<Blur>();
    if (blur.requests > 0 && --blur.requests == 0) blur.Switch(false);
}

bool PostProcessingManager::IsOpen() { return Single<Blur>()->requests > 0; }
Event<bool>& PostProcessingManager::Switched() { return Single<Blur>()->switched; }
