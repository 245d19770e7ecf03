/*
 * Stages the ride of a finished car. Begin clones the car from the garage scene, hangs its wheels
 * on turning mounts and moves the listening to the car. From then on the published methods drive
 * the show: the engine starts, clips follow one another, the picture blurs and the reward is
 * handed over. Both ways through GetReward end in EndShow, which tells the procedure flow that the
 * show is over.
 */
#include "game/garage/cars/CarRunController.h"

#include "engine/math/LookAlong.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/camera/CarShadowCtrl.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/model/Through.h"
#include "game/Match3Core/ui/WellDone.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/gifts/GiftBoxScreen.h"

using namespace engine;

/// Lets a clip or a button open the exhaust. No layout has one: the show does it by itself.
class OpenExhaust : public Component {
    FIELDS(OpenExhaust, Component, carRunController, OpenCarExhaust)
    Ref<CarRunController> carRunController;
    void OpenCarExhaust() { carRunController->OpenCarExhaust(); }
};

REGISTER(CarRunController)
REGISTER(OpenExhaust)

namespace {
/// Against the car for which the camera's ways are made.
float SizeOf(const Object& car) {
    Vec3 reach(0);
    // Only meshes below a CarModelPart count, so other things attached to the car do not push the
    // camera away.
    for (const auto& piece : car.GetAllInChildren<MeshRenderer>())
        if (piece->model && piece->GetInParents<CarModelPart>())
            reach = glm::max(reach, glm::abs(car.ToLocal(piece->GetObject().ToWorld(piece->model->High()))));
    // Height and length are compared, width is not. A reach of 2 in y and 3 in z gives 1.25 and
    // 1.5, so the result is 1.5; a small car stays at 1.
    return std::max({1.f, reach.y / 1.6f, reach.z / 2});
}

void EndShow() { ProcedureManager::Flow().SetData(ProcedureData::IsShowCarEnd, true); }

QzMatch3::NavigationManager& Screens() { return *QzMatch3::NavigationManager::instance(); }

// Follows the WellDoneScreen as its onComplete. The show is reported as over only when the gift
// box has completed too.
void ShowGiftBox() {
    Screens().Pop(true);
    Screens().GetObject<GiftBoxScreen>()->Show({.boxType = 1,
                                                .title = "Car Complete",
                                                .onComplete =
                                                    [] {
                                                        Screens().Pop(false);
                                                        EndShow();
                                                    },
                                                .giftsDefinition = CarsDB::instance()->Active()->giftDefinition,
                                                .isGranted = true});
}
}  // namespace

void CarRunController::Begin() {
    for (const auto& listener : FindAll<AudioListener>())
        if (listener->GetObject().tag == "AudioManager") mainAudioListener = listener;
    InitCar();
}

// The two listeners are switched in opposite directions, so that one takes over from the other.
// OnDestroy calls this with false as well, which gives the sound back even if GetReward never ran.
void CarRunController::ListenFromCar(bool on) const {
    if (mainAudioListener) mainAudioListener->SetEnabled(!on);
    if (audioListener) audioListener->SetEnabled(on);
}

void CarRunController::ChangeLayer(Object& transform, int layer) {
    for (const Ref<Object>& child : transform.Children()) ChangeLayer(*child, layer);
    transform.layer = layer;
}

/// A copy of the car as the player made it; the garage keeps its own.
void CarRunController::InitCar() {
    carName->SetKey(CarsDB::instance()->Active()->displayName);
    QzSoundSystem::Play(MusicType::CarMusic);
    const Ref<CarScene> garage = CarScene::Instance();
    // Without a car to copy, only the name and the music are set, and carShadowCtrl stays empty,
    // so the exhaust calls do nothing.
    if (!garage || !garage->carModel) return;
    const Ref<Object> car = Clone(Ref<Object>(&garage->carModel->GetObject()), carTrans);
    ChangeLayer(*car, ObjectLayer("ShowCar"));
    // The clone brings its place from the garage along; clearing it puts the car exactly onto
    // carTrans.
    car->SetLocalPosition(Vec3(0));
    car->SetLocalAngles(Vec3(0));
    car->SetLocalScale(1);
    QzUtil::Show(car->Find("Driver_ignore"));
    eyeRig->SetLocalScale(SizeOf(*car));

    const auto shadows = car->GetInChildren<CarShadowCtrl>(true);
    const auto wheels = shadows ? shadows->Get<CarModelPart>() : nullptr;
    if (!wheels) return;
    carWheelTrans->SetLocalScale(garage->showWheelScale);
    for (size_t mounted = 0; const auto& wheel : wheels->subparts) {
        // A subpart marked as removing uses up no mount, and wheels beyond the last mount stay on
        // the car's own part.
        if (wheel->subpartInfo.removing || mounted == wheelList.size()) continue;
        Object &mount = *wheelList[mounted++], &object = wheel->GetObject();
        // The mount must take over the wheel's position before SetParent, because afterwards that
        // position is relative to the mount's child. A wheel at (0.8, 0.3, 1.2) moves its mount
        // there and then sits at zero inside it. Each mount needs at least one child.
        mount.SetLocalPosition(object.LocalPosition());
        object.SetParent(mount.Children().at(0).Get());
        object.SetLocalPosition(Vec3(0));
    }
    ListenFromCar(true);
    carShadowCtrl = shadows;
    carShadowCtrl->ResetAllWheelsShadow();
    OpenCarExhaust();
}

void CarRunController::LateUpdate() {
    // The target lies 0.7 above the rig in the rig's own space, so it rises with the scale from
    // InitCar: at 1.5 it is 1.05 up.
    eye->GetObject().SetRotation(LookAlong(eyeRig->ToWorld({0, 0.7f, 0}) - eye->Position()));
}

void CarRunController::RunCar() {
    if (carAnim) carAnim->SetEnabled(true);
    QzSoundSystem::Play(SFXType::CarRunStart);
    // The handle is kept so that DepthAim can cancel a sound that has not started yet.
    if (!QzPlayerSettings::instance()->isSoundFXOff()) sound_ = After(carAudioDelay, [this] { carAudio->Play(); });
}

void CarRunController::DepthAim() {
    // The pending start goes first; otherwise the sound could still begin after the source was
    // stopped.
    if (sound_) sound_->Stop();
    carAudio->Stop();
    Start(Depth());
}

Routine CarRunController::Depth() {
    volume->SetEnabled(true);
    // The focal length grows to 20 within half a second, and the car's animation is switched off
    // only after that.
    co_await Through(0.5f, [this](float part) { volume->focalLength = part * 20; });
    if (carAnim) carAnim->SetEnabled(false);
}

void CarRunController::PlayNextTimelineAssets() {
    // Index 0 is the clip that runs from the beginning, so the first call plays index 1. With
    // three clips, a call at index 2 changes nothing.
    if (size_t(nowIndex) + 1 >= carRunAssets.size()) return;
    playableDirector->clip = carRunAssets[size_t(++nowIndex)];
    playableDirector->OnEnable();
}

void CarRunController::OpenCarExhaust() {
    if (carShadowCtrl) carShadowCtrl->CarExhaustSwitch(true);
}

void CarRunController::GetReward() {
    ListenFromCar(false);
    if (ABTestConfig::IsReducedGame())
        return Screens().GetObject<Match3Core::WellDoneScreen>()->Show(
            {.mainText = "Car Complete", .onComplete = ShowGiftBox, .animType = 1});
    std::vector<Reward> rewards;  // they were granted when the car was finished
    if (GameModule::RewardManager->TryGetRewards(CarsDB::completionReward, rewards))
        GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards, RewardBgType::ShowCar});
    // Reached without rewards too, so the flow gets its signal in either case.
    EndShow();
}
