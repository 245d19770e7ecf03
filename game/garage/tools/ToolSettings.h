#pragma once
#include "game/shared/hand/TutorialHandController.h"

/// How a handle moves that waits to be dragged.
struct DragButtonSettings {
    FIELDS(DragButtonSettings, engine::Record, bobDuration, bobDisplace, animationCurve, pressScale)
    float bobDuration = 0, bobDisplace = 0;  // towards the ring and back
    engine::Curve animationCurve;            // over that duration
    float pressScale = 1.3f;
};

/// What the garage takes from the settings that it shares with the classic board.
namespace ToolSettings {
const DragButtonSettings& DragButton();
const TutorialHandController::Settings& Hand();
}  // namespace ToolSettings
