/*
 * Lists the moves that the board offers, ranks them by score and makes one. FindBestMove gathers
 * matches, powerup activations and powerup combinations into potentialMoves_, and Perform carries
 * out the chosen entry as a tap or a swap. Perform and Report both get a move's cells from
 * PlacesOf. The entries only point into the board's own lists, so they must not be followed once
 * the move has been made. Init has to come before FindBestMove, because game_ starts as null.
 */
#include "game/match3_classic/model/HeuristicAIPlayer.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

void HeuristicAIPlayer::FindBestMove() {
    Match3Game& game = *game_;
    Match3Board& board = *game.board;
    potentialMoves_.clear();
    game.goals.FillSlotData(game);
    game.FindMoves();
    for (const auto& match : board.potentialMatches.matchesList)
        potentialMoves_.push_back({match.GetActionScore(game, game.goals), match.GetPowerupScore(game), &match});
    // Only matches bring a powerup score; activations and combinations keep a default one.
    for (const auto& activation : board.powerupActivations.powerups)
        potentialMoves_.push_back({activation.GetActionScore(game, game.goals), {}, &activation});
    for (const auto& combine : board.powerupCombines.combines)
        potentialMoves_.push_back({combine.GetActionScore(game, game.goals), {}, &combine});
    // This leaves before lastMoveCount is raised, so the count covers only turns in which a move
    // was tried.
    if (potentialMoves_.empty()) return engine::Log::Info("NO MOVES");

    // The best comes first. The powerup score decides only between equal move scores, and the
    // stable sort leaves full ties in the order of gathering: matches, activations, combinations.
    std::stable_sort(potentialMoves_.begin(), potentialMoves_.end(),
                     [](const PotentialMove& a, const PotentialMove& b) {
                         return std::tie(a.moveScore, a.powerupScore) > std::tie(b.moveScore, b.powerupScore);
                     });
    PotentialMove chosen = potentialMoves_.front();
    // The list is sorted, so if its front scores nothing, no other move ranks higher. A random
    // pick then avoids taking the first match turn after turn.
    if (chosen.moveScore.isZero() && chosen.powerupScore.isZero()) {
        chosen = potentialMoves_[size_t(game.RandomRange(0, int(potentialMoves_.size())))];
        ++board.gameStats.noUsefulMovesTurns;
    }
    // The move changes the lists that the report tells of.
    const std::vector<std::string> report = game.initParams.isAIDebug ? Report() : std::vector<std::string>();
    Perform(chosen);
    ++lastMoveCount;
    if (!game.initParams.isAIDebug) return;
    engine::Log::Info("MOVE {}", board.userMovesCount);
    for (const std::string& line : report) engine::Log::Info("{}", line);
    engine::Log::Error("DEBUG END {}", board.userMovesCount);
}

namespace {
struct Places {
    IntVector2 from, to;
    bool isTap = false;
};
// The numbers in get_if and get follow the order of the types in PotentialMove::action, so a
// change there must be made here too. Once 0 and 2 are ruled out, 1 is what remains.
Places PlacesOf(const HeuristicAIPlayer::PotentialMove& move) {
    if (const auto* match = std::get_if<0>(&move.action))
        return {(*match)->positionOfSlotMissingForMatch(), (*match)->swipeSlot};
    if (const auto* combine = std::get_if<2>(&move.action))
        return {(*combine)->powerupSlot->position, (*combine)->exchangeSlot->position};
    const auto& activation = *std::get<1>(move.action);
    const IntVector2 from = activation.powerupSlot->position;
    return {from, activation.isSwipe() ? activation.exchangeSlot->position : from, activation.isTap()};
}
}  // namespace

void HeuristicAIPlayer::Perform(const PotentialMove& move) {
    const Places places = PlacesOf(move);
    if (places.isTap)
        game_->TapOnSlot(places.from);
    else
        game_->TrySwitchSlots(places.from, places.to, true);
}

std::vector<std::string> HeuristicAIPlayer::Report() const {
    std::vector<std::string> lines;
    for (const PotentialMove& move : potentialMoves_) {
        const Places places = PlacesOf(move);
        // The number is the rank after sorting, from 0. It need not be 0 for the move that was
        // made, since that one may have been picked at random.
        lines.push_back(fmt::format("{} Score: {} {} -> {}", lines.size(), move.moveScore.ToDebugString(),
                                    places.to.ToString(), places.isTap ? "TAP" : places.from.ToString()));
    }
    return lines;
}

}  // namespace QzMatch3
