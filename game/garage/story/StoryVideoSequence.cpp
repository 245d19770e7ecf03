#include "game/garage/story/StoryVideoSequence.h"

#include "game/garage/camera/CarCamera.h"
#include "game/garage/camera/CarShadowCtrl.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/shared/QzUtil.h"

REGISTER(StoryVideoSequence)

using namespace engine;

void StoryVideoSequence::Show(std::function<void()> onComplete, const Ref<CarScene>& carScene) {
    carScene_ = carScene;
    wheels_ = CarWheels(*carScene->carModel);
    SetActive(true);
    if (!carShadowCtrl) carShadowCtrl = carScene->carModel->GetInChildren<CarShadowCtrl>(true);
    if (carShadowCtrl) {
        carShadowCtrl->SetWheelsShadowParentToCar();
        carShadowCtrl->CarExhaustSwitch(true);
    }
    SetCarToTransform(*carScene);
    StartUntilHidden(Run(std::move(onComplete)));
}

void StoryVideoSequence::SetCarToTransform(const CarScene& carScene) const {
    carScene.carModel->SetActive(!hideCarWhilePlaying);
    carScene.camera->mainCamera->SetEnabled(!hideMainCameraWhilePlaying);
}

Routine StoryVideoSequence::Run(std::function<void()> onComplete) {
    for (const float end = Duration() - overlapTime; Elapsed() < end; co_await NextFrame()) Follow();
    Follow();
    wheels_.TurnBack();
    if (carShadowCtrl) carShadowCtrl->CarExhaustSwitch(false);
    QzUtil::Call(onComplete);
}

void StoryVideoSequence::Follow() {
    if (!transformThatCarWillFollow) return;
    Object& car = carScene_->carModel->GetObject();
    const float way = glm::distance(transformThatCarWillFollow->Position(), car.Position());
    CarCamera::SetTheSameTrans(car, *transformThatCarWillFollow);
    if (way > 0.01f) wheels_.Turn(120 * Time::Delta());
}

void StoryVideoSequence::OnDisable() {
    Timeline::OnDisable();
    if (!carScene_ || !carScene_->IsActive()) return;  // hidden with the whole garage: it ends when that is back
    const Ref<CarScene> scene = std::exchange(carScene_, nullptr);
    wheels_.TurnBack();
    if (carShadowCtrl) carShadowCtrl->CarExhaustSwitch(false);
    scene->carModel->SetActive(true);
    scene->camera->RealCameraSwitch(scene->camera->canTouch);
    if (theLastTimelineCamera) scene->camera->ComeBackFrom(*theLastTimelineCamera);
}
