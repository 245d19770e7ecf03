#pragma once
#include "engine/animation/Timeline.h"
#include "engine/render/Camera.h"
#include "game/garage/cars/CarWheels.h"

class CarScene;
class CarShadowCtrl;

/// A scene within the car's scene that plays when a story shows it. It may have a camera of its own, and take the car
/// along. What it shows stays until it is hidden.
class StoryVideoSequence : public engine::Timeline {
    FIELDS(StoryVideoSequence, engine::Timeline, hideCarWhilePlaying, hideMainCameraWhilePlaying, overlapTime,
           transformThatCarWillFollow, carShadowCtrl, theLastTimelineCamera)
public:
    bool hideCarWhilePlaying = false, hideMainCameraWhilePlaying = false;
    float overlapTime = 0;  // the story goes on so long before the end
    engine::Ref<engine::Object> transformThatCarWillFollow;
    engine::Ref<CarShadowCtrl> carShadowCtrl;           // the car's own when not set
    engine::Ref<engine::Camera> theLastTimelineCamera;  // the car's camera flies on from there afterwards

    void Show(std::function<void()> onComplete, const engine::Ref<CarScene>& carScene);
    void SetCarToTransform(const CarScene& carScene) const;

    void OnDisable() override;

private:
    engine::Routine Run(std::function<void()> onComplete);
    void Follow();

    engine::Ref<CarScene> carScene_;
    CarWheels wheels_;
};
