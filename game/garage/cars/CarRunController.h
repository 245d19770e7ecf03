#pragma once
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "game/garage/cars/CarWheels.h"

/// Takes the finished car out into the country, looks at it from one side after the other, and hands over its reward.
class CarRunController : public engine::Component {
public:
    /// A flight of the camera beside the car.
    struct Shot {
        FIELDS(Shot, engine::Record, from, to, lookAt, fieldOfView, duration)
        engine::Vec3 from{0}, to{0}, lookAt{0, 0.6f, 0};
        float fieldOfView = 40, duration = 2.5f;
    };
    FIELDS(CarRunController, engine::Component, carTrans, eye, carName, speed, shots, finale)

    engine::Ref<engine::Object> carTrans;  // where the car drives
    engine::Ref<engine::Camera> eye;
    engine::Ref<engine::Label> carName;
    float speed = 14;  // of the road below the car
    std::vector<Shot> shots;
    engine::Ref<engine::Object> finale;  // shown with the last shot

    void Begin() override;
    void Update() override;

private:
    void InitCar();
    void GetReward();
    engine::Routine RunCar();

    CarWheels wheels_;
    float size_ = 1;  // larger cars need a wider view
};
