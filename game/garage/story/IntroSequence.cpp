#include "game/garage/story/IntroSequence.h"

#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/garage/story/StoryVideoSequence.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"

REGISTER(IntroSequence)

using namespace engine;

void IntroSequence::Play() {
    bPlaying = true;
    SetActive(true);
    Start(Intro());
}

Routine IntroSequence::Intro() {
    const Ref<AssembleCarScreen> garage = AssembleCarScreen::Instance();
    const Ref<CarScene> scene = CarScene::Instance();
    garage->OnPlayIntroSequence();
    co_await Until(CarScene::IsCurtainRising);
    Object& car = scene->carModel->GetObject();
    const Vec3 place = car.Position();
    const Quat turn = car.Rotation();
    if (arrival) arrival->Show({}, scene);
    scene->camera->mainCamera->SetEnabled(false);
    co_await Seconds(duration);
    QzUtil::Hide(arrival);
    car.SetPosition(place);  // also when another screen broke the arrival off
    car.SetRotation(turn);
    scene->camera->ComeBackFrom(*cameraToAnimateFrom);
    if (greeting) {
        co_await Until([] { return ProcedureManager::Flow().IsIn<ProcedureMain>(); });
        QzMatch3::NavigationManager::instance()->GetObject<StoryDialogScreen>()->ShowStoryTimeline(
            {scene, greeting->storyTimeline()});
    } else {
        garage->Init();
    }
    SetActive(false);
}
