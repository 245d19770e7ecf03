#pragma once
#include "engine/core/Ease.h"
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"
#include "engine/render/TrailRenderer.h"
#include "engine/ui/CanvasGroup.h"

/// What leaves the screen together with the hand.
class HandOverlay {
public:
    virtual ~HandOverlay() = default;
    virtual void Hide() = 0;
};

/// The hand that shows what to do: it comes in at a place, slides to another one, and goes or starts over. Between two
/// equal places it taps.
class TutorialHandController : public engine::Component {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, scaleHandFrom, scaleHandTo, alphaHandFrom, alphaHandTo, scaleInDuration,
               scaleInCurve, delayAfterScale, moveDuration, moveCurve, waitOnDestination, fromAlphaMove, toAlphaMove)
        float scaleHandFrom = 2, scaleHandTo = 1;
        float alphaHandFrom = 0, alphaHandTo = 1;
        float scaleInDuration = 0.5f;  // 0: the hand is there at once, and there is no delay
        engine::Curve scaleInCurve;
        float delayAfterScale = 0;
        float moveDuration = 2;
        engine::Curve moveCurve;
        float waitOnDestination = 0;
        float fromAlphaMove = 1, toAlphaMove = 1;
    };
    struct InitArguments {
        engine::Vec3 startLocalPosition{0}, endLocalPosition{0};  // in the space of the hand's parent
        bool repeat = false;
        Settings settings;
    };
    FIELDS(TutorialHandController, engine::Component, widgetsToHide, handContainer, trail, handAlpha, forceTutorial)

    std::vector<engine::Ref<engine::Object>> widgetsToHide;  // whenever the hand comes in
    engine::Ref<engine::Object> handContainer;
    engine::Ref<engine::TrailRenderer> trail;
    engine::Ref<engine::CanvasGroup> handAlpha;
    engine::Ref<HandOverlay> forceTutorial;
    InitArguments initArguments;

    /// The hand is in its first place when this returns.
    void Show(const InitArguments& arguments);
    void Hide();

    void Update() override { animation_.Step(); }

    // --- the game itself calls none of these ---
    /// The hand stays where it is in the world.
    void SetHandParent(engine::Object* parent) { handContainer->SetParent(parent, true); }
    const Settings& settngs() const { return initArguments.settings; }

private:
    engine::Routine Animate();
    engine::Routine animation_;
};
