#include "game/match3_classic/input/PlayerInput.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "game/match3_classic/input/InputDisplace.h"

namespace QzMatch3 {

REGISTER(PlayerInput)

using engine::Vec2;

namespace {
constexpr float kPressedBrightness = 1.6f;
SettingsPart<WobbleAnimation::Settings> wobble{"chipWobbleSettings"};
}  // namespace

void PlayerInput::Awake() {
    if (!view) view = GetInParents<ClassicBoardView>();
}

Match3Game* PlayerInput::Game() const { return view && view->Game() ? view->Game().Get() : nullptr; }
Vec2 PlayerInput::LocalMatch3Pos() const {
    return view->LocalMatch3Pos(engine::Camera::Main()->ToPlane(engine::Input::Position(mouseParams_.touchId)));
}

void PlayerInput::OnTouchDown(const engine::Touch& touch) {
    Match3Game* game = Game();
    if (!game || mouseParams_.firstHitSlot || game->isUserInteractionSuspended()) return;
    mouseParams_.touchId = touch.id;
    const Vec2 place = mouseParams_.mouseDownPosition = LocalMatch3Pos();
    game->show.CreateParticles(PositionType::ChipTap, place);
    Slot* slot = game->GetSlot(game->ClosestBoardPositionFromLocalPosition(place));
    if (!slot) return;
    slot->Wobble(*wobble);
    if (slot->isSlotSwapSuspended()) return;
    mouseParams_.firstHitSlot = slot;
    game->isInputActive = true;
    mainLock_.LockSlot(slot);
    if (slot->chip()) slot->chip()->transform.brightness = kPressedBrightness;
    TryActivateTap(*game);
}

void PlayerInput::DoUpdate(float deltaTime) {
    Match3Game* game = Game();
    if (!game) return;
    InputDisplace::UpdateDisplaceIntegration(*game, deltaTime);
    MouseParams& press = mouseParams_;
    if (!press.firstHitSlot) return;
    if (game->isUserInteractionSuspended()) return Cancel();

    if (!press.isReleased && !press.slotToSwitchWith) {
        InputDisplace::ApplyDisplace(*game, press.mouseDownPosition, LocalMatch3Pos(), deltaTime);
        TryActivateTap(*game);
        TrySwitchSlots(*game);
        if (!press.firstHitSlot) return;
    }
    compositeAffector_.Update(deltaTime);
    press.isReleased |=
        !engine::Input::IsHeld(press.touchId) || (press.slotToSwitchWith && compositeAffector_.wantsToEnd());
    if (press.isReleased && compositeAffector_.canFinish()) HandOver(*game);
}

/// A piece that can be set off may become free only while the finger lies on it.
void PlayerInput::TryActivateTap(Match3Game& game) {
    if (mouseParams_.state != State::Touch) return;
    Slot& slot = *mouseParams_.firstHitSlot;
    mainLock_.UnlockAllAndSaveToTemporaryList();
    const bool isPossible = slot.canBeTappedToActivate() && !slot.isSlotSwapSuspended();
    mainLock_.LockTemporaryListAndClear();
    if (!isPossible) return;
    mouseParams_.state = State::TapActivated;
    compositeAffector_.ShowTap(game, slot);
    game.Play(SFXType::ChipTap);
}

/// A drag that is long and straight enough picks the neighbour.
void PlayerInput::TrySwitchSlots(Match3Game& game) {
    const Vec2 way = LocalMatch3Pos() - mouseParams_.mouseDownPosition;
    const int along = std::abs(way.x) > std::abs(way.y) ? 0 : 1;
    if (std::abs(way[along]) <= sizeToSwitch || std::abs(way.x) == std::abs(way.y)) return;
    if (std::abs(way[along]) / glm::length(way) < angleToSwitch) return Cancel();

    Slot& first = *mouseParams_.firstHitSlot;
    const IntVector2 from = first.position,
                     to = from + (along == 0 ? IntVector2{way.x > 0 ? 1 : -1, 0} : IntVector2{0, way.y > 0 ? 1 : -1});
    Slot* second = game.GetSlot(to);
    game.Play(SFXType::ChipSwap);
    compositeAffector_.Clear();
    mainLock_.UnlockAll();
    if (second && IsSwapAccepted(game, *second)) {
        mouseParams_.state = State::SwapActivated;
        game.show.CreateParticles(PositionType::ChipSwipeHorizontal,
                                  (first.localPositionOfCenter() + second->localPositionOfCenter()) * 0.5f);
        mouseParams_.slotToSwitchWith = second;
        mainLock_.LockSlots({&first, second});
        return;
    }
    Cancel();
    game.TrySwitchSlots(from, to, false);  // shows that nothing comes of it
}

/// Tries the swap and takes it back; shows what it leads to when that is something.
bool PlayerInput::IsSwapAccepted(Match3Game& game, Slot& second) {
    Slot& first = *mouseParams_.firstHitSlot;
    if (!first.chip() || second.isSlotSwapSuspended() || first.isSlotSwipingSuspended() ||
        first.isSlotSwipingSuspendedForSlot(second) || first.isSwipeSuspendedTo(second))
        return false;
    if (!findMatches_) findMatches_ = std::make_unique<FindMatches>(*game.board);
    Slot::SwitchChips(&first, &second, false);
    const Matches& matches = findMatches_->FindAllMatches();
    const Island *atSecond = matches.GetIsland(second.position), *atFirst = matches.GetIsland(first.position);
    Slot::SwitchChips(&first, &second, false);

    const auto is = [&](bool (Chip::*what)() const) {
        return int(first.chip() && (first.chip()->*what)()) + int(second.chip() && (second.chip()->*what)());
    };
    const int powerups = is(&Chip::isPowerup);
    const auto isDisco = [](const Slot& slot) { return slot.chip() && slot.chip()->chipType == ChipType::DiscoBall; };
    if (!atFirst && !atSecond && !powerups) return false;
    if (powerups == 1 && (isDisco(first) || isDisco(second)) && !is(&Chip::canFormColorMatches)) return false;
    compositeAffector_.ShowSwap(game, first, second, atSecond, atFirst);
    return true;
}

void PlayerInput::HandOver(Match3Game& game) {
    const MouseParams press = mouseParams_;
    Cancel();
    if (press.slotToSwitchWith)
        game.TrySwitchSlots(press.firstHitSlot->position, press.slotToSwitchWith->position, true);
    else if (!press.firstHitSlot->isSlotTouchingSuspended())
        game.TapOnSlot(press.firstHitSlot->position);
}

void PlayerInput::Cancel() {
    Match3Game* game = Game();
    if (game && mouseParams_.firstHitSlot) {
        compositeAffector_.Clear();
        if (Chip* chip = mouseParams_.firstHitSlot->chip()) chip->transform.brightness = 1;
        mainLock_.UnlockAll();
        game->isInputActive = false;
    }
    mouseParams_ = {};
}

}  // namespace QzMatch3
