#include "game/Match3Core/levels/AIPlayer.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Application.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

bool AIPlayer::FindBestMove(Board& board) {
    potentialMoves.clear();
    potentialMatches.FindPotentialMatches(board);
    powerUpActivations.Fill(board);
    powerUpCombines.Fill(board);
    for (const CompoundSlotsSet& match : potentialMatches.matchesList) {
        PotentialMove move{match.GetActionScore(board), &match};
        if (move.moveScore.powerupsCreated) move.powerupScore = ScoreOfPowerup(board, match);
        potentialMoves.push_back(move);
    }
    for (const PowerUpActivation& activation : powerUpActivations.powerups)
        potentialMoves.push_back({activation.GetActionScore(board), nullptr, &activation});
    for (const PowerUpCombine& combine : powerUpCombines.combines)
        potentialMoves.push_back({combine.GetActionScore(board), nullptr, nullptr, &combine});
    if (potentialMoves.empty()) return false;

    const auto worth = [](const PotentialMove& move) {
        return std::tuple(move.moveScore.goalsCount, move.moveScore.obstaclesDestroyed, move.moveScore.powerupsCreated,
                          move.powerupScore.goalsCount, move.powerupScore.obstaclesDestroyed);
    };
    const PotentialMove& best = *std::ranges::max_element(potentialMoves, {}, worth);
    const bool any = best.moveScore.isZero() && best.powerupScore.isZero();
    Play(board, any ? random_.Pick(potentialMoves) : best);
    return true;
}

ActionScore AIPlayer::ScoreOfPowerup(Board& board, const CompoundSlotsSet& match) {
    const ElementType made = match.createdPowerup();
    if (made == ElementType::ColorBomb) return {.goalsCount = 20, .obstaclesDestroyed = 20};
    ActionScore most;
    for (const PowerUpActivation& use :
         powerUpActivations.CreatePotentialActivations(board, made, *board.GetCell(match.gap))) {
        const ActionScore score = use.GetActionScore(board);
        most.goalsCount = std::max(most.goalsCount, score.goalsCount);
        most.obstaclesDestroyed = std::max(most.obstaclesDestroyed, score.obstaclesDestroyed);
    }
    return most;
}

void AIPlayer::Play(Board& board, const PotentialMove& move) {
    if (move.powerUpActivation && move.powerUpActivation->isTap())
        return move.powerUpActivation->powerupSlot->element->ProcessDoubleClick();
    const Cell *from, *to;
    if (move.swapMatch) {
        from = board.GetCell(move.swapMatch->gap);
        to = board.GetCell(move.swapMatch->swipeSlot);
    } else if (move.powerUpCombine) {
        from = move.powerUpCombine->powerupSlot;
        to = move.powerUpCombine->exchangeSlot;
    } else {
        from = move.powerUpActivation->powerupSlot;
        to = move.powerUpActivation->exchangeSlot;
    }
    DealElementTool::RequestSwitch({.board = &board,
                                    .element1 = from->element,
                                    .element2 = to->element,
                                    .dir = GetHaveElementAndCellTool::GetDirToElements(*from->element, *to->element)});
}

void AIPlayer::Attend(Match3Logic& logic) {
    logic.updates.stepped.Add(this, [this, &logic] {
        const TestConfig& test = *engine::Single<TestConfig>();
        if (!test.isAutoMatch || !logic.isUserCanPlay || logic.isGuiding) return;
        if (test.testStrategy == AutoTestStrategy::BombCombo && test.combineBombs &&
            test.combineBombs(*logic.currentBoard))
            return;
        FindBestMove(*logic.currentBoard);
    });
}

}  // namespace Match3Core
