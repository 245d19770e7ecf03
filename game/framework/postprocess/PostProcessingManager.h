#pragma once
#include "engine/core/Application.h"
#include "engine/core/Event.h"

/// The blur of the scene behind open panels. Requests are counted: it is on while there is one.
class PostProcessingManager {
public:
    static void ShowBlurredBack();
    static void HideBlurredBack();
    static bool IsOpen() { return *count_ > 0; }

    /// It went on or off. The garage hides what would shine through.
    inline static engine::PerRun<engine::Event<bool>> Switched;

private:
    inline static engine::PerRun<int> count_;
};
