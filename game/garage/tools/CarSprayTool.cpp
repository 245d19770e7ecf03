#include "game/garage/tools/CarSprayTool.h"

#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/DrillModel.h"
#include "game/garage/tools/PaintTransformation.h"
#include "game/shared/QzUtil.h"

REGISTER(CarSprayTool)

using namespace engine;

namespace {
constexpr float easier = 1.5f;  // the inside and the underside of a body count too, but nobody reaches them
constexpr float step = 25;      // units of the display between two puffs
constexpr Vec3 beside{0.34f, -0.2f, -0.3f};  // from what is sprayed to the tool, as the camera sees it
}  // namespace

void CarSprayTool::Init(const Ref<PaintTransformation>& paint, std::function<void()> onDone) {
    paint_ = paint;
    paint->Init();
    onDone_ = std::move(onDone);
    isSpraying_ = isDone_ = false;
    filled_ = 0;
    inputHandler->Clear();
    SetActive(true);
    UpdateFill();
    QzUtil::SetActive(guidePanel, CarsDB::instance()->IndexOf(CarsDB::instance()->Active()) == 0);
    if (!tool_) tool_ = workbench->Make<DrillModel>("tools/Sprayer");
    tool_->SetActive(true);
    tool_->InitWithVariant(size_t(paint->toolVariantIndex), paint->CoatColor());
    const Graphics& window = Graphics::Current();
    last_ = Vec2(window.Width(), window.Height()) / 2.0f;
}

void CarSprayTool::Update() {
    if (isDone_) return;
    const auto* finger = inputHandler->FirstDownPointer();
    if (finger) {
        if (!isSpraying_) last_ = finger->position;
        Spray(finger->position);
        TurnCar(finger->position);
    } else if (filled_ >= fillThreshold) {
        isDone_ = true;
        Start(Finish());
    }
    isSpraying_ = finger;

    // The tool points from beside the finger at what lies under it.
    const Ray ray = workbench->camera->ScreenPointToRay(last_);
    if (const float distance = paint_->Cast(ray); distance > 0) distance_ = distance;
    const Vec3 away = workbench->camera->mainCamera->GetObject().Rotation() * beside;
    tool_->Show(ray.origin + ray.direction * distance_ + away, -away, workbench->CameraUp());
    tool_->SetPressed(isSpraying_ && !isDone_);
}

void CarSprayTool::Spray(Vec2 finger) {
    const float unit = float(Graphics::Current().Height()) / 1080;
    const int puffs = 1 + int(glm::distance(last_, finger) / (step * unit));
    for (int i = 1; i <= puffs; ++i) {
        const Ray ray = workbench->camera->ScreenPointToRay(glm::mix(last_, finger, float(i) / float(puffs)));
        if (const float distance = paint_->Cast(ray); distance > 0)
            paint_->RenderSphere(ray.origin + ray.direction * distance);
    }
    last_ = finger;
    filled_ = paint_->FillPercent() * easier;
    UpdateFill();
    if (filled_ > 0) QzUtil::Hide(guidePanel);
}

void CarSprayTool::TurnCar(Vec2 finger) const {
    const Graphics& window = Graphics::Current();
    const Vec2 away = finger / Vec2(window.Width(), window.Height()) * 2.0f - 1.0f;
    const Vec2 beyond = glm::clamp((glm::abs(away) - viewportBounds) / (1.0f - viewportBounds), 0.0f, 1.0f);
    if (beyond != Vec2(0)) workbench->camera->Move(beyond * viewportSpeed * Time::Delta() * glm::sign(away));
}

void CarSprayTool::UpdateFill() {
    const float part = fillThreshold > 0 ? std::clamp(filled_ / fillThreshold, 0.0f, 1.0f) : 0;
    fillBar->Set(part);
    fillText->text = fmt::format("{}%", int(part * 100));
}

/// What the finger has missed is covered by itself.
Routine CarSprayTool::Finish() {
    for (float part = 0; part < 1; co_await NextFrame()) {
        part = std::min(part + Time::Delta() / 0.4f, 1.0f);
        paint_->Fill(part);
    }
    co_await NextFrame();
    tool_->Hide();
    onDone_();
}

void CarSprayTool::OnDisable() {
    if (tool_) tool_->Hide();
}
