#include "game/garage/story/IntroSequence.h"

#include "game/garage/AssembleCarScreen.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/LookAlong.h"

REGISTER(IntroSequence)

using namespace engine;

void IntroSequence::Play() {
    const Ref<CarCamera> camera = CarScene::Instance()->camera;
    Object& eye = camera->mainCamera->GetObject();
    eye.SetPosition(Position());
    eye.SetRotation(LookAlong(lookAt - Position()));
    camera->AnimateIntoSettings(camera->settings, true);
    AssembleCarScreen::Instance()->HideLoaded();
    Start([camera]() -> Routine {
        co_await Until([&] { return !camera->IsMoving(); });
        AssembleCarScreen::Instance()->ShowLoaded();
    });
}
