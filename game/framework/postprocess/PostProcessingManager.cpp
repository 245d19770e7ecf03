#include "game/framework/postprocess/PostProcessingManager.h"

#include "engine/core/Application.h"
#include "engine/core/Tween.h"
#include "engine/render/Graphics.h"
#include "game/framework/postprocess/GaussianBlurParameter.h"

using namespace engine;

namespace {

struct Blur {
    int _blurRefCount = 0;
    Event<bool> switched;

    void UpdateBlurState() {
        const bool on = _blurRefCount > 0;
        GaussianBlurParameter& blur = *Single<GaussianBlurParameter>();
        if (std::exchange(blur.IsOpen, on) == on) return;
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
    ++Single<Blur>()->_blurRefCount;
    Single<Blur>()->UpdateBlurState();
}

void PostProcessingManager::HideBlurredBack() {
    Blur* blur = Single<Blur>();
    if (!blur || !Single<GaussianBlurParameter>()) return;  // the game ends
    blur->_blurRefCount = std::max(blur->_blurRefCount - 1, 0);
    blur->UpdateBlurState();
}

bool PostProcessingManager::IsOpen() { return Single<GaussianBlurParameter>()->IsOpen; }
Event<bool>& PostProcessingManager::Switched() { return Single<Blur>()->switched; }
