#pragma once
#include "engine/core/Fields.h"
#include "game/garage/story/TipRow.h"

/// Explains something in pictures, each time it is shown. All but the row may be missing.
class TipPage : public engine::Component, public TipRow {
    FIELDS(TipPage, engine::Component, imageParent, imageChildrenHorizontal, childStartPositionHorizontal,
           easeCurveHorizontal, durationHorizontal, intervalTime, imageChildVertical, childStartPositionVertical,
           easeCurveVertical, durationVertical, closeTipTextImage, imageColorADuration, startWaitingTime,
           backgroundMaskImage, backgroundMaskImageDuration)
public:
    engine::Ref<engine::Object> imageChildVertical, childStartPositionVertical;
    engine::Curve easeCurveVertical{engine::Ease::OutBack};
    float durationVertical = 0.5f;
    engine::Ref<engine::Visual> backgroundMaskImage;
    float backgroundMaskImageDuration = 0.2f;

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine Show();

    engine::Vec3 childEndPositionVertical{0};
    bool isFirst = true;
    engine::Tween backgroundFade_;
};

/// Makes pictures so large that three of the first would fill a panel. No layout has one: they give the sizes.
class TipHorizontalLayoutGroupChildWidthController : public engine::Component {
    FIELDS(TipHorizontalLayoutGroupChildWidthController, engine::Component, panel, childImages)
public:
    engine::Ref<engine::Object> panel;
    std::vector<engine::Ref<engine::Object>> childImages;

    void Begin() override;
};
