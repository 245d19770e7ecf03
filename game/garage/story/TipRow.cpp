#include "game/garage/story/TipRow.h"

#include "game/shared/QzUtil.h"

using namespace engine;

void Tips::WidenFirstTo(const std::vector<Ref<Object>>& pictures, float width) {
    if (pictures.empty()) return;
    const float factor = width / pictures[0]->Size().x;
    for (const Ref<Object>& picture : pictures) picture->SetSize(picture->Size() * factor);
}

void Tips::Fly(const Ref<Object>& picture, Vec3 fromWorld, Vec3 toLocal, float duration, const Curve& ease) {
    Tween::KillAll(picture);
    picture->SetActive(true);
    picture->SetPosition(fromWorld);
    Tween::MoveLocal(picture, toLocal).Over(duration).Ease(ease);
}

void Tips::FadeIn(const Ref<Visual>& visual, float duration, Tween& last) {
    if (!visual) return;
    last.Complete();
    QzUtil::Show(visual);
    last = Tween::Fade(visual, std::exchange(visual->color.a, 0.f)).Over(duration);
}

void TipRow::SetSize() {
    Tips::WidenFirstTo(imageChildrenHorizontal, imageParent->Size().x / float(imageChildrenHorizontal.size()));
}

void TipRow::CalculateEndPositions() {
    const Rect row = imageParent->LocalRect();
    const size_t count = imageChildrenHorizontal.size();
    for (size_t i = 0; i < count; ++i)
        childEndPositionsHorizontal.push_back(
            {row.Min().x + row.size.x / float(count) * (float(i) + 0.5f), row.Center().y, 0});
}

void TipRow::HidePictures() {
    if (imageChildrenHorizontal.empty()) imageChildrenHorizontal = imageParent->Children();
    QzUtil::Hide(imageChildrenHorizontal);
    QzUtil::Hide(closeTipTextImage);
}

Routine TipRow::ShowRow() {
    for (size_t i = 0; i < imageChildrenHorizontal.size(); ++i) {
        const Vec3 start = childStartPositionHorizontal ? childStartPositionHorizontal->Position()
                                                        : imageParent->ToWorld({imageParent->LocalRect().Max(), 0});
        Tips::Fly(imageChildrenHorizontal[i], start, childEndPositionsHorizontal[i], durationHorizontal,
                  easeCurveHorizontal);
        if (intervalTime > 0) co_await Seconds(intervalTime);
    }
}

Routine TipRow::ShowCloseText() {
    co_await Seconds(startWaitingTime);
    Tips::FadeIn(closeTipTextImage, imageColorADuration, closeTextFade_);
}
