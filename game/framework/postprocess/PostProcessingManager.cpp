#include "game/framework/postprocess/PostProcessingManager.h"

#include "engine/core/Application.h"
#include "engine/core/Tween.h"
#include "engine/render/Graphics.h"
#include "game/framework/postprocess/GaussianBlurParameter.h"

using namespace engine;

namespace {

struct Blur {
    int requests = 0;
    Event<bool> switched;

    void Switch(bool on) {
        GaussianBlurParameter& blur = *Single<GaussianBlurParameter>();
        blur.IsOpen = on;
        float& shown = Application::Current().graphics->sceneBlur;
        Tween::KillAll("scene blur");
        Tween::Value(shown, blur.Radius(), [&shown](float value) { shown = value; })
            .Over(0.25f)
            .RealTime()
            .Id("scene blur");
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

bool PostProcessingManager::IsOpen() { return Single<GaussianBlurParameter>()->IsOpen; }
Event<bool>& PostProcessingManager::Switched() { return Single<Blur>()->switched; }
