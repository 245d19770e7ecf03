/*
 * Fades a canvas group, gives an image its sprite by path, and stretches a sprite over the main
 * camera's view. The fades share one state: FadeTo fills it, Update carries it on, and SetAlpha
 * drops it.
 */
#include "game/shared/view/ScreenHelpers.h"

#include "engine/core/Application.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/resource/LoadAsset.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(WideAspectBars)
REGISTER(CommonTools::RaycastArea)
REGISTER(ResizeSpriteToFitScreen)

void WideAspectBars::SetAlpha(float alpha) {
    // A fade still under way would overwrite the new alpha in the next Update.
    state = {};
    QzUtil::SetAlpha(canvasGroup, alpha);
}

void WideAspectBars::Hide() {
    SetAlpha(0);
    SetActive(false);
}

void WideAspectBars::FadeTo(float alpha) {
    SetActive(true);
    // Starting from the present alpha lets a fade turn round midway without a jump.
    state = {.isActive = true, .startAlpha = canvasGroup ? canvasGroup->Alpha() : 0, .endAlpha = alpha, .duration = 1};
}

void WideAspectBars::AnimateShow() {
    SetAlpha(0);
    FadeTo(1);
}

void WideAspectBars::AnimateHide() {
    FadeTo(0);
    // This has to follow FadeTo, which replaces the whole state.
    state.hideAtEnd = true;
}

void WideAspectBars::Update() {
    if (state.notActive()) return;
    state.time += Time::Delta();
    QzUtil::SetAlpha(canvasGroup,
                     std::lerp(state.startAlpha, state.endAlpha, std::min(state.time / state.duration, 1.f)));
    state.isActive = state.time < state.duration;
    if (state.notActive() && state.hideAtEnd) Hide();
}

void VellumExtension::SetSprite(const Ref<Image>& image, std::string_view spritePath) {
    if (spritePath.empty()) throw FrameworkException("Asset name is invalid! Name can't be empty!");
    image->sprite = LoadAsset<Sprite>(std::string(spritePath));
}

void ResizeSpriteToFitScreen::OnEnable() {
    const Ref<SpriteRenderer> sprite = Get<SpriteRenderer>();
    if (!sprite) return;
    GetObject().SetLocalScale(1);
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Graphics& window = *Application::Current().graphics;
    // The camera's size is half the height it sees: size 5 in a window of 1600 by 800 gives 20 by
    // 10.
    const Vec2 view = 2 * camera->size * Vec2(float(window.Width()) / float(window.Height()), 1);
    GetObject().SetLocalScale(Vec3(view / sprite->Bounds().size, 0));
}
