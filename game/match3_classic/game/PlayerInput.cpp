#include "game/match3_classic/game/PlayerInput.h"

#include "engine/render/Camera.h"

namespace QzMatch3 {

REGISTER(PlayerInput)

using engine::Vec2;

namespace {
constexpr float kPressedBrightness = 1.6f;
}

Match3Game* PlayerInput::Game() const { return view && view->Game() ? view->Game().Get() : nullptr; }
Vec2 PlayerInput::PlaceOf(const engine::Touch& touch) const { return view->LocalMatch3Pos(engine::Camera::Main()->ToPlane(touch.position)); }

void PlayerInput::OnTouchDown(const engine::Touch& touch) {
    Release();
    Match3Game* game = Game();
    if (!game || game->isUserInteractionSuspended()) return;
    pressed_ = PlaceOf(touch);
    game->show.CreateParticles(Particles::ChipTap, pressed_);
    Slot* slot = game->GetSlot(game->ClosestBoardPositionFromLocalPosition(pressed_));
    if (!slot || slot->isSlotSwapSuspended()) return;
    firstHitSlot_ = slot;
    game->isInputActive = true;
    mainLock_.emplace(Flag::isDestroySuspended | Flag::isSlotGravitySuspended | Flag::isChipGravitySuspended | Flag::isChipGeneratorSuspended |
                      Flag::isSlotMatchingSuspended | Flag::isAvailableForSeekingMissileSuspended | Flag::isAvailableForDiscoBombSuspended);
    mainLock_->LockSlot(slot);
    if (slot->chip()) slot->chip()->transform.brightness = kPressedBrightness;
}

void PlayerInput::Release() {
    if (!firstHitSlot_) return;
    if (Chip* chip = firstHitSlot_->chip()) chip->transform.brightness = 1;
    mainLock_.reset();
    firstHitSlot_ = nullptr;
    if (Match3Game* game = Game()) game->isInputActive = false;
}

void PlayerInput::OnTap(const engine::Touch& touch) {
    Match3Game* game = Game();
    if (!game || game->isUserInteractionSuspended()) return;
    game->TapOnSlot(game->ClosestBoardPositionFromLocalPosition(PlaceOf(touch)));
}

void PlayerInput::OnDrag(const engine::Touch& touch) {
    if (!firstHitSlot_) return;
    const Vec2 way = PlaceOf(touch) - pressed_;
    const int along = std::abs(way.x) > std::abs(way.y) ? 0 : 1;
    if (std::abs(way[along]) <= sizeToSwitch) return;
    const bool isStraight = std::abs(way[along]) / glm::length(way) >= angleToSwitch;
    const IntVector2 from = firstHitSlot_->position, step = along == 0 ? IntVector2{way.x > 0 ? 1 : -1, 0} : IntVector2{0, way.y > 0 ? 1 : -1};
    Release();  // one press makes one move at most
    if (isStraight) Game()->TrySwitchSlots(from, from + step, false);
}

}  // namespace QzMatch3
