#pragma once
#include <functional>

#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/garage/tools/CarSprayToolTarget.h"

class CarScene;
class CarWorkbench;
class DrillModel;
class PaintTransformation;

/// The player sprays a part with a finger, until enough of it is covered and the finger is lifted.
class CarSprayTool : public engine::Component {
    FIELDS(CarSprayTool, engine::Component, fillImage, fillText, sprayTool, sandBlasterTemplate, viewportBoundsX,
           viewportBoundsY, viewportSpeed, targetTransform, fillTreshold, guidePanel, CloseGuidePanel,
           ButtonCallback_OnFinish)
    struct InitArguments {
        engine::Ref<CarWorkbench> screen;
        engine::Ref<PaintTransformation> paintTransformation;
        std::function<void()> onDone;
    };

    engine::Ref<engine::Slider> fillImage;
    engine::Ref<engine::Label> fillText;
    engine::Ref<CarSprayToolTarget> sprayTool;
    std::string sandBlasterTemplate = "tools/Sprayer";     // a layout
    float viewportBoundsX = 0.5f, viewportBoundsY = 0.9f;  // nearer to the edges of the display, a finger turns the car
    engine::Vec2 viewportSpeed{1, 1};
    engine::Ref<engine::Object> targetTransform;  // a marker beside the finger
    float fillTreshold = 0.35f;
    engine::Ref<engine::Object> guidePanel;  // shows the very first time what to do
    float currentFillPercentage = 0;

    void Init(InitArguments arguments);
    void UpdateFill(float percentage);
    engine::Ref<DrillModel> GetSandBlasterModel(const engine::Ref<CarScene>& carScene);
    void UpdateSandBlasterPosition(engine::Vec2 screenPos);
    void OnDrag(engine::Vec2 screenPosition);
    void HandleHitPoint(engine::Vec3 worldPoint);
    void HandleCamera(engine::Vec2 screenPosition) const;
    void CloseGuidePanel();
    void ButtonCallback_OnFinish();

    void Update() override;
    void LateUpdate() override;
    void OnDisable() override;

private:
    bool Spray(engine::Vec2 screenPosition);
    void PlaceMarker(engine::Vec2 screenPosition);
    CarScene& Scene() const;

    InitArguments initArguments;
    engine::Ref<DrillModel> sandBlasterModel_;
};
