/*
 * Plays the growth of a plant through its stages, one pot for each. Follow notices a new level,
 * stops what is still running, shows the stage that was just completed and lets it grow in; the
 * pot's callback then plays the matching animation and switches to the new level. After the last
 * stage that switch waits for the "Back" animation to end.
 */
#include "game/match3_classic/views/pieces/GrowingElementBehaviour.h"

#include "engine/core/Time.h"
#include "game/match3_classic/model/Match3Settings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(GrowingElementPot)
REGISTER(GrowingElementBehaviour)

using engine::Routine;

namespace {
SettingsPart<GrowingElementPot::Settings> potSettings{&Match3Settings::growingElementPotSettings};
constexpr int lastStage = 2;
}  // namespace

void GrowingElementPot::SetActve(bool active) { QzUtil::SetActive(flowerTransform, active); }

void GrowingElementPot::AnimateIn(std::function<void()> callback) {
    // Stopping an earlier growth also drops its callback, which is then never called.
    StopRoutines();
    Start(DoAnimateIn(std::move(callback)));
}

Routine GrowingElementPot::DoAnimateIn(std::function<void()> callback) {
    const Settings settings = *potSettings;
    // Time advances before it is used, so the last pass goes beyond the duration and is cut to 1:
    // with 0.5 s and frames of 0.2 s the parts are 0.4, 0.8 and 1.
    for (float time = 0; time <= settings.scaleDuration;) {
        time += engine::Time::Delta();
        const float part = settings.scaleDuration > 0 ? std::min(time / settings.scaleDuration, 1.f) : 0;
        const float grown = glm::clamp(settings.scaleCurve.At(part), 0.f, 1.f);
        scaleTransform->SetLocalScale(glm::mix(settings.startScale, settings.endScale, grown));
        co_await engine::NextFrame();
    }
    if (callback) callback();
}

void GrowingElementPot::StopAnimation() {
    StopRoutines();
    scaleTransform->SetLocalScale(potSettings->endScale);
}

void GrowingElementBehaviour::SetLevel(int level) {
    // A level outside the list, such as -1, hides every pot.
    for (int i = 0; i < int(growingElements.size()); ++i) growingElements[size_t(i)]->SetActve(i == level);
}

const engine::Ref<GrowingElementPot>& GrowingElementBehaviour::GetElementPot(int index) const {
    return growingElements.at(size_t(std::clamp(index, 0, int(growingElements.size()) - 1)));
}

void GrowingElementBehaviour::StartAnimationFor(int elementIndex, int currentLevel) {
    GetElementPot(elementIndex)->AnimateIn([this, elementIndex, currentLevel] {
        animator->SetEnabled(true);
        if (elementIndex == lastStage) {
            animator->Play("Back");
            Start(PlayAnim(currentLevel));
        } else if (elementIndex == 0 || elementIndex == 1) {
            animator->Play(elementIndex == 0 ? "Paper" : "Daizi");
            SetLevel(currentLevel);
        }
    });
}

Routine GrowingElementBehaviour::PlayAnim(int currentLevel) {
    // The state's name is checked as well, so that the time of another state is not taken for the
    // end of "Back".
    co_await engine::Until([this] { return animator->CurrentState() == "Back" && animator->NormalizedTime() >= 1; });
    SetLevel(currentLevel);
}

void GrowingElementBehaviour::StopAllAnimations() {
    for (const auto& pot : growingElements) pot->StopAnimation();
    StopRoutines();
    animator->Play("Rest");
}

void GrowingElementBehaviour::Follow(const PieceLook& look, const SlotComponent*) {
    const int level = look.level - 1;
    if (shownLevel_ == level) return;
    const std::optional<int> before = std::exchange(shownLevel_, level);
    // Must come before the new growth, or the callback of an older one could still set its
    // outdated level.
    StopAllAnimations();
    if (!before) return SetLevel(level);
    // A pot that is back at its beginning has been through its last stage.
    const int grown = level > *before ? level - 1 : lastStage;
    // From level 0 to 1, pot 0 grows in and then gives way to pot 1. From 2 back to 0, pot 2 grows
    // in first.
    SetLevel(grown);
    StartAnimationFor(grown, level);
}

}  // namespace QzMatch3
