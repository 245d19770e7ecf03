// From a press to a move.
#include "game/framework/core/GameModule.h"
#include "game/framework/log/FrameworkLog.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/AffectorSettings.h"
#include "game/match3_classic/input/CompositeAffector.h"
#include "game/match3_classic/input/Match3SwapActionEvent.h"
#include "game/match3_classic/screen/GameScreen.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
void TellOfTheSwap(const PlayerInput& sender) {
    if (GameModule::Event) GameModule::Event->Fire(&sender, Match3SwapActionEvent::Create());
}
}  // namespace

// One step of the press: finish a release, or else take a new press, give it up, let it go or
// follow its drag.
void PlayerInput::UpdateSimple() {
    MouseParams& mouse = mouseParams_;
    // A move that was let go is past the checks below, so a suspension that starts now does not
    // take it back here.
    if (mouse.isReleasing) {
        mouse.mouseUpEnum.Step();
        return;
    }
    // Asked before the suspension is tested, so a press made during it is used up and thrown away
    // instead of being carried out afterwards.
    const bool isPressed = mouse.IsDown(*this);
    // The mask of an answer keeps new fingers off the board, not one that is there already.
    const bool isAnswerDue = game_->gameScreen && game_->gameScreen->IsAnswerDue();
    if (isAnswerDue || game_->isUserInteractionSuspended()) {
        mouse.Reset(mainLock_);
        return mouse.Clear();
    }
    const InputHandler::PointerData* finger = input->GetPointerData(mouse.touchId);
    // A pointer that was cancelled counts as no release: the press is taken back and no move is
    // made.
    if (mouse.IsUp(*input) && finger && finger->isCancelled) return Cancel();
    if (isPressed) OnMouseDown();
    // SwapActivated is set just before ShowSwap puts a preview in place, and both go together in
    // Clear, so the pointer is not null here.
    const bool isSeenEnough = mouse.state == State::SwapActivated && mouse.activeAffector->wantsToEnd();
    if (mouse.IsUp(*input) || isSeenEnough) {
        if (mouse.firstHitSlot && !mouse.slotToSwitchWith) UpdateDrag();  // a flick may end between two steps
        // The slot is tested again because UpdateDrag may have cancelled the press. It is also
        // null for a press beside the board or on a suspended slot.
        return mouse.firstHitSlot ? OnMouseUpStart() : mouse.Clear();
    }
    if (!mouse.firstHitSlot) return;
    TryActivateTap();
    // Once a neighbour is accepted the drag is no longer looked at, so the finger cannot change
    // its choice.
    if (!mouse.slotToSwitchWith) UpdateDrag();
}

void PlayerInput::OnMouseDown() {
    MouseParams& mouse = mouseParams_;
    game_->show.CreateParticles(PositionType::ChipTap, mouse.mouseDownPositon);
    Slot* slot = GetSlot(mouse.mouseDownPositon);
    if (!slot) return;
    slot->Wobble(ChipWobbleSettings());
    // The slot still wobbles, but firstHitSlot stays null and the rest of this press does nothing.
    if (slot->isSlotSwapSuspended()) return;
    mouse.firstHitSlot = slot;
    // May be null, for an empty slot can be pressed too.
    mouse.chip = slot->chip();
    if (mouse.chip) mouse.chip->transform.SetBrightness(chipBrightness);
    mainLock_.LockSlot(slot);
    TryActivateTap();
}

/// A piece that can be set off may become free only while the finger lies on it.
void PlayerInput::TryActivateTap() {
    MouseParams& mouse = mouseParams_;
    if (mouse.state != State::Touch) return;
    Slot& slot = *mouse.firstHitSlot;
    // The press holds a lock on this slot itself. It is lifted for the question and put back right
    // after, so that it cannot sway the answer.
    mainLock_.UnlockAllAndSaveToTemporaryList();
    const bool isPossible = slot.canBeTappedToActivate() && !slot.isSlotSwapSuspended();
    mainLock_.LockTemporaryListAndClear();
    if (!isPossible) return;
    mouse.state = State::TapActivated;
    CompositeAffector::InitArguments preview{.game = game_};
    preview.AddSwipedSlot(slot);
    compositeAffector_->Init(std::move(preview));
    mouse.SetActiveAffector(compositeAffector_.get());
    FrameworkLog::Debug("QzSoundSystem--ChipTap");
    game_->Play(SFXType::ChipTap);
}

/// A drag that is long and straight enough picks the neighbour.
void PlayerInput::UpdateDrag() {
    const Vec2 finger = mouseParams_.MousePosition(*input);
    // The start is converted anew each time, so that a board that moves under a resting finger
    // makes no drag. The interface units do not depend on the board, so there the stored start
    // will do.
    const Vec2 way = useUISizeToSwitch ? LocalUIPos(finger) - mouseParams_.mouseDownUIPosition
                                       : LocalMatch3Pos(finger) - LocalMatch3Pos(mouseParams_.touchStart);
    const Vec2 length = glm::abs(way);
    const float along = std::max(length.x, length.y);
    const float threshold = useUISizeToSwitch ? uiSizeToSwitch : sizeToSwitch * game_->slotPhysicalSize.x;
    // An exact diagonal has no direction yet and waits. This also catches a finger that has not
    // moved, which would divide by zero below.
    if (length.x == length.y || along <= threshold) return;
    // With a slot 1 wide the threshold is 0.5. A way of (0.6, 0.2) gives 0.6 / 0.63 = 0.95 and
    // goes right; (0.6, 0.5) gives 0.6 / 0.78 = 0.77, below 0.85, and the whole press is given up.
    if (along / glm::length(way) < angleToSwitch) return Cancel();
    const IntVector2 step = length.x > length.y ? (way.x < 0 ? IntVector2::left : IntVector2::right)
                                                : (way.y < 0 ? IntVector2::down : IntVector2::up);
    const IntVector2 neighbour = mouseParams_.firstHitSlot->position + step;
    TrySwitchSlotsSimple(game_->GetSlot(neighbour), neighbour);
}

// Ends in one of three ways: the swap is accepted and previewed, the press goes on as before, or
// it is given up and the game shows the refusal. The position comes separately because the slot is
// null beside the board.
void PlayerInput::TrySwitchSlotsSimple(Slot* slotToSwitchWith, IntVector2 otherSlotPosition) {
    MouseParams& mouse = mouseParams_;
    const IntVector2 from = mouse.firstHitSlot->position;
    // The press's own locks and those of the preview would stand in the way of the trial. On
    // success they are not restored, since the inner call has locked both slots anew.
    mainLock_.UnlockAllAndSaveToTemporaryList();
    if (mouse.activeAffector) mouse.activeAffector->ReleaseLocks();
    if (TrySwitchSlotsSimpleInner(slotToSwitchWith)) return DoSwipeParticlesBetweenSlots(from, otherSlotPosition);

    // Copied because Cancel sets the state back to Touch.
    const State state = mouse.state;
    if (state != State::CancelSwap && state != State::SwapToNothingActivated) {  // the press goes on
        mainLock_.LockTemporaryListAndClear();
        if (mouse.activeAffector) mouse.activeAffector->ApplyLocks();
        return;
    }
    if (state == State::SwapToNothingActivated) TellOfTheSwap(*this);
    game_->Play(SFXType::ChipSwap);
    // Comes before the game's own show, so that preview, locks and shifted chips are out of its
    // way.
    Cancel();
    if (state == State::CancelSwap)
        game_->TryShowSwitchNotPossible(from, otherSlotPosition);
    else
        game_->TrySwitchSlots(from, otherSlotPosition, false);  // shows that nothing comes of it
    DoSwipeParticlesBetweenSlots(from, otherSlotPosition);
}

/// Tries the swap and takes it back. True when it leads to something, which is shown from then on.
bool PlayerInput::TrySwitchSlotsSimpleInner(Slot* second) {
    MouseParams& mouse = mouseParams_;
    Slot& first = *mouse.firstHitSlot;
    // The drag is looked at in each step. Without this a neighbour that was turned down would be
    // searched for matches again and again.
    if (second && second == mouse.lastTestedSlotToSwitchWith) return false;
    mouse.lastTestedSlotToSwitchWith = second;
    if (!second || second->isSlotSwapSuspended() || first.isSlotSwipingSuspended() ||
        first.isSlotSwipingSuspendedForSlot(*second) || first.isSwipeSuspendedTo(*second)) {
        // A slot beside the board or a suspended one ends the press. The state decides which
        // refusal the caller shows.
        mouse.state = mouse.state == State::TapActivated ? State::CancelSwap : State::SwapToNothingActivated;
        return false;
    }
    // The state stays as it is, so the caller lets the press go on.
    if (!first.chip()) return false;

    // The chips change places only for the search and are back before anything else looks at the
    // board. The islands are those of the swapped board, found by slot position.
    Slot::SwitchChips(&first, second, false);
    const Matches& matches = findMatches_->FindAllMatches();
    const Island *island1 = matches.GetIsland(first.position), *island2 = matches.GetIsland(second->position);
    // When one island covers both slots it is kept for the first alone, or it would be previewed
    // twice.
    if (island2 == island1) island2 = nullptr;
    Slot::SwitchChips(&first, second, false);
    MixClass& mix = mouse.mixClass;
    mix.Clear();
    mix.TryAdd(first.chip());
    mix.TryAdd(second->chip());

    if (!island1 && !island2 && mix.chips.empty()) {
        mouse.state = State::SwapToNothingActivated;
        return false;
    }
    // A ball alone needs a partner with a colour. Otherwise the press goes on with its state
    // unchanged; with two powerups this test is skipped.
    if (const Chip* ball = mix.GetChip(ChipType::DiscoBall); ball && mix.chips.size() == 1) {
        const Chip* other = ball == first.chip() ? second->chip() : first.chip();
        if (!other || !other->canFormColorMatches()) return false;
    }
    mouse.slotToSwitchWith = second;
    mouse.state = State::SwapActivated;
    // Both slots stay locked until Reset, which OnMouseUp and Cancel call.
    mainLock_.LockSlots({&first, second});
    ShowSwap(first, *second, island1, island2);
    game_->Play(SFXType::ChipSwap);
    TellOfTheSwap(*this);
    return true;
}

// Chooses between three previews: two powerups mix, a single disco ball fires at its partner, and
// anything else is an exchange, with a match in one slot, in both, or only a powerup that moves.
void PlayerInput::ShowSwap(Slot& first, Slot& second, const Island* island1, const Island* island2) {
    MouseParams& mouse = mouseParams_;
    ResetDisplace();
    CompositeAffector::InitArguments preview{.game = game_};
    const Chip* ball = mouse.mixClass.GetChip(ChipType::DiscoBall);
    const bool isMix = mouse.mixClass.chips.size() == 2, isExchange = !isMix && !ball;
    if (isMix) {
        preview.AddSwipedSlot(first).SetMix(second);
    } else if (ball) {
        mouse.isSlotSwitched = true;  // it fires from where it stands
        CompositeAffector::SwipedSlot& swiped = preview.AddSwipedSlot(*ball->slot);
        swiped.isDiscoCombine = true;
        swiped.mixSlot = ball->slot == &first ? &second : &first;
    } else {
        // The chips are exchanged while the preview is built, so each slot holds the chip that
        // will end there. For a drag from (2, 3) to (3, 3), slot (2, 3) gets its own island and
        // (3, 3) as the place its chip came from.
        Slot::SwitchChips(&first, &second, true);
        const auto add = [&](Slot& slot, const Island* island, const Slot& from, const Island* otherIsland) {
            CompositeAffector::SwipedSlot& swiped = preview.AddSwipedSlot(slot);
            swiped.SetMatch(island);
            swiped.cameFromPosition = from.position;
            swiped.SetOtherChipMatch(&from, otherIsland);
        };
        add(first, island1, second, island2);
        add(second, island2, first, island1);
    }
    compositeAffector_->Init(std::move(preview));
    mouse.SetActiveAffector(compositeAffector_.get());
    if (isExchange) Slot::SwitchChips(&first, &second, false);  // the preview has seen what it needs
}

void PlayerInput::DoSwipeParticlesBetweenSlots(IntVector2 from, IntVector2 to) const {
    // The one effect serves all four directions by turning: right 0, left 180, up 90, down -90.
    const float angle = to.x > from.x ? 0.f : to.x < from.x ? 180.f : to.y > from.y ? 90.f : -90.f;
    game_->show.CreateParticles(
        {.type = PositionType::ChipSwipeHorizontal, .place = game_->LocalPositionOfCenter(from), .rotation = angle});
}

// --- the finger is up ---

void PlayerInput::OnMouseUpStart() {
    AffectorBase* affector = mouseParams_.activeAffector;
    if (affector) affector->OnReleased();
    // An ordinary chip that was pressed without a drag has no preview and goes on at once.
    if (!affector || affector->canFinish()) return OnMouseUp();
    mouseParams_.mouseUpEnum = DoWaitForActiveAffector(*affector);
    // From the next step on UpdateSimple only steps the routine, until OnMouseUp clears this flag.
    mouseParams_.isReleasing = true;
}

// The reference stays good while the routine is stepped: the composite is replaced only in Cancel,
// which ends the release as well.
engine::Routine PlayerInput::DoWaitForActiveAffector(const AffectorBase& affector) {
    while (!affector.canFinish()) co_await engine::NextFrame();
    OnMouseUp();
}

/// The preview gives its bolts up and goes; the move takes those that it can use, and the rest is removed.
void PlayerInput::OnMouseUp() {
    MouseParams& mouse = mouseParams_;
    // Copied, since Clear forgets both before the move is made. Without a neighbour the move
    // starts and ends at the same slot.
    const Slot *first = mouse.firstHitSlot, *second = mouse.slotToSwitchWith;
    SwitchSlotsArguments arguments(first->position, (second ? second : first)->position, true);
    arguments.isAlreadySwitched = mouse.isSlotSwitched;
    // Must come before Reset, which clears the preview and with it whatever it could hand over.
    if (mouse.activeAffector) mouse.activeAffector->AddToSwitchSlotArguments(arguments);
    mouse.Reset(mainLock_);
    mouse.Clear();

    const engine::Ref<Match3Game> game(game_);
    const std::shared_ptr<InputAffectorExport> handOver = arguments.affectorExport();
    // A swap that the game refuses does not turn into a tap, because the tap below asks for a
    // press without a neighbour.
    if (second && game->TrySwitchSlots(arguments)) {
        handOver->ExecuteOnAfterDestroy();
    } else {
        if (!second && !first->isSlotTouchingSuspended())
            game->TapOnSlot(first->position, std::make_shared<SwapParams>(first->position, first->position, handOver));
        // Reached by a tap and by a refused swap alike; neither passes on the bolts in the
        // arguments, so they are taken out of the game here.
        DiscoBallAffector::RemoveFromGame(arguments.bolts);
    }
    arguments.Clear();
}

}  // namespace QzMatch3
