#pragma once
#include "engine/ui/BackKey.h"
#include "engine/ui/Label.h"

/// What the player sees while a pretended video plays, on devices that have no advertising service.
class VideoScreen : public engine::Component, public engine::BackKeyHandler {
    FIELDS(VideoScreen, engine::Component, parent, time, CloseVideo)
    engine::Ref<engine::Object> parent;
    engine::Ref<engine::Label> time;  // seconds left

    void Update() override;
    void CloseVideo();
    /// Does nothing, so that nobody loses the reward by a key; from the moment on when a video was asked for.
    bool TakeBackKey() override;
};
