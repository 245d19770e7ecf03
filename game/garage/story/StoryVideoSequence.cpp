#include "game/garage/story/StoryVideoSequence.h"

#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarWheels.h"
#include "game/garage/model/CarModel.h"

REGISTER(StoryVideoSequence)

using namespace engine;

Routine StoryVideoSequence::Show(Ref<CarScene> carScene) {
    carScene_ = carScene;
    Object& car = carScene->carModel->GetObject();
    const CarWheels wheels(car);
    if (eye) carScene->camera->mainCamera->SetEnabled(false);
    SetActive(true);
    for (const float end = Duration() - overlapTime; Elapsed() < end; co_await NextFrame()) {
        if (!transformThatCarWillFollow) continue;
        const Vec3 way = transformThatCarWillFollow->Position() - car.Position();
        car.SetPosition(transformThatCarWillFollow->Position());
        car.SetRotation(transformThatCarWillFollow->Rotation());
        wheels.Roll(glm::dot(way, car.Rotation() * Vec3(0, 0, 1)));
    }
}

void StoryVideoSequence::OnDisable() {
    Timeline::OnDisable();
    const Ref<CarScene> scene = std::exchange(carScene_, nullptr);
    if (!scene || !eye) return;
    CarCamera& camera = *scene->camera;
    Object& view = camera.mainCamera->GetObject();
    view.SetPosition(eye->Position());
    view.SetRotation(eye->GetObject().Rotation());
    camera.mainCamera->fieldOfView = eye->fieldOfView;
    camera.mainCamera->SetEnabled(true);
    camera.AnimateIntoSettings(camera.settings, true);
}
