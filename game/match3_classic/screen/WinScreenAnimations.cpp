// No layout has one: WinScreen moves its stars and coins itself.
#include "game/match3_classic/screen/WinScreenAnimations.h"

#include "engine/core/Time.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(WinScreenAnimation)
REGISTER(StarConsumeAnimationStar)
REGISTER(StarConsumeAnimation)

namespace {
SettingsPart<StarConsumeAnimation::Settings> tuning{&Match3Settings::starConsumeSettings};

// Calls `pose` once a frame with the curve's value until the time is up. The last call reads the
// curve at exactly 1: with a duration of 0.5 and frames of 0.2 it is read at 0.4, 0.8 and 1. A
// duration of 0 goes straight to 1 without a division. The curve is held by reference across
// frames, so the caller must keep it alive.
Routine Over(float duration, const Curve& curve, std::function<void(float)> pose) {
    for (float elapsed = 0; elapsed <= duration; co_await NextFrame()) {
        elapsed += Time::Delta();
        pose(curve.At(elapsed < duration ? elapsed / duration : 1));
    }
}
}  // namespace

void WinScreenAnimation::ShowAnimation(std::function<void()> onMiddle, std::function<void()> onEnd) {
    SetActive(true);
    QzUtil::Show(animationTransform);
    animationAnimator->Play(stateNameToPlay);
    animation_ = Animate(std::move(onMiddle), std::move(onEnd));
}

Routine WinScreenAnimation::Animate(std::function<void()> onMiddle, std::function<void()> onEnd) {
    const auto isOver = [&] { return !animationAnimator->IsPlaying(stateNameToPlay); };
    // A state that ends before a frame catches its middle still gets onMiddle, and gets it before
    // onEnd.
    co_await Until([&] { return isOver() || animationAnimator->NormalizedTime() >= normalizedTimeOfMiddle; });
    QzUtil::Call(onMiddle);
    co_await Until(isOver);
    QzUtil::Call(onEnd);
    QzUtil::Hide(animationTransform);
    SetActive(false);
}

void StarConsumeAnimationStar::Init() const {
    QzUtil::Hide(whiteOutImage);
    QzUtil::SetAlpha(mainGroup, 1);
}

void StarConsumeAnimation::Show(InitParams initParams) {
    SetActive(true);
    animation_ = Animate(std::move(initParams));
    animation_.Step();
}

Routine StarConsumeAnimation::Animate(InitParams initParams) {
    // A copy, so that the curves Over refers to live as long as this routine.
    const Settings look = *tuning;
    Object& picture = star->GetObject();
    const Vec3 start(Vec2(GetObject().ToLocal(originStarTransform->Position())), 0);
    star->Init();
    co_await Over(look.moveDuration, look.moveCurve, [&](float way) {
        // The curve may swing outside 0 to 1: place and scale follow it there, but the alpha is
        // clamped.
        QzUtil::SetAlpha(star->mainGroup, glm::mix(1.f, look.moveEndAlpha, std::clamp(way, 0.f, 1.f)));
        picture.SetLocalPosition(start * (1 - way));
        picture.SetLocalScale(glm::mix(look.moveStartScale, look.moveEndScale, way));
    });
    // Puts the star on the middle even if the curve does not end at 1.
    picture.SetLocalPosition(Vec3(0));
    QzUtil::Show(star->whiteOutImage);
    co_await Over(look.scaleDuration, look.scaleCurve, [&](float way) {
        picture.SetLocalScale(glm::mix(look.moveEndScale, look.endScale, way));
        QzUtil::SetAlpha(star->mainGroup, look.moveEndAlpha * (1 - std::clamp(way, 0.f, 1.f)));
        QzUtil::SetAlpha(star->whiteOutImage, way * look.whiteoutAlphaEnd);
    });
    // Goes inactive first, so onEnd runs with the star already out of sight.
    SetActive(false);
    QzUtil::Call(initParams.onEnd);
}

}  // namespace QzMatch3
