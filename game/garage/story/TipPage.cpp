#include "game/garage/story/TipPage.h"

#include "game/shared/QzUtil.h"

REGISTER(TipPage)
REGISTER(TipHorizontalLayoutGroupChildWidthController)

using namespace engine;

void TipHorizontalLayoutGroupChildWidthController::Begin() {
    After(0.01f, [this] { Tips::WidenFirstTo(childImages, panel->Size().x / 3); });
}

void TipPage::Awake() {
    if (imageChildVertical) childEndPositionVertical = imageChildVertical->LocalPosition();
}

void TipPage::OnEnable() {
    QzUtil::Hide(imageChildVertical);
    HidePictures();
    StartUntilHidden(Show());
}

Routine TipPage::Show() {
    Tips::FadeIn(backgroundMaskImage, backgroundMaskImageDuration, backgroundFade_);
    co_await Seconds(0.02f);
    if (std::exchange(isFirst, false)) {
        SetSize();
        CalculateEndPositions();
    }
    StartUntilHidden(ShowRow());
    if (imageChildVertical)
        Tips::Fly(imageChildVertical, childStartPositionVertical->Position(), childEndPositionVertical,
                  durationVertical, easeCurveVertical);
    co_await ShowCloseText();
}

void TipPage::OnDisable() {
    for (const Ref<Object>& picture : imageChildrenHorizontal) Tween::KillAll(picture);
    if (imageChildVertical) Tween::KillAll(imageChildVertical);
}
