#include "game/garage/story/TipPage.h"

#include "engine/core/Tween.h"
#include "engine/ui/LayoutGroup.h"
#include "game/shared/QzUtil.h"

REGISTER(TipPage)
REGISTER(TipHorizontalLayoutGroupChildWidthController)

using namespace engine;

namespace {
/// All by the same factor.
void WidenFirstTo(const std::vector<Ref<Object>>& pictures, float width) {
    if (pictures.empty()) return;
    const float factor = width / pictures[0]->Size().x;
    for (const Ref<Object>& picture : pictures) picture->SetSize(picture->Size() * factor);
}

Tween FadeIn(const Ref<Visual>& visual, float duration) {
    if (!visual) return {};
    QzUtil::Show(visual);
    return Tween::Fade(visual, std::exchange(visual->color.a, 0.f)).Over(duration);
}

void Fly(const Ref<Object>& picture, Vec3 fromWorld, Vec3 toLocal, float duration, const Curve& ease) {
    picture->SetActive(true);
    picture->SetPosition(fromWorld);
    Tween::MoveLocal(picture, toLocal).Over(duration).Ease(ease);
}
}  // namespace

void TipHorizontalLayoutGroupChildWidthController::Begin() {
    After(0.01f, [this] { WidenFirstTo(childImages, panel->Size().x / 3); });
}

void TipPage::Awake() {
    if (imageChildrenHorizontal.empty()) imageChildrenHorizontal = imageParent->Children();
    if (imageChildVertical) childEndPositionVertical = imageChildVertical->LocalPosition();
}

void TipPage::SetSize() {
    WidenFirstTo(imageChildrenHorizontal, imageParent->Size().x / float(imageChildrenHorizontal.size()));
}

void TipPage::CalculateEndPositions() {
    const Rect row = imageParent->LocalRect();
    const auto layout = imageParent->Get<LayoutGroup>();
    if (layout) layout->Rebuild();
    for (float before = 0.5f; const Ref<Object>& picture : imageChildrenHorizontal) {
        const float x = row.Min().x + row.size.x * before++ / float(imageChildrenHorizontal.size());
        childEndPositionsHorizontal.push_back(layout ? picture->LocalPosition() : Vec3(x, row.Center().y, 0));
    }
    if (layout) layout->SetEnabled(false);  // it would close the gaps of those that are still to come
}

Routine TipPage::Show() {
    if (std::exchange(isFirst, false)) {
        if (!imageParent->Get<LayoutGroup>()) SetSize();
        CalculateEndPositions();
    }
    QzUtil::Hide(imageChildrenHorizontal);
    QzUtil::Hide(imageChildVertical);
    QzUtil::Hide(closeTipTextImage);
    fades_.push_back(FadeIn(backgroundMaskImage, backgroundMaskImageDuration));
    co_await Seconds(0.02f);
    Start(ShowRow());
    if (imageChildVertical)
        Fly(imageChildVertical, childStartPositionVertical->Position(), childEndPositionVertical, durationVertical,
            easeCurveVertical);
    co_await Seconds(startWaitingTime);
    fades_.push_back(FadeIn(closeTipTextImage, imageColorADuration));
}

Routine TipPage::ShowRow() {
    for (size_t i = 0; i < imageChildrenHorizontal.size(); ++i) {
        const Vec3 start = childStartPositionHorizontal ? childStartPositionHorizontal->Position()
                                                        : imageParent->ToWorld({imageParent->LocalRect().Max(), 0});
        Fly(imageChildrenHorizontal[i], start, childEndPositionsHorizontal[i], durationHorizontal, easeCurveHorizontal);
        if (intervalTime > 0) co_await Seconds(intervalTime);
    }
}

/// Fades are brought to their ends: the next showing takes their colours from there.
void TipPage::OnDisable() {
    for (const Ref<Object>& picture : imageChildrenHorizontal) Tween::KillAll(picture);
    if (imageChildVertical) Tween::KillAll(imageChildVertical);
    for (const Tween& fade : std::exchange(fades_, {})) fade.Complete();
}
