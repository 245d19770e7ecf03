/*
 * Plays the hand as a coroutine: Show stores the arguments and starts Animate, and Update steps it
 * on. A round hides the listed widgets, fades and scales the hand in at the start, slides it to
 * the end and waits there. With repeat set, rounds follow one another until Hide drops the
 * routine; otherwise the hand hides itself after the first.
 */
#include "game/shared/hand/TutorialHandController.h"

#include "engine/core/Time.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(TutorialHandController)

void TutorialHandController::Show(const InitArguments& arguments) {
    SetActive(true);
    // Stored before Animate starts, because the routine reads its places and settings through
    // references into this member.
    initArguments = arguments;
    animation_ = Animate();
    animation_.Step();
}

void TutorialHandController::Hide() {
    animation_ = {};
    SetActive(false);
    if (forceTutorial) forceTutorial->Hide();
}

static float Part(float elapsed, float duration) {
    return duration > 0 ? std::clamp(elapsed / duration, 0.0f, 1.0f) : 0;
}

static Routine Wait(float seconds) {
    for (float elapsed = 0; elapsed < seconds; co_await NextFrame()) elapsed += Time::Delta();
}

Routine TutorialHandController::Animate() {
    const Settings& settings = initArguments.settings;
    const Vec3 &from = initArguments.startLocalPosition, &to = initArguments.endLocalPosition;  // they may move
    for (bool again = true; again; again = initArguments.repeat) {
        const int64_t begun = Time::Frame();
        QzUtil::Hide(widgetsToHide);
        handContainer->SetLocalPosition(from);
        QzUtil::Show(handContainer);

        if (settings.scaleInDuration > 0) {
            // The test comes before the frame's time is added, so the last pass overshoots and
            // Part caps it at 1. With 0.5 s and frames of 0.2 s the parts are 0.4, 0.8 and 1.
            for (float elapsed = 0; elapsed <= settings.scaleInDuration; co_await NextFrame()) {
                elapsed += Time::Delta();
                const float part = Part(elapsed, settings.scaleInDuration);
                QzUtil::SetAlpha(handAlpha, std::lerp(settings.alphaHandFrom, settings.alphaHandTo, part));
                handContainer->SetLocalScale(
                    std::lerp(settings.scaleHandFrom, settings.scaleHandTo, settings.scaleInCurve.At(part)));
            }
            co_await Wait(settings.delayAfterScale);
        }

        // Drops the streak of the last round, since the hand has just jumped back to the start.
        if (trail) trail->Clear();
        QzUtil::Show(trail);
        if (glm::distance(from, to) >= 0.00001f) {
            // Needed when the scale-in was skipped, which would leave the hand at whatever scale
            // it had.
            handContainer->SetLocalScale(settings.scaleHandTo);
            for (float elapsed = 0; elapsed <= settings.moveDuration; co_await NextFrame()) {
                elapsed += Time::Delta();
                const float part = Part(elapsed, settings.moveDuration);
                QzUtil::SetAlpha(handAlpha, std::lerp(settings.fromAlphaMove, settings.toAlphaMove, part));
                handContainer->SetLocalPosition(from + (to - from) * settings.moveCurve.At(part));
            }
        }
        co_await Wait(settings.waitOnDestination);
        // With every duration at 0 the round never suspends, and a repeating one would loop
        // forever inside a single Step.
        if (initArguments.repeat && Time::Frame() == begun) co_await NextFrame();  // nothing took any time
    }
    Hide();
}
