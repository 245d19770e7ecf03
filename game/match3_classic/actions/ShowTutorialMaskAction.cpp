/*
 * Makes the player carry out one given move. DoShowTutorial masks the board, locks what is not
 * part of the move, and shows the hand and an endless hint until the move counter rises or the
 * game ends. It then frees the slots, calls onMiddle, takes the hint away and waits for the board
 * to settle before onEnd. Stop cuts this short from any point, with the same cleaning up but
 * without onMiddle.
 */
#include "game/match3_classic/actions/ShowTutorialMaskAction.h"

#include "game/match3_classic/actions/ShowPotentialMatchAction.h"
#include "game/match3_classic/screen/ForceTutorial.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/PowerupPlacement.h"
#include "game/match3_classic/screen/PowerupsPanel.h"
#include "game/shared/hand/TutorialHandController.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using engine::Vec3;

namespace {
SettingsPart<TutorialHandController::Settings> swiping{&Match3Settings::tutorialSwipeSettings};
SettingsPart<TutorialHandController::Settings> touching{&Match3Settings::tutorialTouchSettings};

bool CanBeTapped(const Slot& slot) { return slot.chip() && slot.chip()->canBeTappedToActivate(); }
}  // namespace

// Members are set up in the order of their declaration, so `match` and `parameters` must be
// declared first: `given` is moved from, and the rest read `parameters`.
ShowTutorialMaskAction::ShowTutorialMaskAction(Parameters given)
    : match(*given.match),
      parameters(std::move(given)),
      game(*parameters.game),
      slotToSwipe(game.GetSlot(match.slotToSwipe)),
      exchangeSlot(game.GetSlot(match.exchangeSlot)) {
    provider.Init(game);
    for (const IntVector2 position : match.matchingSlots) provider.AddSlot({position, true});
    // Either cell may already be among the matching ones, and for a tap the two are the same, so
    // each is added only if missing.
    for (const IntVector2 position : {match.exchangeSlot, match.slotToSwipe})
        if (!provider.ContainsPosition(position)) provider.AddSlot({position, true});
}

BoardAction::Routine ShowTutorialMaskAction::DoShowTutorial() {
    game.tutorialHighlighter.Show(provider);
    game.tutorialHighlighter.ShowGameScreenTutorialMask();
    LockAllButTheMove();
    ForceTutorial::Explain(match, game);
    ShowHand();
    showPotentialMatchAction = engine::Make<ShowPotentialMatchAction>();
    // Neither time nor an invalid move ends this hint, so HideMove has to.
    showPotentialMatchAction->Init(
        {.game = &game, .stayInfiniteTime = true, .tutorialMatch = &match, .dontStopWhenInvalid = true});
    game.board->actionManager.AddAction(showPotentialMatchAction);  // so the board counts as busy

    // A reference, so that the loop sees the counter change, while `before` keeps its value from
    // the start. A powerup lesson waits for its own index and not for a move.
    const int& progress = match.isPowerUp ? game.board->powerupTutorialIndex : game.board->userMovesCount;
    for (const int before = progress; progress <= before && !game.board->isGameEnded; PointHand()) co_await NextStep();
    // The locks come off before onMiddle, so the callback finds the slots free.
    Release();
    QzUtil::Call(parameters.onMiddle);
    HideMove();
    // Cleared only now, so that a board which settled before the move does not count. The flag has
    // to be set from outside this routine.
    for (isBoardSettled = false; !isBoardSettled;) co_await NextStep();
    // Cleared before the callback, so a Stop from within it does not call onEnd a second time.
    isAlive = false;
    QzUtil::Call(parameters.onEnd);
}

void ShowTutorialMaskAction::Stop() {
    if (!std::exchange(isAlive, false)) return;
    Release();
    HideMove();
    QzUtil::Call(parameters.onEnd);
}

void ShowTutorialMaskAction::LockAllButTheMove() {
    Lock& matchingLock = lockContainer.NewLock(isSlotMatchingSuspended);
    Lock& touchLock = lockContainer.NewLock(isSlotTouchingSuspended);
    Lock& swipeLock = lockContainer.NewLock(isSlotSwipeSuspended);
    for (Slot* slot : game.GetAllPlayingSlots())
        if (!match.Contains(slot->position)) matchingLock.LockSlot(slot);
    // The other chips of the match may still match, but cannot be dragged themselves.
    for (const IntVector2 position : match.matchingSlots)
        if (position != match.slotToSwipe && position != match.exchangeSlot) swipeLock.LockSlot(game.GetSlot(position));
    if (!slotToSwipe || !exchangeSlot || slotToSwipe == exchangeSlot) return swipeLock.LockSlot(slotToSwipe);  // a tap

    // The reverse of the tap above: here touching is locked and swiping stays open.
    touchLock.LockSlots({slotToSwipe, exchangeSlot});
    swipeSetLock = {{exchangeSlot}, true};
    slotToSwipe->AddSetLock(swipeSetLock);
    // Two powerups go off where the dragged one ends, so only that one may be dragged.
    if (CanBeTapped(*slotToSwipe) && CanBeTapped(*exchangeSlot)) return swipeLock.LockSlot(exchangeSlot);
    // The same limit from the other side, so the swap may start at either slot but only with its
    // partner.
    exchangeSetLock = {{slotToSwipe}, true};
    exchangeSlot->AddSetLock(exchangeSetLock);
}

void ShowTutorialMaskAction::ShowHand() const {
    if (!PointHand()) return;
    TutorialHandController& hand = *game.gameScreen->tutorialHand;
    TutorialHandController::InitArguments arguments = hand.initArguments;
    arguments.repeat = true;
    // PointHand gives both ends the same place for a tap or a button, and that picks the touching
    // gesture.
    arguments.settings = arguments.startLocalPosition == arguments.endLocalPosition ? *touching : *swiping;
    hand.Show(arguments);
}

/// In every step, for the window may change. False when there is no hand, or nothing to point at.
bool ShowTutorialMaskAction::PointHand() const {
    const engine::Ref<GameScreen>& screen = game.gameScreen;
    if (!screen || !screen->tutorialHand || !slotToSwipe || !exchangeSlot) return false;
    Vec3 start = game.LocalToWorldPosition(slotToSwipe->localPositionOfCenter());
    Vec3 end = game.LocalToWorldPosition(exchangeSlot->localPositionOfCenter());
    const ButtonType button = match.isPowerUp ? match.powerupTutorial.buttonType : ButtonType::None;
    // A button replaces both ends, so the hand points at it and not at the board.
    if (button == ButtonType::DiceUI) start = end = screen->powerupPlacement->GetButtonWordPostion();
    if (button == ButtonType::PowerUpButton)
        start = end = screen->powerupsPanel->GetPowerUpWordPostion(match.powerupTutorial.powerupType);
    TutorialHandController& hand = *screen->tutorialHand;
    hand.initArguments.startLocalPosition = screen->PlaceOnDisplay(start, hand.GetObject());
    hand.initArguments.endLocalPosition = screen->PlaceOnDisplay(end, hand.GetObject());
    return true;
}

void ShowTutorialMaskAction::Release() {
    if (game.gameScreen && game.gameScreen->tutorialHand) game.gameScreen->tutorialHand->Hide();
    lockContainer.UnlockAll();
    // Also reached when the set locks were never added, as for a tap, and again when Stop comes
    // after the move.
    if (slotToSwipe) slotToSwipe->RemoveSetLock(swipeSetLock);
    if (exchangeSlot) exchangeSlot->RemoveSetLock(exchangeSetLock);
}

void ShowTutorialMaskAction::HideMove() const {
    // There is no hint yet if Stop comes before the routine has made one.
    if (showPotentialMatchAction) showPotentialMatchAction->Stop();
    game.tutorialHighlighter.Hide();
}

}  // namespace QzMatch3
