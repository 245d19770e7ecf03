#pragma once
#include "engine/core/Ease.h"
#include "engine/core/Fields.h"
#include "engine/core/Tween.h"
#include "engine/core/Visual.h"

/// Explains something in pictures: each time the page is shown they fly to their places in a row, one after the other.
/// All but the row may be missing.
class TipPage : public engine::Component {
    FIELDS(TipPage, engine::Component, imageParent, imageChildrenHorizontal, childStartPositionHorizontal,
           easeCurveHorizontal, durationHorizontal, intervalTime, imageChildVertical, childStartPositionVertical,
           easeCurveVertical, durationVertical, closeTipTextImage, imageColorADuration, startWaitingTime,
           backgroundMaskImage, backgroundMaskImageDuration)
public:
    engine::Ref<engine::Object> imageParent;  // the row is shared out evenly, unless a layout on it says otherwise
    std::vector<engine::Ref<engine::Object>> imageChildrenHorizontal;  // none: its children
    engine::Ref<engine::Object> childStartPositionHorizontal;          // none: the right end of the row
    engine::Curve easeCurveHorizontal{engine::Ease::OutCubic};
    float durationHorizontal = 0.45f, intervalTime = 0.28f;
    engine::Ref<engine::Object> imageChildVertical, childStartPositionVertical;
    engine::Curve easeCurveVertical{engine::Ease::OutBack};
    float durationVertical = 0.5f;
    engine::Ref<engine::Visual> closeTipTextImage;
    float imageColorADuration = 0.4f, startWaitingTime = 1;  // of its coming, and before that
    engine::Ref<engine::Visual> backgroundMaskImage;
    float backgroundMaskImageDuration = 0.2f;

    void Awake() override;
    void OnEnable() override { Start(Show()); }
    void OnDisable() override;

private:
    engine::Routine Show();
    engine::Routine ShowRow();
    void SetSize();
    void CalculateEndPositions();

    std::vector<engine::Vec3> childEndPositionsHorizontal;  // in the row, so that they hold while it moves
    engine::Vec3 childEndPositionVertical{0};
    bool isFirst = true;
    std::vector<engine::Tween> fades_;
};

/// Makes pictures so large that three of the first would fill a panel.
class TipHorizontalLayoutGroupChildWidthController : public engine::Component {
    FIELDS(TipHorizontalLayoutGroupChildWidthController, engine::Component, panel, childImages)
public:
    engine::Ref<engine::Object> panel;
    std::vector<engine::Ref<engine::Object>> childImages;

    void Begin() override;
};
