#include "game/garage/tools/CarSprayTool.h"

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/math/LookAlong.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Interface.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/DrillModel.h"
#include "game/garage/tools/PaintTransformation.h"
#include "game/garage/tools/SprayedCoat.h"
#include "game/shared/QzUtil.h"

REGISTER(CarSprayTool)

using namespace engine;

namespace {
constexpr float puffsApart = 25;  // units of the display

Vec2 Window() { return {Graphics::Current().Width(), Graphics::Current().Height()}; }
}  // namespace

CarScene& CarSprayTool::Scene() const { return *initArguments.screen->scene(); }

void CarSprayTool::Init(InitArguments arguments) {
    initArguments = std::move(arguments);
    currentFillPercentage = 0;
    SetActive(true);
    sprayTool->Init([this](Vec2 position) { OnDrag(position); });
    sprayTool->GetObject().SetLocalPosition(Vec3(0));
    sprayTool->dragState.lastScreenPosition = glm::floor(Window() / 2.f);
    UpdateFill(0);

    const PaintTransformation& paint = *initArguments.paintTransformation;
    const Ref<SprayedCoat> coat = paint.Get<SprayedCoat>();
    const Ref<DrillModel> tool = GetSandBlasterModel(&Scene());
    tool->SetPressed(false);
    tool->InitWithVariant(paint.toolVariantIndex, paint.baseColorTexture);
    if (coat) coat->Prepare(tool->paintTexture);
    tool->SetColorToParticles(paint.particleColor.value_or(coat ? coat->CoatColor() : Color()));
    UpdateSandBlasterPosition(sprayTool->dragState.lastScreenPosition);
    QzUtil::Hide(targetTransform);
    QzUtil::SetActive(guidePanel, Scene().car1NewBodyClean && Scene().car1NewBodyClean->IsActive());
}

Ref<DrillModel> CarSprayTool::GetSandBlasterModel(const Ref<CarScene>& carScene) {
    if (!sandBlasterModel_) sandBlasterModel_ = carScene->CreateFromTemplate<DrillModel>(sandBlasterTemplate);
    return sandBlasterModel_;
}

void CarSprayTool::UpdateFill(float percentage) {
    const float part = fillTreshold > 0 ? std::clamp(percentage / fillTreshold, 0.0f, 1.0f) : 0;
    fillImage->Set(part);
    fillText->text = fmt::format("{}%", int(part * 100));
}

void CarSprayTool::UpdateSandBlasterPosition(Vec2 screenPos) {
    if (!sandBlasterModel_) return;
    const CarCamera& camera = *Scene().camera;
    sandBlasterModel_->Show(camera.mainCamera->ToWorld(screenPos, 2), LookAlong(camera.cameraForward()));
}

bool CarSprayTool::Spray(Vec2 screenPosition) {
    const Ref<SprayedCoat> coat = initArguments.paintTransformation->Get<SprayedCoat>();
    const Ray ray = Scene().camera->ScreenPointToRay(screenPosition);
    const float distance = coat ? coat->Cast(ray) : -1;
    if (distance > 0) HandleHitPoint(ray.origin + ray.direction * distance);
    return distance > 0;
}

void CarSprayTool::OnDrag(Vec2 screenPosition) {
    const Vec2 from = sprayTool->dragState.isDragging ? sprayTool->dragState.lastScreenPosition : screenPosition;
    const int puffs = 1 + int(glm::distance(from, screenPosition) / (puffsApart * Window().y / 1080));
    for (int i = 1; i < puffs; ++i) Spray(glm::mix(from, screenPosition, float(i) / float(puffs)));
    if (Spray(screenPosition)) PlaceMarker(screenPosition);
    UpdateSandBlasterPosition(screenPosition);
}

/// Where the finger does not hide it.
void CarSprayTool::PlaceMarker(Vec2 screenPosition) {
    const Vec2 size = targetTransform->Parent()->Size(), place = size * (screenPosition / Window() - 0.5f);
    targetTransform->SetLocalPosition({place.x + (place.x > -0.25f * size.x ? -100 : 100), place.y, 0});
}

void CarSprayTool::HandleHitPoint(Vec3 worldPoint) {
    const auto coat =
        initArguments.paintTransformation ? initArguments.paintTransformation->Get<SprayedCoat>() : nullptr;
    if (!coat) return;
    coat->Spray(worldPoint);
    currentFillPercentage = coat->ChangedRatio() * Scene().sprayFactor;
    UpdateFill(currentFillPercentage);
}

void CarSprayTool::HandleCamera(Vec2 screenPosition) const {
    if (viewportBoundsX == 1) return;
    const Vec2 away = Scene().camera->ScreenToViewPortPoint(screenPosition) * 2.f - 1.f;
    const auto beyond = [](float far, float bound) {
        return bound == 1 ? 0 : std::copysign(std::clamp((std::abs(far) - bound) / (1 - bound), 0.f, 1.f), far);
    };
    const Vec2 push(beyond(away.x, viewportBoundsX), beyond(away.y, viewportBoundsY));
    if (push != Vec2(0)) Scene().camera->Move(push * viewportSpeed * Time::Delta());
}

void CarSprayTool::Update() {
    if (!sandBlasterModel_) return;
    const bool pressed = sprayTool->dragState.isDragging;
    if (pressed) {
        HandleCamera(sprayTool->dragState.lastScreenPosition);
        Spray(sprayTool->dragState.lastScreenPosition);  // the car may turn below a finger that stays
    } else if (currentFillPercentage >= fillTreshold) {
        return ButtonCallback_OnFinish();
    }
    QzUtil::SetActive(targetTransform, pressed);
    sandBlasterModel_->SetPressed(pressed);
    if (currentFillPercentage != 0) CloseGuidePanel();
}

/// At its mark, which stays in the picture when the window changes.
void CarSprayTool::LateUpdate() { UpdateSandBlasterPosition(Interface::WindowPosition(sprayTool->GetObject())); }
void CarSprayTool::CloseGuidePanel() { QzUtil::Hide(guidePanel); }

void CarSprayTool::ButtonCallback_OnFinish() {
    if (sandBlasterModel_) Destroy(Ref<Object>(&std::exchange(sandBlasterModel_, {})->GetObject()));
    QzUtil::Call(std::exchange(initArguments.onDone, {}));
}

void CarSprayTool::OnDisable() { QzUtil::Hide(sandBlasterModel_); }
