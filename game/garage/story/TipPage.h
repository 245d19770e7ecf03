#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

/// Explains something in pictures: each time the page is shown they fly to their places, one after the other.
class TipPage : public engine::Component {
    FIELDS(TipPage, engine::Component, imageParent, startOffset, durationHorizontal, intervalTime, startWaitingTime)
public:
    engine::Ref<engine::Object> imageParent;  // a layout that holds the pictures
    engine::Vec3 startOffset{500, 120, 0};    // from its place
    float durationHorizontal = 0.45f, intervalTime = 0.28f, startWaitingTime = 0.35f;

    void OnEnable() override { Start(Play()); }
    void OnDisable() override;

private:
    engine::Routine Play();
    std::vector<engine::Vec3> places_;
};
