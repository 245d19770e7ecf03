#include "game/garage/cars/CarRunController.h"

#include "engine/core/Time.h"
#include "engine/render/MeshRenderer.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/LookAlong.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(CarRunController)

using namespace engine;

namespace {
constexpr int carReward = 111001;    // granted when the car was finished
constexpr float usualHeight = 1.5f;  // of a car for which the shots are made

float HeightOf(const Object& car) {
    float height = 0;
    for (const auto& piece : car.GetAllInChildren<MeshRenderer>())
        if (piece->model) height = std::max(height, piece->GetObject().ToWorld(piece->model->High()).y);
    return height;
}
}  // namespace

void CarRunController::Begin() {
    InitCar();
    Start(RunCar());
}

/// A copy of the car as the player made it; the garage keeps its own.
void CarRunController::InitCar() {
    carName->SetKey(CarsDB::instance()->Active()->displayName);
    const Ref<CarScene> garage = CarScene::Instance();
    if (!garage || !garage->carModel) return;
    const Ref<Object> car = Clone(Ref<Object>(&garage->carModel->GetObject()), carTrans);
    car->SetLocalPosition({0, 0, 0});
    car->SetLocalRotation({1, 0, 0, 0});
    wheels_ = CarWheels(*car);
    size_ = std::max(HeightOf(*car) / usualHeight, 1.f);
}

void CarRunController::Update() { wheels_.Roll(speed * Time::Delta()); }

Routine CarRunController::RunCar() {
    QzSoundSystem::Play(MusicType::CarMusic);
    QzSoundSystem::Play(SFXType::CarRunStart);
    Object& camera = eye->GetObject();
    for (const Shot& shot : shots) {
        QzUtil::SetActive(finale, &shot == &shots.back());
        eye->fieldOfView = glm::degrees(2 * std::atan(std::tan(glm::radians(shot.fieldOfView / 2)) * size_));
        for (float time = 0; time < shot.duration; time += Time::Delta()) {
            const Vec3 place = glm::mix(shot.from, shot.to, Evaluate(Ease::OutSine, time / shot.duration));
            camera.SetLocalPosition(place);
            camera.SetLocalRotation(LookAlong(shot.lookAt * size_ - place));
            co_await NextFrame();
        }
    }
    GetReward();
}

void CarRunController::GetReward() {
    std::vector<Reward> rewards;
    if (ABTestConfig::AdsConfigV26 != 3 && GameModule::RewardManager->TryGetRewards(carReward, rewards))
        GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards, RewardBgType::ShowCar});
    ProcedureManager::Flow().SetData(ProcedureData::IsShowCarEnd, true);
}
