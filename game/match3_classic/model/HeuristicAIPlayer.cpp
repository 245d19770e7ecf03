#include "game/match3_classic/model/HeuristicAIPlayer.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

namespace {
/// What the powerup that a move makes may do next.
ActionScore ScoreOfPowerup(Match3Game& game, const PotentialMatches::CompoundSlotsSet& move) {
    if (move.createdPowerup() == ChipType::DiscoBall) return {.goalsCount = 20, .obstaclesDestroyed = 20};
    ActionScore best;
    for (const auto& activation : PowerupActivations::CreatePotentialActivations(
             move.createdPowerup(), *game.GetSlot(move.positionOfSlotMissingForMatch()))) {
        const ActionScore score = activation.GetActionScore(game, game.goals);
        best.goalsCount = std::max(best.goalsCount, score.goalsCount);
        best.obstaclesDestroyed = std::max(best.obstaclesDestroyed, score.obstaclesDestroyed);
    }
    return best;
}
}  // namespace

void HeuristicAIPlayer::FindBestMove() {
    Match3Game& game = *game_;
    Match3Board& board = *game.board;
    potentialMoves_.clear();
    game.goals.FillSlotData(game);
    game.FindMoves();
    for (const auto& match : board.potentialMatches.matchesList) {
        const ActionScore score = match.GetActionScore(game, game.goals);
        potentialMoves_.push_back({score, score.powerupsCreated ? ScoreOfPowerup(game, match) : ActionScore(), &match});
    }
    for (const auto& activation : board.powerupActivations.powerups)
        potentialMoves_.push_back({activation.GetActionScore(game, game.goals), {}, &activation});
    for (const auto& combine : board.powerupCombines.combines)
        potentialMoves_.push_back({combine.GetActionScore(game, game.goals), {}, &combine});
    if (potentialMoves_.empty()) return engine::Log::Info("NO MOVES");

    std::stable_sort(potentialMoves_.begin(), potentialMoves_.end(),
                     [](const PotentialMove& a, const PotentialMove& b) {
                         return std::tie(a.moveScore, a.powerupScore) > std::tie(b.moveScore, b.powerupScore);
                     });
    PotentialMove chosen = potentialMoves_.front();
    if (chosen.moveScore.isZero() && chosen.powerupScore.isZero()) {
        chosen = potentialMoves_[size_t(game.RandomRange(0, int(potentialMoves_.size())))];
        ++board.gameStats.noUsefulMovesTurns;
    }
    if (game.initParams.isAIDebug) Report();
    ++lastMoveCount;
    Perform(chosen);
}

namespace {
struct Places {
    IntVector2 from, to;
    bool isTap = false;
};
Places PlacesOf(const HeuristicAIPlayer::PotentialMove& move) {
    if (const auto* match = std::get_if<0>(&move.action))
        return {(*match)->positionOfSlotMissingForMatch(), (*match)->swipeSlot};
    if (const auto* combine = std::get_if<2>(&move.action))
        return {(*combine)->powerupSlot->position, (*combine)->exchangeSlot->position};
    const auto& activation = *std::get<1>(move.action);
    const IntVector2 from = activation.powerupSlot->position;
    return {from, activation.isTap() ? from : activation.exchangeSlot->position, activation.isTap()};
}
}  // namespace

void HeuristicAIPlayer::Perform(const PotentialMove& move) {
    const Places places = PlacesOf(move);
    if (places.isTap)
        game_->TapOnSlot(places.from);
    else
        game_->TrySwitchSlots(places.from, places.to, true);
}

void HeuristicAIPlayer::Report() const {
    engine::Log::Info("MOVE {}", game_->board->userMovesCount);
    for (size_t i = 0; i < potentialMoves_.size(); ++i) {
        const Places places = PlacesOf(potentialMoves_[i]);
        engine::Log::Info("{} Score: {} {} -> {}", i, potentialMoves_[i].moveScore.ToDebugString(),
                          (places.isTap ? places.from : places.to).ToString(),
                          places.isTap ? "TAP" : places.from.ToString());
    }
}

}  // namespace QzMatch3
