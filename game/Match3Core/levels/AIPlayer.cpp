#include "game/Match3Core/levels/AIPlayer.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Application.h"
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
    if (potentialMoves.empty()) {
        engine::Log::Debug("NO MOVES");
        return false;
    }

    const auto worth = [](const PotentialMove& move) {
        return std::tuple(move.moveScore.goalsCount, move.moveScore.obstaclesDestroyed, move.moveScore.powerupsCreated,
                          move.powerupScore.goalsCount, move.powerupScore.obstaclesDestroyed);
    };
    const PotentialMove& best = *std::ranges::max_element(potentialMoves, {}, worth);
    const bool any = best.moveScore.isZero() && best.powerupScore.isZero();
    const PotentialMove chosen = any ? random_.Pick(potentialMoves) : best;
    const bool played = Play(board, chosen);
    lastMoveCount += played;
    if (isAIDebug) {
        std::ranges::stable_sort(potentialMoves, std::greater(), worth);
        ListMoves(board);
    }
    return played;
}

ActionScore AIPlayer::ScoreOfPowerup(Board& board, const CompoundSlotsSet& match) {
    const ElementType made = match.createdPowerup();
    if (made == ElementType::ColorBomb) return {.goalsCount = 20, .obstaclesDestroyed = 20};
    ActionScore most;
    for (const PowerUpActivation& use : powerUpActivations.CreatePotentialActivations(
             board, made, *board.GetCell(match.positionOfSlotMissingForMatch))) {
        const ActionScore score = use.GetActionScore(board);
        most.goalsCount = std::max(most.goalsCount, score.goalsCount);
        most.obstaclesDestroyed = std::max(most.obstaclesDestroyed, score.obstaclesDestroyed);
    }
    return most;
}

Direction AIPlayer::GetDirection(IntVector2 delta) {
    if (delta.x) return delta.x < 0 ? Direction::Left : Direction::Right;
    return delta.y > 0 ? Direction::Up : Direction::Down;
}

std::pair<const Cell*, const Cell*> AIPlayer::CellsOf(Board& board, const PotentialMove& move) {
    if (move.swapMatch)
        return {board.GetCell(move.swapMatch->positionOfSlotMissingForMatch), board.GetCell(move.swapMatch->swipeSlot)};
    if (move.powerUpCombine) return {move.powerUpCombine->powerupSlot, move.powerUpCombine->exchangeSlot};
    return {move.powerUpActivation->powerupSlot, move.powerUpActivation->exchangeSlot};
}

bool AIPlayer::Play(Board& board, const PotentialMove& move) {
    const auto [from, to] = CellsOf(board, move);
    if (move.powerUpActivation && move.powerUpActivation->isTap()) {
        from->element->ProcessDoubleClick();
        return true;
    }
    if (!from->element || !to->element) {
        engine::Log::Error("匹配错误，{}或{}不能为空", PlaceText(from->position()), PlaceText(to->position()));
        return false;
    }
    engine::Log::Debug("匹配成功!{}, {}", PlaceText(from->position()), PlaceText(to->position()));
    DealElementTool::RequestSwitch(
        {&board, from->element, to->element, true, GetDirection(to->position() - from->position())});
    return true;
}

void AIPlayer::ListMoves(Board& board) const {
    const int used = Match3Logic::Instance()->TotleMoveCount();
    engine::Log::Info("MOVE {}", used);
    for (size_t i = 0; i < potentialMoves.size(); ++i) {
        const auto [first, second] = CellsOf(board, potentialMoves[i]);
        engine::Log::Info("{} Score: {} {} -> {}", i, potentialMoves[i].moveScore.ToDebugString(),
                          PlaceText((second ? second : first)->position()),
                          second ? PlaceText(first->position()) : "TAP");
    }
    engine::Log::Warning("DEBUG END {}", used);
}

void AIPlayer::Attend(Match3Logic& logic) { logic.aiPlayer = this; }

}  // namespace Match3Core
