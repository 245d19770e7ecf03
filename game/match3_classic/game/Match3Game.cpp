#include "game/match3_classic/game/Match3Game.h"

#include "engine/core/Time.h"
#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/actions/PlacePowerupAction.h"
#include "game/match3_classic/input/PlayerInput.h"

namespace QzMatch3 {

Match3Game::Match3Game(Match3GameParams params)
    : initParams(std::move(params)), settings_(&Match3Settings::instance()) {
    board = std::make_unique<Match3Board>(IntVector2{0, 0}, LevelDefinition::ChipGenerationSettings());
}
Match3Game::~Match3Game() { board.reset(); }  // what goes on there may still have a last word to the others

void Match3Game::StartGame() { gameStarted_ = true; }

void Match3Game::Update(float frameTime) {
    if (!gameStarted_ || board->isUpdateSuspended) return;
    for (rest_ += frameTime * initParams.timeScale; rest_ >= step; rest_ -= step)
        for (int iteration = 0; iteration < std::max(1, initParams.iterations); ++iteration) {
            StepSymulation(step, iteration);
            if (board->isGameEnded) return;  // what is on its way plays on, a step each frame
        }
}

// --- one step ---

void Match3Game::StepSymulation(float deltaTime, int iteration) {
    Match3Board& now = *board;
    now.matchCounter.Update(deltaTime);
    now.currentDeltaTime = deltaTime;
    if (now.isShufflingBoard) {
        shuffleBoardAnimation_.Step();
        return;
    }
    if (iteration == 0 && input) input->DoUpdate(deltaTime);
    now.isAnyConveyorMoveSuspended = true;
    now.currentTime += deltaTime;
    now.actionManager.OnUpdate(deltaTime);
    now.nonChangeStateActionMenager.OnUpdate(deltaTime);
    for (Slot* slot : now.sortedSlotsUpdateList) slot->OnUpdate(deltaTime);

    const Matches& matches = now.findMatches.FindAllMatches();
    now.currentMatchesCount = matches.MatchesCount();
    if (!settings().generalSettings.waitTillBoardStopsForMatches || !isAnySlotMoving()) ProcessMatches(matches);
    FindMoves();

    const auto isAny = [&](bool (BoardComponent::*is)() const) {
        return std::any_of(now.boardComponents.begin(), now.boardComponents.end(),
                           [&](const auto& c) { return (*c.*is)(); });
    };
    const bool isHeld = isAny(&BoardComponent::IsMoveConveyorSuspended);
    now.isAnyConveyorMoveSuspended = isHeld || isInputActive;
    const bool wasMoving = isAny(&BoardComponent::isMoving);
    for (const auto& component : now.boardComponents) component->Update(deltaTime);
    now.burriedElements.Update(deltaTime);
    const bool isMoving = isAny(&BoardComponent::isMoving);
    if (wasMoving && !isMoving) {
        now.currentMatchesCount = now.findMatches.FindAllMatches().MatchesCount();
        FindMoves();
    }
    CheckEndGameConditions();

    const bool isQuiet = isBoardFullySettled() && !isMoving;
    const bool hasMoves = now.potentialMatches.MatchesCount() || !now.powerupCombines.combines.empty() ||
                          !now.powerupActivations.powerups.empty();
    if (isQuiet && !hasMoves && !isInputActive && !now.isGameEnded) {
        ShuffleBoard();
    } else {
        const bool isLocked = std::any_of(now.sortedSlotsUpdateList.begin(), now.sortedSlotsUpdateList.end(),
                                          [](const Slot* s) { return s->LockCount(); });
        now.isBoardSettled = isQuiet && !isLocked && (isHeld || !isAny(&BoardComponent::needsToActivateConveyor));
        if (now.isBoardSettled && now.lastSettledMove < now.userMovesCount) {
            now.lastSettledMove = now.userMovesCount;
            moveSettled();
        }
        if (initParams.isAIPlayer && now.isBoardSettled && !now.isInteractionSuspended && !now.isGameEnded)
            aiPlayer.FindBestMove();
    }
    ++now.currentFrameIndex;
}

void Match3Game::FindMoves() {
    board->potentialMatches.FindPotentialMatches(*this);
    board->powerupCombines.Fill(*this);
    board->powerupActivations.Fill(*this);
}

bool Match3Game::isConveyorSuspended() const {
    return board->isGameEnded || board->isInteractionSuspended ||
           (board->bubblesBoardComponent && board->bubblesBoardComponent->isWaitingForBubblesToBurst());
}
bool Match3Game::isAnySlotMoving() const {
    return std::any_of(board->sortedSlotsUpdateList.begin(), board->sortedSlotsUpdateList.end(),
                       [](const Slot* slot) { return slot->isMoving(); });
}
bool Match3Game::isBoardFullySettled() const {
    return board->currentMatchesCount == 0 && board->actionManager.ActionCount() == 0 && !isAnySlotMoving();
}

void Match3Game::ApplySlotGravityForAllSlots() {
    for (Slot* slot : board->sortedSlotsUpdateList) slot->ApplySlotGravity();
}

// --- new chips ---

bool Match3Game::preventAutomatchesIfPossible() const {
    return level.isPreventingGeneratorChipMatching || settings().generalSettings.preventAutomatchesIfPossible;
}
bool Match3Game::strictAsPossibleToprevent() const {
    return level.isPreventingGeneratorChipMatching || settings().generalSettings.strictAsPossibleToPrevent;
}
bool Match3Game::IsPreventAutomatedMachesIfPossible() {
    if (board->isGameEnded) return true;
    if (!preventAutomatchesIfPossible()) return false;
    return !level.useChanceToNotPreventChipMatching ||
           float(RandomRange(0, 100)) <= level.chanceToNotPreventChipMatching;
}

// --- a board without moves gets new colours ---

void Match3Game::ShuffleBoard() {
    board->isShufflingBoard = true;
    board->bubblesBoardComponent->CancelSpread();
    shuffleBoardAnimation_ = DoShuffleBoardAnimation();
}

void Match3Game::RecolorBoard() {
    if (Recolor(false) || Recolor(true)) return;
    // No colours help this board: a powerup does.
    board->actionManager.Add<PlacePowerupAction>(
        *this, PlacePowerupAction::Parameters{.powerup = ChipType::Bomb, .internalAnimation = true});
}

engine::Routine Match3Game::DoShuffleBoardAnimation() {
    RecolorBoard();
    for (float time = 0; time < 1; time += board->currentDeltaTime) co_await engine::NextFrame();
    board->isShufflingBoard = false;
}

bool Match3Game::Recolor(bool generateFlowerChips) {
    PopulateBoard& populate = board->populateBoard;
    std::map<ItemColor, int> flowers;  // every colour keeps as many as it had
    for (Slot* slot : board->sortedSlotsUpdateList)
        if (generateFlowerChips && slot->chip() && slot->chip()->hasGrowingElement) ++flowers[slot->chip()->itemColor];
    const bool hasMoves =
        populate.RandomPopulate(PopulateBoard::BoardRepresentation(*this, generateFlowerChips),
                                {ColorsOfLevel(), settings().maxPotentialMatchesAtStart, &board->randomProvider});
    if (!hasMoves && !generateFlowerChips) return false;
    for (const auto& slot : board->slots) {
        Chip* chip = slot ? slot->chip() : nullptr;
        if (!chip || chip->chipType != ChipType::Chip) continue;
        const auto& chosen = *populate.board.GetSlot(slot->position);
        if (!chosen.needsToBeGenerated || !chosen.isGenerated) continue;
        chip->itemColor = chosen.itemColor;
        if (!generateFlowerChips) continue;
        if (flowers[chip->itemColor]-- > 0)
            chip->AttachGrowingElement();
        else
            chip->DestroyGrowingElement();
    }
    return hasMoves;
}

// --- the end ---

int Match3Game::MovesRemaining() const {
    return movesOfStage ? movesOfStage()
                        : goals.TotalMovesCount() + board->totalAdditionalMoves() - board->userMovesCount;
}

void Match3Game::CheckEndGameConditions() {
    if (board->ignoreEndConditions) return;
    const bool isWon = goals.isAllGoalsComplete();
    if (!isWon && !isOutOfMoves()) {
        if (board->isEndConditionReached) board->isEndConditionReached = board->isInteractionSuspended = false;
        return;
    }
    board->isInteractionSuspended = board->isEndConditionReached = true;
    if (!board->isGameEnded && isBoardFullySettled()) EndGame(isWon);
}

void Match3Game::EndGame(bool isWin) {
    if (initParams.isAIPlayer && !isWin) {
        board->additionalMoves += 10;
        board->isInteractionSuspended = false;
        return;
    }
    board->isGameEnded = true;
    if (isWin) engine::Log::Info("MOVES {}", board->userMovesCount);
    ended(isWin);
}

void Match3Game::ContinueGameAfterAddMoves(int movesCount) {
    board->additionalMoves += movesCount;
    board->isGameEnded = board->isInteractionSuspended = false;
}

// --- what reaches the player ---

void Match3Game::OnUserMadeMove() {
    Match3Board& now = *board;
    now.lastTimeWhenUserMadeMove = now.currentTime;
    now.lastFrameWhenUserMadeMove = now.currentFrameIndex;
    ++now.userMovesCount;
    now.ResetMatchesInBoard();
    now.bubblesBoardComponent->OnUserMadeMove();
    userMadeMove();
}

void Match3Game::AddCollectChip(const Chip& chip) {
    if (!board->isGameEnded) chipCollected(collectData.Add({1, chip.itemColor, chip.chipType}));
}

void Match3Game::OnPickupGoal(const GoalCollectParams& collected) {
    if (!collected.goal || collected.goal->IsComplete()) return;
    GameStats& stats = board->gameStats;
    const SlotDestroyParams* from = collected.destroyParams;
    ++(from && from->isHitByBomb  ? stats.goalsFromPowerups
       : from && from->isFromSwap ? stats.goalsFromUserMatches
                                  : stats.goalsFromInertion);
    goals.OnPickupGoal(collected.goal);
    goalCollected(*collected.goal);
}

void Match3Game::Play(SFXType sound, int variation) const {
    if (isHudEnabled() && !board->isGameSoundsSuspended)
        QzSoundSystem::Play({.soundType = sound, .variationIndex = variation});
}

}  // namespace QzMatch3
