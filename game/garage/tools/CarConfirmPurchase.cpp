#include "game/garage/tools/CarConfirmPurchase.h"

#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/storage/Storage.h"
#include "engine/ui/Interface.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/shared/device/Vibration.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(CarConfirmPurchase)

using namespace engine;

void CarConfirmPurchase::Show(const InitArguments& arguments) {
    arguments_ = arguments;
    isThere_ = isDragging_ = false;
    QzUtil::Hide(dragTarget);
    QzUtil::Hide(dragSource);
    SetActive(true);
    StopRoutines();
    Start(Appear());
}

static void Pop(const Ref<Object>& object) {
    object->SetActive(true);
    object->SetLocalScale(0);
    Tween::Scale(object, 1).Over(0.3f).Ease(Ease::OutBack);
}

Routine CarConfirmPurchase::Appear() {
    co_await Seconds(0.6f);
    co_await Until([this] { return !workbench->camera->IsMoving(); });
    dragSourceItemNameText->SetKey(arguments_.displayName);
    if (arguments_.sprite) itemImage->sprite = arguments_.sprite;
    QzUtil::Hide(backgroundSelected);
    QzUtil::Show(arrow);
    dragButton->SetLocalPosition(Vec3(0));
    bob_ = 0;
    Follow();
    Pop(dragTarget);
    Pop(dragSource);
    co_await NextFrame();
    isThere_ = true;
}

/// The ring stays on its place of the car, the handle on its side of the ring.
void CarConfirmPurchase::Follow() {
    const Vec3 ring = workbench->TransformWorldCarPointToLocalUIPosition(arguments_.buttonHandlePosition);
    const Vec3 way = workbench->TransformWorldCarPointToLocalUIPosition(arguments_.directionHandlePosition) - ring;
    const Vec3 side = glm::normalize(Vec3(way.x >= 0 ? 1 : -1, way.y >= 0 ? 1 : -1, 0));
    dragTarget->SetLocalPosition(ring);
    dragSource->SetLocalPosition(ring + side * distanceOfSourceFromTarget);
    arrow->SetLocalAngles({0, 0, glm::degrees(std::atan2(-side.y, -side.x))});
}

void CarConfirmPurchase::Bob() {
    bob_ = std::fmod(bob_ + Time::Delta(), 2 * dragButtonSettings.bobDuration);
    const float part = 1 - std::abs(bob_ / dragButtonSettings.bobDuration - 1);
    const Vec3 way = glm::normalize(dragTarget->LocalPosition() - dragSource->LocalPosition());
    dragButton->SetLocalPosition(way * dragButtonSettings.bobDisplace * dragButtonSettings.animationCurve.At(part));
}

void CarConfirmPurchase::Update() {
    if (!isThere_) return;
    if (!isDragging_) {
        Follow();
        Bob();
    }
    const Ref<Object> pressed = Touches::Pressed();
    dragButton->SetLocalScale(
        isDragging_ || (pressed && pressed->IsWithin(dragButton.Get())) ? dragButtonSettings.pressScale : 1);
}

float CarConfirmPurchase::DistancePercent() const {
    const Vec2 ring(dragTarget->LocalPosition()), way = Vec2(dragSource->LocalPosition()) - ring;
    const Vec2 handle = Vec2(dragSource->LocalPosition() + dragButton->LocalPosition()) - ring;
    const float length = glm::length(way);
    return length > 0 ? std::clamp(glm::dot(handle, way / length) / (1.25f * length), 0.0f, 1.0f) : 0;
}

bool CarConfirmPurchase::IsTargetIn() const {
    if (DistancePercent() <= 0) return true;  // past the ring is in it as well
    const float distance = glm::distance(Vec2(dragButton->LocalPosition() + dragSource->LocalPosition()),
                                         Vec2(dragTarget->LocalPosition()));
    return distance <= (dragTarget->Size().x + dragButton->Size().x) / 2;
}

bool CarConfirmPurchase::WantsDrag(Vec2) const {
    const Ref<Object> pressed = Touches::Pressed();
    return isThere_ && pressed && pressed->IsWithin(dragButton.Get());
}

void CarConfirmPurchase::OnDragBegin(const Touch& touch) {
    isDragging_ = true;
    QzUtil::Hide(arrow);
    OnDrag(touch);
}

void CarConfirmPurchase::OnDrag(const Touch& touch) {
    if (!isDragging_) return;
    dragButton->SetLocalPosition(Vec3(Interface::ToLocal(*dragSource, touch.position), 0));
    QzUtil::SetActive(backgroundSelected, IsTargetIn());
    const float distance = DistancePercent();
    if (arguments_.onDrag) arguments_.onDrag(distance);
    if (arguments_.confirmOnTheWay && distance <= 0.01f) OnPurchaseConfirmed();
}

void CarConfirmPurchase::OnDragEnd(const Touch&) {
    if (!std::exchange(isDragging_, false)) return;
    if (IsTargetIn()) return OnPurchaseConfirmed();
    QzUtil::Show(arrow);
    QzUtil::Hide(backgroundSelected);
    bob_ = 0;
}

void CarConfirmPurchase::OnPurchaseConfirmed() {
    isDragging_ = false;
    SetActive(false);
    QzSoundSystem::Play(SFXType::PartAddedToCar);
    Vibration::Vibrate(VibrationType::Medium);
    Preferences& preferences = Application::Current().storage->preferences;
    preferences.SetInt(workbench->car->Name() + "fixProgress", workbench->car->GetProgress());
    QzUtil::Call(arguments_.onSuccess);
    if (preferences.GetInt("First_slideremove")) return;
    preferences.SetInt("First_slideremove", 1);
    ProductAnalyticsTrack::IndependentEventRecord("First_slideremove");
}
