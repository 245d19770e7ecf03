/*
 * Joins the loaded car, its camera and the tools, and gives other code simple calls to move the
 * camera, place things over the car, offer looks and talk to the player. SetRoom comes first: it
 * stores the scene from which the camera and the car model are then taken. Several camera helpers
 * have a neutral answer for the time before that. The camera's departed and arrived events raise
 * and lower the mask that blocks touches.
 */
#include "game/garage/tools/CarWorkbench.h"

#include "engine/ui/Interface.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/camera/ExplodeSlider.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/story/TalkingDialog.h"
#include "game/garage/tools/CarConfirmPurchase.h"
#include "game/garage/tools/CarSprayTool.h"
#include "game/garage/tools/CarVariationPanel.h"
#include "game/garage/tools/ScrewdriverTool.h"
#include "game/garage/tools/ToolSettings.h"
#include "game/shared/input/InputHandler.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"

REGISTER(CarWorkbench)

using namespace engine;

void CarWorkbench::SetRoom(LoadedAsset room) {
    activeRoom = std::move(room);
    scene()->carModel->InitForRuntime();
    slider->Reset();
    // A mask raised for an earlier journey must not stay over the new car.
    HideBlockMask();
    CarCamera& camera = *scene()->camera;
    camera.Init(inputHandler);
    camera.departed.Add(this, [this](float duration) {
        // Kept after arrival, so that a guide can wait as long as the journey took.
        showGuideDelay = duration;
        ShowBlockMask();
    });
    camera.arrived.Add(this, &CarWorkbench::HideBlockMask);
}

Ref<CarCamera> CarWorkbench::Camera() const { return scene() ? scene()->camera : nullptr; }

Vec3 CarWorkbench::TransformWorldCarPointToLocalUIPosition(Vec3 worldPoint) const {
    if (!Camera()) return Vec3(0);
    return {Interface::ToLocal(GetObject(), Vec2(Camera()->WorldToScreenPoint(worldPoint))), 0};
}

bool CarWorkbench::IsFacingCamera(Vec3 forward) const {
    // The direction faces the camera when it runs against the view: a view of (0,0,1) and a
    // forward of (0,0,-1) give -1, so true. Exactly sideways gives 0, so false. Without a camera
    // everything counts as facing.
    return !Camera() || glm::dot(forward, Camera()->cameraForward()) < 0;
}

bool CarWorkbench::IsCameraMoving() const { return Camera() && !Camera()->canTouch; }
// Needs a loaded car, as the camera is used without a check.
Vec3 CarWorkbench::CameraUp() const { return Camera()->mainCamera->GetObject().Rotation() * Vec3(0, 1, 0); }

void CarWorkbench::AnimateCameraInto(std::string_view pose) const {
    if (const auto* found = Camera() ? Camera()->GetCarCamera(pose) : nullptr) Camera()->AnimateIntoSettings(*found);
}

void CarWorkbench::ShowBlockMask() { QzUtil::Show(blockMask); }
void CarWorkbench::HideBlockMask() { QzUtil::Hide(blockMask); }

void CarWorkbench::PutToolsAway() {
    QzUtil::Hide(variationPanel);
    QzUtil::Hide(confirmPurchase);
    QzUtil::Hide(screwdriverTool);
    QzUtil::Hide(sprayTool);
}

void CarWorkbench::ShowChange(const CarModelInfo::VariantGroup& group, float scale) const {
    CarModelSubpart::ShowChange(scene()->carModel->AllOwnedSubpartsInVariantGroup(group), scale);
}

// Takes the group by value, because the routine lives on after the caller's argument may be gone.
// The subparts hop at each change and once more on closing. The background stays off, so a tap on
// the input handler closes the panel.
Routine CarWorkbench::ChooseVariant(CarModelInfo::VariantGroup group) {
    AnimateCameraInto(group.cameraName);
    const auto pulse = [this](CarVariationPanel& panel) { ShowChange(panel.variantGroup(), 1); };
    variationPanel->Show(
        {.screen = this, .variantGroup = group, .onClosed = pulse, .onChange = pulse, .inputHandler = inputHandler});
    // Asks for the panel's own state, so a parent that is hidden meanwhile does not end the
    // choice.
    co_await Until([&] { return !variationPanel->GetObject().IsActiveSelf(); });
}

// Null without a navigation manager; Say and StopTalking then do nothing.
static Ref<TalkingDialog> Talker() {
    const auto screens = QzMatch3::NavigationManager::instance();
    return screens ? screens->GetObject<TalkingDialog>() : nullptr;
}

void CarWorkbench::Say(const std::string& line) const {
    if (const auto dialog = Talker()) dialog->ShowSingleLine(line);
}

void CarWorkbench::StopTalking() const {
    if (const auto dialog = Talker()) dialog->Hide();
}

void CarWorkbench::ShowHand(Vec3 place) const {
    // Start and end are the same place, so the hand taps instead of swiping. One that is already
    // shown is moved through its arguments and container, without a new Show.
    if (!tutorialHand->GetObject().IsActiveSelf())
        return tutorialHand->Show({place, place, true, ToolSettings::Hand()});
    tutorialHand->initArguments.startLocalPosition = tutorialHand->initArguments.endLocalPosition = place;
    tutorialHand->handContainer->SetLocalPosition(place);
}

void CarWorkbench::HideHand() const {
    if (tutorialHand->GetObject().IsActiveSelf()) tutorialHand->Hide();
}
