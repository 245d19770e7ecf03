#pragma once
#include "engine/ui/Label.h"

/// What the player sees while a pretended video plays, on devices that have no advertising service.
class VideoScreen : public engine::Component {
    FIELDS(VideoScreen, engine::Component, parent, time, CloseVideo)
    engine::Ref<engine::Object> parent;
    engine::Ref<engine::Label> time;  // seconds left

    void Update() override;
    void CloseVideo();
};
