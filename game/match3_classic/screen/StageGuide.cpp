/*
 * Watches the current board on each Update and either teaches a prescribed move or hints at a
 * possible one. While tutorial_ is set, it only waits for the move or the end of the game;
 * otherwise it looks for a tutorial step that is due, and then for a reason to hint. A tutorial
 * locks slots, shades the board and moves the hand, and EndTutorial takes all this back. The
 * board's userMovesCount drives the steps: it is the index into the level's tutorialMatches and
 * also tells when a taught move has been made.
 */
#include "game/match3_classic/screen/StageGuide.h"

#include "engine/Engine.h"
#include "engine/ui/Interface.h"
#include "game/match3_classic/screen/GoalsPanel.h"
#include "game/match3_classic/screen/PowerupsPanel.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(StageGuide)

namespace {
SettingsPart<TutorialHandController::Settings> swiping{"tutorialSwipeSettings"}, touching{"tutorialTouchSettings"};
constexpr int kShadeOrder = 90;  // above the pieces, below what flies
}  // namespace

void StageGuide::Update() {
    const Ref<Match3Game> game = screen->CurrentGame();
    if (!game) return;
    // Another board counts its moves from its own beginning, so the steps that were started on the
    // last one must not hold back its tutorials.
    if (!(game == game_)) {
        tutorial_.reset();
        game_ = game;
        startedSteps_ = 0;
    }
    if (tutorial_) {
        if (game->board->userMovesCount > tutorial_->userMovesCount || game->board->isGameEnded) EndTutorial(*game);
    } else {
        UpdateTutorialMatches(*game);
        // Asked again, because the call above may just have begun a tutorial, which shows its own
        // match.
        if (!tutorial_) UpdateHint(*game);
    }
}

// --- a move when nothing happens ---

void StageGuide::UpdateHint(Match3Game& game) {
    const Match3Board& board = *game.board;
    // Only one hint runs at a time. It stops as soon as the player touches the board or selects a
    // powerup, and a new one can start at a later Update at the earliest.
    if (showMatchAction_ && showMatchAction_->isAlive) {
        if (game.isInputActive || board.isPowerupSelectionActive) showMatchAction_->Stop();
        return;
    }
    if (game.initParams.isAIPlayer || !board.isBoardSettled || board.isGameEnded || board.isPowerupSelectionActive ||
        game.isInputActive || game.isUserInteractionSuspended())
        return;
    // The latest movement of any slot, so one piece that moved recently is enough to hold back the
    // hint.
    float lastMovement = 0;
    for (const Slot* slot : board.sortedSlotsUpdateList) lastMovement = std::max(lastMovement, slot->lastMoveTime());
    const auto times = ShowPotentialMatchAction::settings().GetPotentialTimesAction(
        game.level.suggestMoveSetting, !board.powerupCombines.combines.empty(), board.userMovesCount);
    // Both waits must be over, and reaching a limit exactly is not enough. With limits of 2 for
    // the board and 5 for the player, a board at rest for 3 still gets no hint if the last move
    // was 4 ago.
    if (board.currentTime - lastMovement <= times.boardIdleTimeBeforeShowMatch ||
        board.currentTime - board.lastTimeWhenUserMadeMove <= times.idleTimeBeforeShowMatch)
        return;
    if (const PotentialMatch match = HintSelection(game).Choose(); match.isActive())
        showMatchAction_ = game.board->nonChangeStateActionMenager.Add<ShowPotentialMatchAction>(game, match);
}

// --- the first moves ---

void StageGuide::UpdateTutorialMatches(Match3Game& game) {
    const auto& steps = game.level.tutorialMatches;
    const int move = game.board->userMovesCount;
    // A step starts once, on a settled board. At move 0 startedSteps_ becomes 1, so later updates
    // return here until the player has made a move and userMovesCount is 1.
    if (!game.board->isBoardSettled || game.isUserInteractionSuspended() || move >= int(steps.size()) ||
        move < startedSteps_)
        return;
    startedSteps_ = move + 1;
    const TutorialMatch& step = steps[size_t(move)];
    // The words do not depend on isEnabled: a step can speak without holding the board, or do
    // both.
    if (step.isForceTutorial && ABTestConfig::AdsConfigV26 > 1) ShowForceTutorial(step);
    if (step.isEnabled) BeginTutorial(game, step);
}

void StageGuide::BeginTutorial(Match3Game& game, const TutorialMatch& step) {
    tutorial_ = std::make_unique<Tutorial>(game.board->userMovesCount);
    Tutorial& now = *tutorial_;
    Slot* const from = now.slotToSwipe = game.GetSlot(step.slotToSwipe);
    Slot* const to = now.exchangeSlot = game.GetSlot(step.exchangeSlot);
    for (Slot* slot : game.GetAllPlayingSlots())
        if (!step.Contains(slot->position)) now.others.LockSlot(slot);
    // The other pieces of the match stay where they are; the slot to swipe is left out, as it has
    // to move.
    for (const IntVector2 position : step.matchingSlots)
        if (!(position == step.slotToSwipe)) now.swipe.LockSlot(game.GetSlot(position));
    if (from && to && from != to) {  // they can only change places
        now.touch.LockSlots({from, to});
        // Each of the two slots gets a lock that names the other one. The locks are members of the
        // Tutorial, so EndTutorial must remove them before it destroys it.
        now.fromSwipe = {{to}, true};
        now.fromExchange = {{from}, true};
        from->AddSetLock(now.fromSwipe);
        to->AddSetLock(now.fromExchange);
    } else {
        now.swipe.LockSlot(from);  // it can only be tapped
    }
    now.showPotentialMatchAction = game.board->nonChangeStateActionMenager.Add<ShowPotentialMatchAction>(game, step);

    const Ref<ClassicBoardView> view = screen->CurrentView();
    std::vector<IntVector2> lit = step.matchingSlots;
    lit.insert(lit.end(), {step.slotToSwipe, step.exchangeSlot});
    // A shade that the view already has is used again, so repeated steps do not pile up
    // components.
    if (!(shade_ = view->Get<BoardShade>())) shade_ = view->GetObject().Add<BoardShade>();
    shade_->sortingOrder = view->sortingOrder + kShadeOrder;
    shade_->Show(screen->CurrentGame(), std::move(lit));
    if (!from || !to || !hand) return;
    // From the slot's place on the board through world and screen into the hand's own coordinates,
    // because the hand belongs to the interface and not to the board.
    const auto place = [&](const Slot& slot) {
        const Vec3 world = view->GetObject().ToWorld(Vec3(slot.localPositionOfCenter(), 0));
        return Vec3(Interface::ToLocal(hand->GetObject(), Vec2(Camera::Main()->ToScreen(world))), 0);
    };
    // A step whose two slots are the same means a tap, and the hand then plays the touching
    // settings in place of a swipe.
    hand->Show({.startLocalPosition = place(*from),
                .endLocalPosition = place(*to),
                .repeat = true,
                .settings = from == to ? *touching : *swiping});
}

void StageGuide::EndTutorial(Match3Game& game) {
    Tutorial& now = *tutorial_;
    // The same condition as in BeginTutorial: set locks exist only if there were two different
    // slots.
    if (now.slotToSwipe && now.exchangeSlot && now.slotToSwipe != now.exchangeSlot) {
        now.slotToSwipe->RemoveSetLock(now.fromSwipe);
        now.exchangeSlot->RemoveSetLock(now.fromExchange);
    }
    if (now.showPotentialMatchAction) now.showPotentialMatchAction->Stop();
    tutorial_.reset();
    if (shade_) shade_->Show(nullptr, {});
    if (hand) hand->Hide();
    QzUtil::Hide(words);
}

/// Something to say, about a part of the display that stirs; a tap puts it away unless a move is to follow.
void StageGuide::ShowForceTutorial(const TutorialMatch& step) {
    const auto& info = step.forceTutorialInfo;
    if (words) {
        text->SetKey(info.tutorialDescription);
        // The position type is the index: 0 puts the words at 330, 1 at 0 and 2 at -330. Their x
        // stays as it is.
        const float places[] = {330, 0, -330};
        words->SetAnchoredPosition({words->AnchoredPosition().x, places[int(info.dialogPosType)]});
        words->SetActive(true);
        words->SetLocalScale(0);
        Tween::Scale(words, 1).Over(0.3f).Ease(Ease::OutBack);
    }
    Ref<Object> about;
    if (info.tutorialType == ForceTutorialType::GoalGuide && screen->goalsPanel)
        about = &screen->goalsPanel->GetObject();
    // The comparison takes in PowerupGuide and every type numbered after it.
    if (info.tutorialType >= ForceTutorialType::PowerupGuide && screen->powerupsPanel)
        about = &screen->powerupsPanel->GetObject();
    if (about) Tween::PunchScale(about, Vec3(0.08f, 0.08f, 0)).Over(1.2f);
}

void StageGuide::OnWordsTapped() {
    // During a tutorial the words stay until EndTutorial hides them.
    if (!tutorial_) QzUtil::Hide(words);
}

}  // namespace QzMatch3
