#pragma once
#include <functional>

#include "engine/core/Ease.h"
#include "engine/core/Routine.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"

class CarWorkbench;

/// The player drags a handle onto a ring over the car, where a piece goes or from where it comes off.
class CarConfirmPurchase : public engine::Component, public engine::DragHandler {
public:
    struct InitArguments {
        std::string displayName;                  // or its key in the language tables
        engine::Ref<engine::Sprite> sprite;       // on the handle; none: what was there
        engine::Vec3 buttonHandlePosition{0};     // on the car: the ring
        engine::Vec3 directionHandlePosition{0};  // the handle starts on this side of the ring
        bool confirmOnTheWay = false;             // the handle need not be let go there
        std::function<void()> onSuccess;
        std::function<void(float)> onDrag;  // with DistancePercent
    };
    /// How the handle moves.
    struct DragButtonSettings {
        FIELDS(DragButtonSettings, engine::Record, bobDuration, bobDisplace, animationCurve, pressScale)
        float bobDuration = 0.6f, bobDisplace = 30;  // towards the ring and back
        engine::Curve animationCurve;
        float pressScale = 1.1f;
    };
    FIELDS(CarConfirmPurchase, engine::Component, distanceOfSourceFromTarget, dragTarget, backgroundSelected,
           dragSource, dragButton, dragSourceItemNameText, itemImage, arrow, dragButtonSettings)

    engine::Ref<CarWorkbench> workbench;
    float distanceOfSourceFromTarget = 110;
    engine::Ref<engine::Object> dragTarget, backgroundSelected;  // the ring, and its light while the handle is in it
    engine::Ref<engine::Object> dragSource, dragButton, arrow;   // where the handle rests, the handle, and its way
    engine::Ref<engine::Label> dragSourceItemNameText;
    engine::Ref<engine::Image> itemImage;
    DragButtonSettings dragButtonSettings;

    void Show(const InitArguments& arguments);
    /// Where the handle is: 0 on the ring, 0.8 where it started, 1 beyond.
    float DistancePercent() const;

    void Update() override;
    bool WantsDrag(engine::Vec2 direction) const override;
    void OnDragBegin(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override;
    void OnDragEnd(const engine::Touch& touch) override;

private:
    engine::Routine Appear();
    void Follow();
    void Bob();
    bool IsTargetIn() const;
    void OnPurchaseConfirmed();

    InitArguments arguments_;
    bool isThere_ = false, isDragging_ = false;
    float bob_ = 0;
};
