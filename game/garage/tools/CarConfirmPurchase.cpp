#include "game/garage/tools/CarConfirmPurchase.h"

#include "engine/render/MeshRenderer.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/FirstTime.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/Through.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/shared/device/Vibration.h"
#include "game/shared/input/InputHandler.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(CarConfirmPurchase)

using namespace engine;

void CarConfirmPurchase::InitArguments::CallOnSuccess() const {
    QzSoundSystem::Play(SFXType::PartAddedToCar);
    Vibration::Vibrate(VibrationType::Medium);
    if (screen && screen->scene())
        CarsDB::instance()->Active()->SetFixProgress(screen->scene()->carModel->GetProgress());
    if (onSuccess) onSuccess(*this);
}

void CarConfirmPurchase::InitArguments::CallOnCancel() const { QzUtil::Call(onCancel); }
void CarConfirmPurchase::InitArguments::CallOnDrag() const { QzUtil::Call(onDrag); }

Routine CarConfirmPurchase::Ask(Ref<CarWorkbench> screen, InitArguments arguments) {
    const auto isDone = std::make_shared<bool>(false);
    arguments.screen = screen;
    arguments.onCancel = [isDone] { *isDone = true; };
    arguments.onSuccess = [isDone](InitArguments) { *isDone = true; };
    Show(arguments, true);
    co_await Until([&] { return *isDone; });
}

void CarConfirmPurchase::Show(const InitArguments& arguments, bool bDelay) {
    OnDisable();
    initArguments = arguments;
    // Higher up the handle would leave the screen.
    const float excess = std::max(arguments.buttonHandlePosition.y - 1, 0.f);
    initArguments.buttonHandlePosition.y -= excess;
    initArguments.directionHandlePosition.y -= excess;
    isThere_ = isDraging = false;
    QzUtil::Hide(dragTarget);
    QzUtil::Hide(backgroundClickArea);
    SetActive(true);
    StopRoutines();
    Start(Appear(bDelay));
}

Routine CarConfirmPurchase::Appear(bool bDelay) {
    if (bDelay) co_await Seconds(0.6f);
    co_await Until([this] { return !initArguments.screen || !initArguments.screen->IsCameraMoving(); });
    QzUtil::SetActive(backgroundClickArea, initArguments.showBackground);
    QzUtil::Show(dragTarget);
    dragButton->Init(this);
    dragTarget->Init(this);
    dragSourceItemNameText->SetKey(initArguments.displayName);
    if (initArguments.sprite) itemImage->sprite = initArguments.sprite;
    OnDragEnd();
    PlaceSource(Direction({1, 1, 0}) * distanceOfSourceFromTarget);
    UpdatePositionAndDirection();
    scaleParent->SetLocalScale(1);
    co_await NextFrame();
    isThere_ = true;
    OnEnable();
}

/// The player may look at another screen before the drag.
void CarConfirmPurchase::OnEnable() {
    if (isThere_ && initArguments.inputHandler)
        initArguments.inputHandler->onClick.Add(this, &CarConfirmPurchase::OnInputHandlerClick);
}

void CarConfirmPurchase::OnDisable() {
    if (initArguments.inputHandler)
        initArguments.inputHandler->onClick.Remove(this, &CarConfirmPurchase::OnInputHandlerClick);
}

void CarConfirmPurchase::Update() {
    if (isThere_ && !isDraging) UpdatePositionAndDirection();
}

void CarConfirmPurchase::UpdatePositionAndDirection() {
    const Ref<CarWorkbench> screen = initArguments.screen;
    if (!screen) return;
    const Vec3 ring = screen->TransformWorldCarPointToLocalUIPosition(initArguments.buttonHandlePosition),
               way = screen->TransformWorldCarPointToLocalUIPosition(initArguments.directionHandlePosition) - ring;
    dragTarget->GetObject().SetLocalPosition(ring);
    if (initArguments.exactPosition)
        PlaceSource(way);
    else if (initArguments.updateDirection)
        PlaceSource(Direction({way.x >= 0 ? 1 : -1, way.y >= 0 ? 1 : -1, 0}) * distanceOfSourceFromTarget);
    CoverPiece();
}

/// The handle reaches over all that is seen of the piece.
void CarConfirmPurchase::CoverPiece() {
    Vec2 low(1e9f), high(-1e9f);
    if (initArguments.piece)
        for (const auto& mesh : initArguments.piece->GetAllInChildren<MeshRenderer>())
            for (int corner = 0; mesh->model && corner < 8; ++corner) {
                const Vec3 end =
                    glm::mix(mesh->model->Low(), mesh->model->High(), Vec3(corner & 1, corner >> 1 & 1, corner >> 2));
                const Vec2 seen(
                    initArguments.screen->TransformWorldCarPointToLocalUIPosition(mesh->GetObject().ToWorld(end)));
                low = glm::min(low, seen);
                high = glm::max(high, seen);
            }
    QzUtil::SetActive(hangingPiece, low.x < high.x);
    if (low.x >= high.x) return;
    const Vec3 handle = dragTarget->GetObject().LocalPosition() + dragSourceRect->LocalPosition();
    hangingPiece->SetLocalPosition(Vec3((low + high) / 2.f, 0) - handle);
    hangingPiece->SetSize(high - low);
}

void CarConfirmPurchase::PlaceSource(Vec3 fromTarget) {
    dragSourceRect->SetLocalPosition(fromTarget);
    arrowTransform->SetLocalAngles({0, 0, glm::degrees(std::atan2(fromTarget.x, -fromTarget.y))});
    PlaceName(glm::sign(Vec2(fromTarget)));
}

/// On the side of the handle that is away from the ring: above or below it, or beside it where the edge of the screen
/// or the counters are too near.
void CarConfirmPurchase::PlaceName(Vec2 outwards) {
    constexpr float gap = 28, counters = 130;
    Object& plate = *dragSourceItemNameText->GetObject().Parent();
    const Vec2 away = ((dragSourceRect->Size() + plate.Size()) / 2.f + gap) * outwards;
    const float height = dragTarget->GetObject().LocalPosition().y + dragSourceRect->LocalPosition().y + away.y;
    const float room = (GetObject().Size().y - plate.Size().y) / 2;
    const bool fits = height > -room && height < room - counters;
    plate.SetLocalPosition(fits ? Vec3(0, away.y, 0) : Vec3(away.x, 0, 0));
}

float CarConfirmPurchase::DistancePercent(Vec3 worldPoint) const {
    const Vec2 ring(dragTarget->Position()), way = Vec2(dragSourceRect->Position()) - ring;
    const float length = glm::length(way);
    return length > 1e-5f ? std::clamp(glm::dot(Vec2(worldPoint) - ring, way / length) / (1.25f * length), 0.f, 1.f)
                          : 0;
}

bool CarConfirmPurchase::IsTargetIn(Vec3 worldPoint) const {
    if (initArguments.useDistanceToFindIfInside && DistancePercent(worldPoint) <= 0) return true;
    const Object& ring = dragTarget->GetObject();
    return glm::length(Vec2(ring.ToLocal(worldPoint))) <=
           (ring.Size().x + dragButton->GetObject().Size().x * scaleParent->LocalScale().x) / 2;
}

void CarConfirmPurchase::OnDragStart() {
    trailRenderer->emitting = true;
    QzUtil::Hide(arrowTransform);
    isDraging = true;
    initArguments.CallOnDrag();
}

void CarConfirmPurchase::OnDrag() {
    isDraging = true;
    QzUtil::SetActive(backgroundSelected, IsTargetIn());
    initArguments.CallOnDrag();
    if (isThere_ && initArguments.useMinDistanceToConfirm && DistancePercent() <= initArguments.minDistance * 0.1f)
        OnPurchaseConfirmed();
}

void CarConfirmPurchase::OnDragEnd() {
    trailRenderer->emitting = false;
    QzUtil::Show(arrowTransform);
    QzUtil::Hide(backgroundSelected);
    isDraging = false;
}

/// The piece goes back with its handle, unless it has reached its place.
void CarConfirmPurchase::OnReturn() const {
    if (GetObject().IsActiveSelf()) initArguments.CallOnDrag();
}

void CarConfirmPurchase::OnPurchaseConfirmed() {
    if (!GetObject().IsActiveSelf()) return;
    SetActive(false);
    InitArguments(initArguments).CallOnSuccess();
    ReportFirstTime("First_slideremove");
}

void CarConfirmPurchase::OnBackgroundClicked() {
    SetActive(false);
    InitArguments(initArguments).CallOnCancel();
    QzSoundSystem::Play(SFXType::CancelPress);
}
