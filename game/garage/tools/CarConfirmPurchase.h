#pragma once
#include <functional>

#include "engine/core/Routine.h"
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"
#include "game/shared/input/InputHandler.h"

class CarWorkbench;

/// The player drags a handle onto a ring over the car, where a piece goes or from where it comes off.
class CarConfirmPurchase : public engine::Component {
public:
    struct InitArguments {
        engine::Ref<CarWorkbench> workbench;
        std::string displayName;
        engine::Vec3 buttonHandlePosition{0};     // on the car: the ring
        engine::Vec3 directionHandlePosition{0};  // the handle starts on this side of the ring
        bool exactPosition = false;               // or exactly there
        bool updateDirection = true;              // follows the car
        bool useDistanceToFindIfInside = false;   // being past the ring is enough
        bool useMinDistanceToConfirm = false;     // need not be let go
        float minDistance = 0;
        bool showBackground = false;  // a tap beside it cancels
        engine::Ref<InputHandler> inputHandler;  // so does one on the car
        std::function<void()> onSuccess, onCancel, onDrag;
    };
    FIELDS(CarConfirmPurchase, engine::Component, distanceOfSourceFromTarget, backgroundClickArea, dragButton, dragTarget, dragSourceRect,
           dragSourceItemNameText, arrowTransform, backgroundSelected, OnBackgroundClicked)

    float distanceOfSourceFromTarget = 110;
    engine::Ref<engine::Object> backgroundClickArea, dragButton, dragTarget, dragSourceRect, arrowTransform, backgroundSelected;
    engine::Ref<engine::Label> dragSourceItemNameText;

    void Show(const InitArguments& arguments, bool delay);
    /// Where the handle is: 0 on the ring, 0.8 where it started, 1 beyond.
    float DistancePercent() const;
    bool IsTargetIn() const;
    void OnBackgroundClicked();
};
