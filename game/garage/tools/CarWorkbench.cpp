#include "game/garage/tools/CarWorkbench.h"

#include "engine/core/Layout.h"
#include "engine/ui/Interface.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/camera/ExplodeSlider.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/story/TalkingDialog.h"
#include "game/garage/tools/CarSprayTool.h"
#include "game/garage/tools/CarVariationPanel.h"
#include "game/garage/tools/ScrewdriverTool.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/QzUtil.h"

REGISTER(CarWorkbench)

using namespace engine;

void CarWorkbench::Awake() {
    confirmPurchase->workbench = variationPanel->workbench = screwdriverTool->workbench = sprayTool->workbench = this;
}

Vec3 CarWorkbench::TransformWorldCarPointToLocalUIPosition(Vec3 world) const {
    return camera ? Vec3(Interface::ToLocal(GetObject(), Vec2(camera->WorldToScreenPoint(world))), 0) : Vec3(0);
}

bool CarWorkbench::IsFacingCamera(Vec3 forward) const {
    return !camera || glm::dot(forward, camera->cameraForward()) < 0;
}
Vec3 CarWorkbench::CameraUp() const { return camera->mainCamera->GetObject().Rotation() * Vec3(0, 1, 0); }

void CarWorkbench::AnimateCameraInto(std::string_view pose) const {
    if (const auto found = camera ? camera->GetCarCamera(pose) : std::nullopt) camera->AnimateIntoSettings(*found);
}

Routine CarWorkbench::Confirm(CarConfirmPurchase::InitArguments drag) {
    const auto isDone = std::make_shared<bool>(false);
    drag.onSuccess = [isDone] { *isDone = true; };
    confirmPurchase->Show(drag);
    co_await Until([&] { return *isDone; });
}

Routine CarWorkbench::ChooseVariant(CarModelInfo::VariantGroup group) {
    AnimateCameraInto(group.cameraName);
    const auto pulse = [this, name = group.name] {
        CarModelSubpart::ShowChange(car->AllOwnedSubpartsInVariantGroup(name), 1);
    };
    variationPanel->Show({.variantGroup = group, .onClosed = pulse, .onChange = pulse});
    co_await Until([&] { return !variationPanel->GetObject().IsActiveSelf(); });
}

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

void CarWorkbench::ShowHand(Vec3 world) const {
    const Vec3 place = TransformWorldCarPointToLocalUIPosition(world);
    tutorialHand->Show({place, place, true, tutorialHandSettings});
}

void CarWorkbench::HideHand() const {
    if (tutorialHand->GetObject().IsActiveSelf()) tutorialHand->Hide();
}

Ref<Object> CarWorkbench::MakeTool(std::string_view layout) const {
    const Ref<Object> made = MakeFromLayout(layout, car->GetObject().Parent());
    QzUtil::SetLayerRecursively(made, car->GetObject().layer);
    return made;
}
