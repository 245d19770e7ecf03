#pragma once
#include <functional>

#include "engine/core/Routine.h"
#include "engine/render/TrailRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/garage/tools/CarDragButton.h"

class CarModelPart;
class CarWorkbench;
class InputHandler;

/// The player drags a handle onto a ring over the car, where a piece goes or from where it comes off.
class CarConfirmPurchase : public engine::Component {
public:
    struct InitArguments {
        engine::Ref<CarWorkbench> screen;
        std::string displayName;                  // or its key in the language tables
        engine::Ref<engine::Sprite> sprite;       // on the handle; none: what was there
        engine::Vec3 buttonHandlePosition{0};     // on the car: the ring
        engine::Vec3 directionHandlePosition{0};  // the handle starts on this side of the ring,
        bool updateDirection = false;             // if this is set,
        bool exactPosition = false;               // or right there
        engine::Ref<CarModelPart> carPart;
        engine::Ref<engine::Object> piece;  // hangs on the car's side of the handle, and can be dragged as well
        bool showBackground = false;        // a tap on it cancels
        std::function<void()> onCancel, onDrag;
        std::function<void(InitArguments)> onSuccess;
        bool useDistanceToFindIfInside = false;  // past the ring is in it as well
        bool useMinDistanceToConfirm = false;    // the handle need not be let go there
        float minDistance = 0;
        engine::Ref<InputHandler> inputHandler;  // a tap on it cancels

        void CallOnSuccess() const;
        void CallOnCancel() const;
        void CallOnDrag() const;
    };
    FIELDS(CarConfirmPurchase, engine::Component, distanceOfSourceFromTarget, backgroundClickArea, dragButton,
           hangingPiece, dragTarget, dragSourceItemNameText, itemImage, arrowTransform, dragSourceRect, scaleParent,
           backgroundSelected, trailRenderer, OnBackgroundClicked)

    float distanceOfSourceFromTarget = 110;
    engine::Ref<engine::Object> backgroundClickArea;
    engine::Ref<CarDragButton> dragButton;
    engine::Ref<engine::Object> hangingPiece;  // a part of the handle that lies over the piece itself, if there is one
    engine::Ref<CarDragTarget> dragTarget;
    engine::Ref<engine::Label> dragSourceItemNameText;  // its parent is a plate
    engine::Ref<engine::Image> itemImage;
    engine::Ref<engine::Object> arrowTransform, dragSourceRect, scaleParent;
    engine::Ref<engine::Object> backgroundSelected;  // the ring's light while the handle is in it
    engine::Ref<engine::TrailRenderer> trailRenderer;

    void Show(const InitArguments& arguments, bool bDelay);
    /// Ends with the drag, or when it is cancelled.
    engine::Routine Ask(engine::Ref<CarWorkbench> screen, InitArguments arguments);
    void OnPurchaseConfirmed();
    void OnBackgroundClicked();
    void OnInputHandlerClick(engine::Vec2) { OnBackgroundClicked(); }

    // From the handle.
    void OnDragStart();
    void OnDrag();
    void OnDragEnd();
    void OnReturn() const;

    /// 0 on the ring, 0.8 where the handle starts, 1 beyond. Points are in the world of the interface.
    float DistancePercent() const { return DistancePercent(dragButton->Position()); }
    float DistancePercent(engine::Vec3 worldPoint) const;
    bool IsTargetIn() const { return IsTargetIn(dragButton->Position()); }
    bool IsTargetIn(engine::Vec3 worldPoint) const;
    void UpdatePositionAndDirection();

    void Update() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine Appear(bool bDelay);
    void PlaceSource(engine::Vec3 fromTarget);
    void PlaceName(engine::Vec2 outwards);
    void CoverPiece();

    InitArguments initArguments;
    bool isThere_ = false, isDraging = false;
};
