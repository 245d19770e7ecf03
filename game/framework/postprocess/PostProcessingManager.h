#pragma once
#include "engine/core/Event.h"

/// The blur of the scene behind open panels. Requests are counted: it is on while there is one.
class PostProcessingManager {
public:
    static void ShowBlurredBack();
    static void HideBlurredBack();
    static bool IsOpen();

    /// It went on or off. The garage hides what would shine through.
    static engine::Event<bool>& Switched();

    // --- the game itself calls none of these ---
    static void OnlyShowBlurredBack() { ShowBlurredBack(); }  // for dialogs that are no panels
    static void OnlyHideBlurredBack() { HideBlurredBack(); }
};
